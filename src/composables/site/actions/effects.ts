/*
 * These functions carry out the changes of a site's state: starting work, taking back a
 * completion, closing a project and forbidding materials. Each asks the user first and calls the
 * target's changed only after success, so that the page can load the site anew. Starting handles
 * its reply itself, since a missing plan leads on to another page; the others leave question, call
 * and toasts to confirmCall.
 */
import {
  apiProjectInfoCancelCompleteProject,
  apiProjectInfoCancelFinish,
  apiProjectInfoCompleteProject,
  apiProjectInfoStart,
  apiProjectInfoUpdateCuttingStatus,
} from '@/api/project'
import { wait } from '@/core/clock'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { currentPage, push } from '@/core/navigation'
import { hasCode } from '@/core/reply'
import { useUserStore } from '@/stores/userState'
import { emitAppEvent } from '../../page/appEvents'
import { confirmCall } from '../../page/serverCalls'
import type { SiteTarget } from './useSiteActions'

/**
 * The reply code by which startWork tells a missing construction plan from other refusals.
 */
const NO_PLAN = '1200001'
const PLANNERS = ['ProjectManager', 'EngineeringHousekeeper']
/** The server's word on why must be read before the page changes. */
const READING_MS = 2000

async function askForPlan({ id, tableType }: SiteTarget) {
  // A user without a position counts as one who cannot plan and is only told whom to ask.
  if (!PLANNERS.includes(useUserStore().userInfo?.position?.type ?? '')) {
    return showToast('当前工地暂时无法开工，请联系工程管家/项目经理导入施工计划后重试')
  }
  const page = currentPage()
  await wait(READING_MS)
  // Who has left the page during the two seconds is not pulled into the plan form.
  if (currentPage() === page) await push('project-plan-edit', { id, title: '导入施工计划', tableType })
}

export async function startWork(target: SiteTarget, content: string) {
  if (!(await askUser({ title: '温馨提醒', content, confirmText: '立即开工' }))) return
  const reply = await withOverlay(() => apiProjectInfoStart({ projectId: target.id })).catch(() => null)
  if (reply?.status) {
    emitAppEvent('appLaunch')
    emitAppEvent('fresh-todo')
    showToast('开工成功')
    await target.changed()
  } else if (hasCode(reply, NO_PLAN)) {
    await askForPlan(target)
  } else if (reply && !reply.message) {
    // Only for a refusal without words. A refusal with a message, or a call that failed and became
    // null, gets no toast from here.
    showToast('开工失败')
  }
}

export const cancelCompletion = ({ id, changed }: SiteTarget) =>
  confirmCall({
    content: '是否确认取消竣工？',
    confirmText: '是',
    cancelText: '否',
    call: () => apiProjectInfoCancelFinish({ id }),
    // The server's message wins over the fixed text when there is one.
    okText: ({ message }) => message || '提交成功',
    failText: '提交失败',
    done: changed,
  })

/** Ends the project, or takes that back. */
export const closeProject =
  (closing: boolean) =>
  ({ id, changed }: SiteTarget) => {
    const operation = closing ? '项目完结' : '取消项目完结'
    return confirmCall({
      content: `是否确认${operation}？`,
      confirmText: '确认',
      // The condition picks the function first, and only the picked one is called with the id.
      call: () => (closing ? apiProjectInfoCompleteProject : apiProjectInfoCancelCompleteProject)({ id }),
      okText: `${operation}成功`,
      done: changed,
    })
  }

/** Lets the site requisition materials, or forbids it. */
export const allowBlanking =
  (allowed: boolean) =>
  ({ id, called, changed }: SiteTarget) =>
    confirmCall({
      title: '提示',
      content: `确定要${allowed ? '恢复' : '禁止'}${called}的工地下料吗？`,
      call: () => apiProjectInfoUpdateCuttingStatus({ id, cuttingStatus: allowed ? 1 : 0 }),
      okText: '操作成功',
      done: changed,
    })
