import type { ExcessCheckResult } from '@/api/saleOrder'
import { BY_CATEGORY, type CostMethod } from '../documents/saleOrder'

/** What the user hears while it can't be learnt whether an order goes beyond the cost control. */
export const EXCESS_UNKNOWN = '获取是否超额失败'

/** Whether a material goes beyond the cost control, by the way in which the customer's costs are controlled. */
export function isBeyondLimit(
  { excessQuantity, excessAmount }: ExcessCheckResult,
  { method, isByHand }: Pick<CostMethod, 'method' | 'isByHand'>,
) {
  const [isTooMuch, isTooDear] = [Number(excessQuantity) > 0, Number(excessAmount) > 0]
  if (method === BY_CATEGORY) return isTooMuch || isTooDear
  return isByHand ? isTooDear : isTooMuch
}
