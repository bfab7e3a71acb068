/*
 * Offers a supplementary order and a return for a material that has an order, and nothing for one
 * that has none. The first opens its page directly; the second goes through giveBack, where the
 * state of the order and then the number of orders decide what happens.
 */
import { apiSaleOrderGetSaleOrderByCustomerMaterialId } from '@/api/saleOrder'
import { userAgrees } from '@/composables/materials/orderActions'
import {
  IN_APPROVAL,
  REFUSED,
  SALE_PLACED,
  SENT_IN_PART,
  WAITS_FOR_SIGNATURE,
} from '@/composables/materials/orderStates'
import { waitHere } from '@/composables/page/waitHere'
import { showToast } from '@/core/feedback'
import { push } from '@/core/navigation'
import { setStorageJson } from '@/core/storage'
import type { Orderable } from './useOrderableMaterials'

/** Why nothing can go back yet, by the state of the order. */
const REFUSALS: Partial<Record<string, string>> = {
  [IN_APPROVAL]: '当前订单没有审核通过，不能操作退单',
  [REFUSED]: '当前订单没有审核通过，不能操作退单',
  [SALE_PLACED]: '当前订单还未出库，不能操作退单',
  [SENT_IN_PART]: '当前订单还未全部出库，不能操作退单',
}

/** Gives a material back; where it came on several orders, the user chooses from which. */
async function giveBack({ id, orderId, orderStatus }: Orderable, customerId: string) {
  // A state that isn't listed has no refusal and goes on.
  const refusal = REFUSALS[String(orderStatus)]
  if (refusal) return showToast(refusal)
  // A yes leads to the signing and ends here; the return has to be started again afterwards.
  if (Number(orderStatus) === WAITS_FOR_SIGNATURE) {
    const isReady = await userAgrees('操作退单需要先确认签收对应的主材单，是否操作签收？')
    return isReady && push('material-sign-confirm', { type: 'main', orderId })
  }
  const call = () => apiSaleOrderGetSaleOrderByCustomerMaterialId({ customerMaterialId: id })
  const reply = await waitHere(call).catch(() => null)
  if (!reply) return
  const orders = reply.status ? (reply.data ?? []) : []
  // A refused reply counts as no orders. With none or one, the return is for the row's own order;
  // from two on, the user chooses.
  if (orders.length < 2) {
    return push('material-selection-retreat', { saleOrderId: orderId, customerId })
  }
  // Stored before the page opens, since its query carries just the customer.
  setStorageJson('returnOrderList', orders)
  return push('material-selection-return', { customerId })
}

/** What can be done with a material that has been ordered. */
export const orderedActions = (row: Orderable, customerId: string) =>
  row.orderId
    ? [
        {
          text: '补单',
          run() {
            const { orderId: id, projectId, materialId } = row
            return push('work-site-supplementary-order-detail', { id, projectId, materialId })
          },
        },
        { text: '退单', run: () => giveBack(row, customerId) },
      ]
    : []
