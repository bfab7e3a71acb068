import type { FieldContext } from '../forms/docFields'

/** How far an order has got; the server writes it as a number or as text. */
type OrderState = number | string | undefined

export const CANCELLED = -2
export const WITHDRAWN = -1
export const SAVED = 0
export const IN_APPROVAL = 100
export const REFUSED = 101
/** Ordered, of main materials and of those for a site. */
export const SALE_PLACED = 10
export const PICKING_PLACED = 200
export const SENT_IN_PART = 300
export const WAITS_FOR_SIGNATURE = 301
export const SIGNED_IN_PART = 400
export const SIGNED = 401

/** From the first delivery to the last signature. */
export const DELIVERED = [SENT_IN_PART, WAITS_FOR_SIGNATURE, SIGNED_IN_PART, SIGNED]

/** Not yet on its way; one that came back, only until it is with its approvers again. */
export const isEditable = (state: OrderState, mode?: FieldContext['mode']) =>
  [SAVED, WITHDRAWN, REFUSED, ...(mode === 'reEdit' ? [] : [IN_APPROVAL])].includes(Number(state))

/** How a state looks where it is named. */
export function orderTone(state: OrderState) {
  if (Number(state) === REFUSED) return 'danger'
  return Number(state) === CANCELLED ? 'quiet' : undefined
}
