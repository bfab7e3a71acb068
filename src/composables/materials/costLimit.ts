import type { ExcessCheckResult } from '@/api/saleOrder'
import { BY_CATEGORY, BY_HAND, type CostControl } from '../documents/saleOrder'
import { useWhitelist } from '../record/useWhitelist'

/** Whether a material goes beyond the cost control, by the way in which the customer's costs are controlled. */
export function isBeyondLimit(
  { excessQuantity, excessAmount }: ExcessCheckResult,
  { method, isByHand }: Pick<CostControl, 'method' | 'isByHand'>,
) {
  const [isTooMuch, isTooDear] = [Number(excessQuantity) > 0, Number(excessAmount) > 0]
  if (method === BY_CATEGORY) return isTooMuch || isTooDear
  return isByHand ? isTooDear : isTooMuch
}

/** The same on pages that are told only the way. */
export function useCostLimit(method: number) {
  const { whitelistExists, fetchWhitelist } = useWhitelist('MANUALLY_FILL_MAIN_COST')
  const isBeyond = (result: ExcessCheckResult) =>
    isBeyondLimit(result, { method, isByHand: method === BY_HAND && whitelistExists.value })
  return { prepare: fetchWhitelist, isBeyond }
}
