import { apiSplitOrderFailureReSplitSaleOrder } from '@/api/saleOrder'
import { askUser } from '@/core/feedback'
import { push } from '@/core/navigation'
import { confirmCall } from '../page/serverCalls'
import { announceChange } from './changes'

/** Where an order stands with its actions. */
export interface OrderPlace {
  /** A list of all orders, one of those to be signed for, the choice of the one that goes back, or its own page. */
  at: 'records' | 'signing' | 'chooser' | 'bill'
  customerId?: string
}

/** What can be done with an order: when it is offered there, and what a tap does. */
export interface OrderAction<Order, Place extends OrderPlace> {
  text: string
  at: OrderPlace['at'][]
  states?: number[]
  when?: (order: Order, place: Place) => unknown
  run: (order: Order, place: Place) => unknown
}

interface AnyOrder {
  id: string
  /** The server writes it as a number or as text. */
  status?: number | string
  showForwardSupplierButton?: boolean
  splitOrderFailure?: boolean
}

/** The buttons of an order, in the order of its table. */
export const offeredActions = <Order extends AnyOrder, Place extends OrderPlace>(
  table: OrderAction<Order, Place>[],
  order: Order,
  place: Place,
) =>
  table
    .filter(
      ({ at, states, when }) =>
        at.includes(place.at) && (!states || states.includes(Number(order.status))) && (!when || when(order, place)),
    )
    .map(({ text, run }) => ({ text, run: () => run(order, place) }))

export const userAgrees = (content: string) => askUser({ title: '温馨提示', content })

/** Suppliers can read their part of an order by a link. */
export const forwardAction = <Order extends AnyOrder, Place extends OrderPlace>(
  type: 'SALE_ORDER' | 'PICKING_ORDER',
  states: number[],
  isAllowed: (place: Place) => boolean = () => true,
): OrderAction<Order, Place> => ({
  text: '转发',
  at: ['records', 'bill'],
  states,
  when: (order, place) => order.showForwardSupplierButton && isAllowed(place),
  run: ({ id }) => push('copy-supplier-link', { id, type }),
})

export const splitAgainAction = <Order extends AnyOrder, Place extends OrderPlace>(
  orderType: 'SALE_ORDER' | 'PICKING_ORDER',
): OrderAction<Order, Place> => ({
  text: '重新拆单',
  at: ['bill'],
  when: (order) => order.splitOrderFailure,
  run: ({ id }) =>
    confirmCall({
      title: '温馨提示',
      content: '是否确认重新拆单？',
      call: () => apiSplitOrderFailureReSplitSaleOrder({ id, orderType }),
      okText: '重新拆单成功',
      failText: '重新拆单失败',
      done: () => announceChange(orderType === 'SALE_ORDER' ? 'sale' : 'picking'),
    }),
})
