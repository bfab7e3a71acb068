import { attempts } from '@/core/attempts'
import { showToast } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'
import { ask } from '../page/serverCalls'
import type { FieldContext } from '../forms/docFields'
import { userAgrees } from './orderActions'
import { IN_APPROVAL, isEditable } from './orderStates'

interface SharedOrder<Stored> {
  load: () => Promise<ApiResponse<Stored | null>>
  /** What of it is saved. */
  contentOf?: (order: Stored) => object
  /** Shows what has become of it, where it can't be changed any more. */
  reopen?: () => unknown
}

/**
 * An order that colleagues may change, submit or place while somebody edits it. Two versions are never laid over each
 * other: what would be ordered then neither of them has read.
 */
export function sharedOrder<Stored extends { status?: number | string }>(order: SharedOrder<Stored>) {
  const textOf = (stored: Stored) => JSON.stringify(order.contentOf?.(stored))
  /** As it was read last; unknown once it has been saved here, whether or not an answer said so. */
  let opened: string | undefined

  async function load() {
    const reply = await order.load()
    if (reply.status && reply.data) opened = textOf(reply.data)
    return reply
  }

  /** Whether it is to be saved, also where something that colleagues have done would be lost. */
  async function mayOverwrite(mode?: FieldContext['mode']) {
    const reply = await ask(order.load)
    if (!reply?.data) return !!reply
    const { status } = reply.data
    if (!isEditable(status, mode)) {
      showToast('订单状态已变更，不能再修改')
      await order.reopen?.()
      return false
    }
    const isChanged = opened !== undefined && textOf(reply.data) !== opened
    const losses = [
      ...(Number(status) === IN_APPROVAL ? ['订单已提交审核，保存后需重新提交'] : []),
      ...(isChanged ? ['订单内容已被他人修改，保存后以您填写的为准'] : []),
    ]
    if (losses.length && !(await userAgrees(`${losses.join('；')}，是否继续？`))) return false
    opened = undefined
    // Saving it undoes what has become of it: what was sent for that without an answer is meant again.
    attempts().forget()
    return true
  }

  return { load, mayOverwrite }
}
