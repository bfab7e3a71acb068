/*
 * Guards stand before an action and answer whether it may go on: true lets it pass, false ends the
 * tap. Apart from canComplete, which only hands on the server's answer, they also tell the user
 * why or offer the way out. Some judge by the site at hand, others must ask the server first.
 */
import { apiProjectCompletedCanCompleted, BUILDING, COMPLETED, STOPPED, WAITING } from '@/api/project'
import { apiStopReturnWorkSelectInfoPage } from '@/api/siteRecord'
import { showNotice, showToast } from '@/core/feedback'
import { ask } from '../../page/serverCalls'
import { startWork } from './effects'
import type { SiteGuard, SiteTarget } from './useSiteActions'

const CANCELLABLE_MS = 90 * 86_400_000

export const isBuilding = ({ site }: SiteTarget) => site.constructionStatus === BUILDING
export const isWaiting = ({ site }: SiteTarget) => site.constructionStatus === WAITING
export const isCompleted = ({ site }: SiteTarget) => site.constructionStatus === COMPLETED
export const isStopped = ({ site }: SiteTarget) => site.constructionStatus === STOPPED

export const siteNotStopped =
  (operation: string): SiteGuard =>
  (target) => {
    if (isStopped(target)) showNotice(`当前工地施工状态为停工，不能操作${operation}。请先复工后再操作。`)
    return !isStopped(target)
  }

/** A site that waits to start is offered to be started instead. */
export const siteStarted: SiteGuard = async (target) => {
  // False even when the start succeeds: the action itself needs another tap.
  if (!isWaiting(target)) return true
  await startWork(target, '当前工地待开工，请先进行开工操作')
  return false
}

export const notCompleted =
  (refuse: () => void): SiteGuard =>
  (target) => {
    if (isCompleted(target)) refuse()
    return !isCompleted(target)
  }

/** An answer that did not come is no reason to refuse. */
export const noPendingStop: SiteGuard = async ({ id }) => {
  const query = { orderDescs: [], pageNo: 1, pageSize: 20, projectId: id }
  // A failed call or a reply without records becomes an empty list, which lets the action pass.
  const stops = (await ask(() => apiStopReturnWorkSelectInfoPage(query)))?.data?.records ?? []
  // A stop that was turned down blocks a new one just as one under audit does; 'pass' does not.
  const isPending = stops.some(({ auditStatus }) => auditStatus === 'auditing' || auditStatus === 'nopass')
  if (isPending) showToast('当前工地已发起停工审核，请勿重复发起流程')
  return !isPending
}

/**
 * Unlike noPendingStop, this refuses when no answer came, as a missing reply turns into false.
 */
export const canComplete: SiteGuard = async ({ id }) =>
  !!(await ask(() => apiProjectCompletedCanCompleted({ projectId: id })))?.data

export const completedLately: SiteGuard = ({ site }) => {
  // A site without a finish date is never late. With one, 89 days pass and 91 are refused; exactly
  // 90 days still pass.
  const isLate = !!site.finishDt && Date.now() - site.finishDt > CANCELLABLE_MS
  if (isLate) showToast('当前工地竣工已超过90天，不能操作取消竣工。')
  return !isLate
}
