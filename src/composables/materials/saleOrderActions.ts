/*
 * Holds the table of actions for sale orders and the functions behind its entries. Entries are
 * narrowed by place and mostly by order state; unlike for picking orders, no permission is asked
 * in this table. Returning an unsigned order leads to signing first, and signing is refused once a
 * return is under way or done. Cancelling collects a reason before the server is called, and
 * successful changes are meant to reach other views through announceChange.
 */
import { apiSaleOrderCancel, apiSaleOrderDelete, type SaleOrder } from '@/api/saleOrder'
import { askText, showToast } from '@/core/feedback'
import { push } from '@/core/navigation'
import { callAndTell, confirmCall } from '../page/serverCalls'
import { announceChange } from './changes'
import { forwardAction, splitAgainAction, userAgrees, type OrderAction, type OrderPlace } from './orderActions'
import { DELIVERED, SALE_PLACED, SAVED, SIGNED, SIGNED_IN_PART, WAITS_FOR_SIGNATURE } from './orderStates'

const REASON_LENGTH = 100

/** Nothing can be signed for while something goes back, or after it has. */
const isReturned = ({ returnedStatus = '' }: SaleOrder) => ['REFUND_IN_PROGRESS', 'RETURNED'].includes(returnedStatus)

/**
 * Opens for viewing unless told otherwise; the table passes "edit" just for saved orders.
 */
export const openSaleOrder = ({ id, projectId }: SaleOrder, type: 'view' | 'edit' = 'view') =>
  push('work-site-main-material-bill-detail', { type, id, projectId })

function sign(order: SaleOrder) {
  if (isReturned(order)) return showToast('当前料单正在退货中，暂时不支持签收。')
  return push('material-sign-confirm', { type: 'main', orderId: order.id })
}

/**
 * The customer of the place wins over the one on the order.
 */
async function giveBack(order: SaleOrder, { at, customerId = order.customerId }: OrderPlace) {
  const status = Number(order.status)
  if (status === WAITS_FOR_SIGNATURE) {
    // In the chooser the question also says that it is the corresponding main order that has to be
    // signed for.
    const what = at === 'chooser' ? '对应的主材单' : ''
    // After agreeing, sign still makes its own check and may refuse. The return does not continue
    // by itself once the signing page is open.
    return (await userAgrees(`操作退单需要先确认签收${what}，是否操作签收？`)) && sign(order)
  }
  // A return closes the way to signing for the rest of a partly signed order, hence the warning
  // before the first one. From the chooser the return page opens without it.
  const isLastChance = at !== 'chooser' && status === SIGNED_IN_PART && order.returnedStatus === 'WITHOUT'
  if (isLastChance && !(await userAgrees('操作退单后无法再签收主材，是否确认退单？'))) return
  return push('material-selection-retreat', { saleOrderId: order.id, customerId })
}

/** Asks until there is a reason that fits; null on "cancel". */
async function askForReason() {
  const question = { title: '是否确认作废该订单？', content: '该订单如有补单，将一并作废。' }
  // The loop has no condition of its own; it ends only through the return inside, with a reason
  // that fits or with null.
  for (let reason: string | null = ''; ;) {
    // The last answer is put back into the field, so a reason that is too long can be shortened
    // instead of typed again.
    reason = await askText({ ...question, placeholderText: '请输入作废原因', text: reason })
    // Null has to be tested first, as it has no length. A reason of 100 characters is accepted;
    // one of 101, or an empty one, brings a message and the question again.
    if (reason === null || (reason && reason.length <= REASON_LENGTH)) return reason
    showToast(reason ? `只能输入${REASON_LENGTH}个字符` : '请输入作废原因')
  }
}

async function cancel({ id }: SaleOrder) {
  const remark = await askForReason()
  // askForReason does not return an empty text, so this is the case where the user has cancelled;
  // nothing is sent then.
  if (!remark) return
  await callAndTell({
    call: () => apiSaleOrderCancel({ id, remark }),
    okText: '作废成功',
    done: () => announceChange('sale'),
  })
}

/** What can be done with a customer's order of main materials, as its state allows. */
export const SALE_ORDER_ACTIONS: OrderAction<SaleOrder, OrderPlace>[] = [
  splitAgainAction('SALE_ORDER'),
  { text: '查看', at: ['records', 'signing', 'chooser'], run: (order) => openSaleOrder(order) },
  { text: '编辑', at: ['records'], states: [SAVED], run: (order) => openSaleOrder(order, 'edit') },
  {
    text: '删除',
    at: ['records'],
    states: [SAVED],
    run: ({ id }) =>
      confirmCall({
        title: '温馨提示',
        content: '是否确定删除该主材单？删除后不可恢复。',
        // Only builds the request; confirmCall is given the function and not a call already under
        // way.
        call: () => apiSaleOrderDelete({ id }),
        okText: '删除成功',
        done: () => announceChange('sale'),
      }),
  },
  {
    text: '退单',
    at: ['records', 'chooser', 'bill'],
    states: [WAITS_FOR_SIGNATURE, SIGNED_IN_PART, SIGNED],
    run: giveBack,
  },
  { text: '签收', at: ['records', 'bill'], states: [WAITS_FOR_SIGNATURE, SIGNED_IN_PART], run: sign },
  { text: '签收', at: ['signing'], when: ({ status }) => Number(status) !== SIGNED, run: sign },
  forwardAction('SALE_ORDER', [SALE_PLACED, ...DELIVERED]),
  { text: '作废', at: ['records'], states: [SALE_PLACED], run: cancel },
]
