/*
 * Decides in a chain of early returns, from the rights down to the first line of the request.
 */
import type { CostScheme } from '@/api/contract'
import { hasSettlement, isWages, LADDER, type FundRequest } from '@/composables/money/fundRequest'

/**
 * For each construction mode, the settlement that needs a further right.
 */
const OTHER_MODES: Partial<Record<string, string>> = {
  construction_package: 'mode_own',
  construction_own: 'mode_package',
}

/** Whether the user sees what the site may spend: it depends on what the request says so far. */
export function showCostSummary(
  { type, settlementType, reqfundDetailList: [line] }: FundRequest,
  { packageMode, constructionMode = '' }: Partial<CostScheme>,
  isLoaded: boolean,
  may: (permission: string) => boolean,
) {
  if (!may('/project/showCostControlAmount') || !isLoaded || type === '5') return false
  if (!hasSettlement(type)) return true
  if (!settlementType) return false
  // An unlisted mode gives undefined, which can't equal a settlement that is known to be set here.
  const isOther = OTHER_MODES[constructionMode] === settlementType
  if (isOther && !may('/customerTable/checkPaymentRequest/otherConstructionMode')) return false
  // LADDER needs no line; otherwise a missing line counts as not filled in.
  return packageMode === LADDER || !!(isWages(type) ? line?.workerType : line?.materialBaseDataId)
}
