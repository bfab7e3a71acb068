import { apiProfitGetCustomerFile } from '@/api/customer'
import {
  apiProjectInfoCancelCompleteProject,
  apiProjectInfoCancelFinish,
  apiProjectInfoCompleteProject,
  apiProjectInfoStart,
  apiProjectInfoUpdateCuttingStatus,
} from '@/api/project'
import { wait } from '@/core/clock'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { currentPage, type PageParams } from '@/core/navigation'
import { buildOssUrl } from '@/core/oss'
import { previewImages } from '@/core/preview'
import type { RouteName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { emitAppEvent } from '../../page/appEvents'
import { confirmCall, showNotice } from '../../record/confirmCall'
import { openForSite } from '../../record/recordContext'
import type { SiteActionHost } from './host'

const NO_PLAN = '1200001'
const PLANNERS = ['ProjectManager', 'EngineeringHousekeeper']
/** The server's word on why must be read before the page changes. */
const READING_MS = 2000

/** Opens a form for the site. */
export const openForm =
  (route: RouteName, params: PageParams = {}) =>
  (host: SiteActionHost) =>
    openForSite(host, route, { ...params, ...host.formParams })

/** Opens a page that is told nothing but these parameters. */
export const openPage = (route: RouteName, params: (host: SiteActionHost) => PageParams) => (host: SiteActionHost) =>
  openForSite(host, route, params(host))

const importPlan = openPage('project-plan-edit', ({ id, tableType }) => {
  return { id, title: '导入施工计划', type: 'create', tableType }
})

async function askForPlan(host: SiteActionHost) {
  if (!PLANNERS.includes(useUserStore().userInfo?.position?.type ?? '')) {
    return showToast('当前工地暂时无法开工，请联系工程管家/项目经理导入施工计划后重试')
  }
  const page = currentPage()
  await wait(READING_MS)
  if (currentPage() === page) await importPlan(host)
}

export async function startWork(host: SiteActionHost, content: string) {
  if (!(await askUser({ title: '温馨提醒', content, confirmText: '立即开工' }))) return
  const reply = await withOverlay(() => apiProjectInfoStart({ projectId: host.id })).catch(() => null)
  if (reply?.status) {
    emitAppEvent('appLaunch')
    emitAppEvent('fresh-todo')
    showToast('开工成功')
    await host.changed()
  } else if (String(reply?.code) === NO_PLAN) {
    await askForPlan(host)
  } else if (reply && !reply.message) {
    showToast('开工失败')
  }
}

export const cancelCompletion = ({ id, changed }: SiteActionHost) =>
  confirmCall({
    content: '是否确认取消竣工？',
    confirmText: '是',
    cancelText: '否',
    call: () => apiProjectInfoCancelFinish({ id }),
    okText: ({ message }) => message || '提交成功',
    failText: '提交失败',
    done: changed,
  })

/** Ends the project, or takes that back. */
export const closeProject =
  (closing: boolean) =>
  ({ id, changed }: SiteActionHost) => {
    const operation = closing ? '项目完结' : '取消项目完结'
    return confirmCall({
      content: `是否确认${operation}？`,
      confirmText: '确认',
      call: () => (closing ? apiProjectInfoCompleteProject : apiProjectInfoCancelCompleteProject)({ id }),
      okText: `${operation}成功`,
      failText: '操作失败',
      done: changed,
    })
  }

/** Lets the site requisition materials, or forbids it. */
export const allowBlanking =
  (allowed: boolean) =>
  ({ id, called, changed }: SiteActionHost) =>
    confirmCall({
      title: '提示',
      content: `确定要${allowed ? '恢复' : '禁止'}${called}的工地下料吗？`,
      call: () => apiProjectInfoUpdateCuttingStatus({ id, cuttingStatus: allowed ? 1 : 0 }),
      okText: '操作成功',
      failText: '操作失败',
      done: changed,
    })

/** Shows the pictures of a sheet that the console has stored for the customer. */
export const previewSheet =
  (fileType: 'CustomerCostSchemeFile' | 'CustomerProjectProfitFile') =>
  async ({ customerId }: SiteActionHost) => {
    const reply = await withOverlay(() => apiProfitGetCustomerFile({ customerId, fileType })).catch(() => null)
    if (!reply?.status) return
    if (!reply.data?.length) return showNotice('手机端暂时无法查看详情，请先前往pc端保存确认')
    previewImages({ urls: reply.data.map(({ path }) => buildOssUrl({ path, isDefault: true })) })
  }
