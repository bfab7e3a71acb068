import type { ExcessCheckResult } from '@/api/saleOrder'
import { useWhitelist } from '../record/useWhitelist'

const BY_CATEGORY = 1
const BY_HAND = 3

/** Which materials go beyond the cost control, by the way in which the customer's costs are controlled. */
export function useCostLimit(controlMethod: number) {
  const { whitelistExists, fetchWhitelist } = useWhitelist('MANUALLY_FILL_MAIN_COST')

  function isBeyond({ excessQuantity, excessAmount }: ExcessCheckResult) {
    const [isTooMuch, isTooDear] = [Number(excessQuantity) > 0, Number(excessAmount) > 0]
    if (controlMethod === BY_CATEGORY) return isTooMuch || isTooDear
    return controlMethod === BY_HAND && whitelistExists.value ? isTooDear : isTooMuch
  }

  return { prepare: fetchWhitelist, isBeyond }
}
