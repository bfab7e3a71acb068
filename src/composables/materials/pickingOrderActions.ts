/*
 * Holds the table of actions for picking orders, with the functions that carry them out. An entry
 * is limited by the places it names and, where given, by order states and by a condition, mostly a
 * permission of the user. What runs then opens a page or asks for confirmation before a server
 * call. Signing and returning are linked: a return from an unsigned order leads to signing first,
 * and an order with a return recorded is refused for signing.
 */
import { apiPickingOrderCancel, apiPickingOrderDelete, type PickingOrder } from '@/api/pickingOrder'
import { showToast } from '@/core/feedback'
import { push } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { confirmCall } from '../page/serverCalls'
import { announceChange } from './changes'
import { forwardAction, splitAgainAction, userAgrees, type OrderAction, type OrderPlace } from './orderActions'
import { DELIVERED, PICKING_PLACED, SAVED, WITHDRAWN, SIGNED, SIGNED_IN_PART, WAITS_FOR_SIGNATURE } from './orderStates'

export interface PickingOrderPlace extends OrderPlace {
  /** The user's data scope, part of the rights to a site's orders. */
  tableType?: string
  projectId?: string
}

/**
 * The data scope is part of the permission path, so the same right can be granted for one scope
 * and missing for another.
 */
export const mayOrder = (tableType: string | undefined, right: string) =>
  useUserStore().checkPermissionBtn(`/project/project/${tableType}/workSiteBlanking/${right}`)

/**
 * Turns a right into a condition for the table below. The user store is read when the condition is
 * asked, not when the table is built on import, so the answer follows the current permissions.
 */
const may =
  (right: string) =>
  (_: unknown, { tableType }: PickingOrderPlace) =>
    mayOrder(tableType, right)

function open(type: 'view' | 'edit', order: PickingOrder, place: PickingOrderPlace) {
  // The project of the place wins; the order's own is used only where the place has none.
  const { projectId = order.projectId, tableType } = place
  return push('work-site-material-bill', { type, id: order.id, projectId, tableType })
}

function sign(order: PickingOrder) {
  // Both a missing status and WITHOUT mean that nothing stands in the way; every other value stops
  // here with a message.
  if (order.returnedStatus && order.returnedStatus !== 'WITHOUT') {
    return showToast('当前料单正在退料中，暂时不支持签收。')
  }
  return push('material-sign-confirm', { type: 'assist', orderId: order.id })
}

async function giveBack(order: PickingOrder, place: PickingOrderPlace) {
  const { customerId = order.customerId, projectId = order.projectId } = place
  // The status is converted before comparing, so one that arrives as text matches the numeric
  // constant too.
  if (Number(order.status) === WAITS_FOR_SIGNATURE) {
    // Agreeing leads to the signing page and ends here: the return is not resumed and has to be
    // started again after signing. Declining gives false and opens nothing.
    return (await userAgrees('操作退料需要先确认签收，是否操作签收？')) && sign(order)
  }
  // Once a return is recorded, sign refuses the order, so the rest of a partly signed one can no
  // longer be signed for. The warning is therefore due only before the first return.
  const isLastChance = Number(order.status) === SIGNED_IN_PART && order.returnedStatus === 'WITHOUT'
  if (isLastChance && !(await userAgrees('操作退料后无法再签收辅料，是否确认退料？'))) return
  return push('retreat-material', { pickingOrderId: order.id, customerId, projectId })
}

/** What can be done with a site's order of auxiliary materials, as its state and the user's rights allow. */
export const PICKING_ORDER_ACTIONS: OrderAction<PickingOrder, PickingOrderPlace>[] = [
  splitAgainAction('PICKING_ORDER'),
  { text: '查看', at: ['records', 'signing'], run: (order, place) => open('view', order, place) },
  { text: '复制', at: ['records'], when: may('copy'), run: ({ id }) => push('work-site-copy', { id }) },
  {
    text: '编辑',
    at: ['records'],
    states: [SAVED, WITHDRAWN],
    when: may('editOrder'),
    run: (order, place) => open('edit', order, place),
  },
  {
    text: '删除',
    at: ['records'],
    states: [SAVED],
    run: ({ id }) =>
      confirmCall({
        title: '温馨提示',
        content: '是否确定删除该辅料单？删除后不可恢复。',
        // Wrapped in a function, so that putting the dialog's options together sends nothing yet.
        call: () => apiPickingOrderDelete({ id }),
        okText: '删除成功',
        done: () => announceChange('picking'),
      }),
  },
  {
    text: '退料',
    at: ['records', 'bill'],
    states: [WAITS_FOR_SIGNATURE, SIGNED_IN_PART, SIGNED],
    when: may('moveBack'),
    run: giveBack,
  },
  { text: '签收', at: ['records'], states: [WAITS_FOR_SIGNATURE, SIGNED_IN_PART], when: may('sign'), run: sign },
  { text: '签收', at: ['bill'], states: [WAITS_FOR_SIGNATURE, SIGNED_IN_PART], run: sign },
  { text: '签收', at: ['signing'], when: ({ status }) => Number(status) !== SIGNED, run: sign },
  {
    text: '作废',
    at: ['records'],
    states: [PICKING_PLACED],
    when: may('cancel'),
    run: ({ id }) =>
      confirmCall({
        title: '温馨提示',
        content: '是否确定作废该辅料单？如有采购单，将一并作废。',
        call: () => apiPickingOrderCancel({ id }),
        okText: '作废成功',
        done: () => announceChange('picking'),
      }),
  },
  forwardAction('PICKING_ORDER', [PICKING_PLACED, ...DELIVERED], (place) =>
    place.at === 'bill' ? true : mayOrder(place.tableType, 'forward'),
  ),
]
