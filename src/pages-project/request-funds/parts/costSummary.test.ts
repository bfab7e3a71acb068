/*
 * Checks showCostSummary row by row. Each row gives type, settlement, worker type, scheme, the
 * rights held and the expected result, and is run a second time as not loaded, where even a user
 * with every right sees nothing.
 */
import { expect, it } from 'vitest'
import { blankLine } from '@/composables/money/fundRequest'
import { showCostSummary } from './costSummary'

const AMOUNTS = '/project/showCostControlAmount'
const OTHER = '/customerTable/checkPaymentRequest/otherConstructionMode'
const priced = { packageMode: 'project_item_package', constructionMode: 'construction_package' }
const ladder = { packageMode: 'price_add_package', constructionMode: 'construction_package' }

// Rows differ in one point where they can. For type 6 under construction_package, mode_own is the
// other mode: with AMOUNTS alone it gives false, with OTHER as well it gives true.
it.each([
  ['5', 'mode_package', '', priced, [AMOUNTS, OTHER], false],
  ['2', '', '', priced, [AMOUNTS], true],
  ['2', '', '', priced, [OTHER], false],
  ['6', 'mode_package', 'niwa', priced, [AMOUNTS], true],
  ['6', 'mode_package', '', priced, [AMOUNTS], false],
  ['6', 'mode_package', '', ladder, [AMOUNTS], true],
  ['6', '', 'niwa', ladder, [AMOUNTS], false],
  ['6', 'mode_own', 'niwa', priced, [AMOUNTS], false],
  ['6', 'mode_own', 'niwa', priced, [AMOUNTS, OTHER], true],
  ['4', 'mode_package', 'niwa', priced, [AMOUNTS], false],
])('type %s, settled by "%s", for "%s"', (type, settlementType, workerType, scheme, rights, shown) => {
  // The worker type is laid over a blank line, so the material stays as blankLine() has it.
  const request = {
    ...{ id: '', customerId: '1', requestMoney: '', remark: '' },
    ...{ type, settlementType, reqfundDetailList: [{ ...blankLine(), workerType }] },
  }
  expect(showCostSummary(request, scheme, true, (right) => rights.includes(right))).toBe(shown)
  expect(showCostSummary(request, scheme, false, () => true)).toBe(false)
})
