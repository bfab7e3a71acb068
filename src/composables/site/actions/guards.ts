import { apiProjectCompletedCanCompleted, BUILDING, COMPLETED, STOPPED, WAITING } from '@/api/project'
import { apiStopReturnWorkSelectInfoPage } from '@/api/siteRecord'
import { showToast, withOverlay } from '@/core/feedback'
import { showNotice } from '../../record/confirmCall'
import { startWork } from './effects'
import type { SiteActionHost, SiteGuard } from './host'

const CANCELLABLE_MS = 90 * 86_400_000

export const isBuilding = ({ site }: SiteActionHost) => site.constructionStatus === BUILDING
export const isWaiting = ({ site }: SiteActionHost) => site.constructionStatus === WAITING
export const isCompleted = ({ site }: SiteActionHost) => site.constructionStatus === COMPLETED
export const isStopped = ({ site }: SiteActionHost) => site.constructionStatus === STOPPED

export const siteNotStopped =
  (operation: string): SiteGuard =>
  (host) => {
    if (isStopped(host)) showNotice(`当前工地施工状态为停工，不能操作${operation}。请先复工后再操作。`)
    return !isStopped(host)
  }

/** A site that waits to start is offered to be started instead. */
export const siteStarted: SiteGuard = async (host) => {
  if (!isWaiting(host)) return true
  await startWork(host, '当前工地待开工，请先进行开工操作')
  return false
}

export const notCompleted =
  (refuse: () => void): SiteGuard =>
  (host) => {
    if (isCompleted(host)) refuse()
    return !isCompleted(host)
  }

/** An answer that did not come is no reason to refuse. */
export const noPendingStop: SiteGuard = async ({ id }) => {
  const query = { orderDescs: [], pageNo: 1, pageSize: 20, projectId: id }
  const reply = await withOverlay(() => apiStopReturnWorkSelectInfoPage(query)).catch(() => null)
  const records = reply?.status ? reply.data.records : []
  const isPending = records.some(({ auditStatus }) => auditStatus === 'auditing' || auditStatus === 'nopass')
  if (isPending) showToast('当前工地已发起停工审核，请勿重复发起流程')
  return !isPending
}

export const canComplete: SiteGuard = async ({ id }) => {
  const reply = await withOverlay(() => apiProjectCompletedCanCompleted({ projectId: id })).catch(() => null)
  return !!reply?.status && reply.data
}

export const completedLately: SiteGuard = ({ site }) => {
  const isLate = !!site.finishDt && Date.now() - site.finishDt > CANCELLABLE_MS
  if (isLate) showToast('当前工地竣工已超过90天，不能操作取消竣工。')
  return !isLate
}
