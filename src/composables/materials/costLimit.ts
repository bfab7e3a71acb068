import { apiCostSchemeGetByCustomerId } from '@/api/contract'
import {
  apiSaleOrderOrderCategorySummary,
  type ExcessCheckResult,
  type SaleOrderCategorySummary,
} from '@/api/saleOrder'
import { useUserStore } from '@/stores/userState'
import { isWhitelisted } from '../record/useWhitelist'

export const BY_CATEGORY = 1
const BY_HAND = 3

/** How costs are controlled for a customer. */
export interface CostMethod {
  /** Missing where they aren't. */
  method?: number
  /** Each category has a limit of its own; otherwise there is one for all, if any. */
  isByCategory: boolean
  isByHand: boolean
}

/** The same with what it reckons with for the customer's main materials. */
export interface CostControl extends CostMethod {
  summary: SaleOrderCategorySummary[]
}

/** Null when it could not be learnt: that never means "not at all". */
export async function findCostMethod(customerId = ''): Promise<CostMethod | null> {
  const scheme = customerId ? await apiCostSchemeGetByCustomerId({ customerId }).catch(() => null) : null
  if (!scheme?.status) return null
  const { controlMethod: method, status } = scheme.data ?? {}
  const isByHand = method === BY_HAND && (await isWhitelisted('MANUALLY_FILL_MAIN_COST'))
  return isByHand === null ? null : { method, isByCategory: method === BY_CATEGORY && status === 'complete', isByHand }
}

export async function loadCostControl(customerId: string): Promise<CostControl | null> {
  const found = await findCostMethod(customerId)
  if (!found) return null
  const isLimited = found.method === BY_CATEGORY || found.isByHand
  if (!isLimited) return { ...found, summary: [] }
  const limits = await apiSaleOrderOrderCategorySummary({ customerId, pageNo: 1, pageSize: 1000 }).catch(() => null)
  return limits?.status ? { ...found, summary: limits.data ?? [] } : null
}

/** Whether the user may know what the cost control reckons with, in one list of records or in any. */
export const seesQuantities = (list?: string) =>
  (list ? [list] : ['service', 'project']).some((scope) =>
    useUserStore().checkPermissionBtn(`/project/${scope}/showAmountQuantity`),
  )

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
