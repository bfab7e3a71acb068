/*
 * Checks the rules of a contract's money and plans: how typed amounts settle, when a plan is taken
 * over or cleared, which fields stay open after an online signature, and that loading fails
 * without the plan settings. Most cases work on plain objects handed straight to the functions,
 * while the loading case answers requests through the fake server.
 */
import { expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { isFilledIn, presentFields } from '../forms/docFields'
import { instalmentChecks, withOnlyPlan } from '../money/receiptPlan'
import {
  contractChecks,
  contractFields,
  followContract,
  loadContract,
  settleAmounts,
  type ContractDoc,
} from './contract'

// Columns are amount, discount, the three settled values and the first failing message. '1.005'
// settles to 1 because its binary value lies just below 1.005. With 500 off 500 nothing is owed,
// which is reported as a missing amount.
it.each([
  [100000, 120000, [100000, 120000, 0], '优惠金额不能大于合同金额'],
  ['12.345', '', [12.35, 0, 12.35], undefined],
  ['1.005', 0, [1, 0, 1], undefined],
  ['0.3', '0.1', [0.3, 0.1, 0.2], undefined],
  ['', '', ['', 0, 0], '请输入合同金额'],
  [500, 500, [500, 500, 0], '请输入合同金额'],
])(
  'of %s with %s off the customer owes the rest, if there is any',
  (contractAmount, discountAmount, amounts, problem) => {
    const contract: ContractDoc = { id: '', contractAmount, discountAmount }
    settleAmounts(contract)
    expect([contract.contractAmount, contract.discountAmount, contract.receivableAmount]).toEqual(amounts)
    // Takes the first check that fails, so the order of the checks decides which message is
    // expected.
    expect(contractChecks(contract).find(([passed]) => !passed)?.[1]).toBe(problem)
  },
)

// The stored group '1' matches the only plan, so the very same array must come back. Group '2'
// doesn't match, so the plan's rows replace the agreed ones, without their stored id. With two
// plans on offer nothing is taken over.
it('takes the only plan, but not in place of rows that were agreed on by it', () => {
  const only = { id: '1', name: '三期', mode: 'installment_ratio' as const, planList: [{ planNum: 1, id: 'stored' }] }
  const agreed = { contractAmount: 1, planGroupId: '1', planList: [{ planNum: 1, receiptRatio: 35 }] }
  const planConfig = { planGroupList: [only] }
  expect(withOnlyPlan({ ...agreed, planConfig }).planList).toBe(agreed.planList)
  const other = withOnlyPlan({ ...agreed, planGroupId: '2', planConfig })
  expect(other).toMatchObject({
    planGroupId: '1',
    mode: 'installment_ratio',
    planList: [{ planNum: 1, id: undefined }],
  })
  expect(withOnlyPlan({ ...agreed, planConfig: { planGroupList: [only, only] } }).planList).toBe(agreed.planList)
})

// Of 30000, half is 15000, and the tail of 10000 leaves 5000 for the middle row. Of 15000, half is
// 7500, which is less than the tail, so the check must fail.
it.each([
  [30000, undefined],
  [15000, expect.stringContaining('合同金额需大于固定尾款')],
])('of %s a down payment of half and a tail of 10000 leave something to pay between them', (receivableAmount, text) => {
  const planList = [
    { planNum: 1, receiptRatioType: 'ratio' as const, receiptRatio: 50 },
    { planNum: 2, receiptRatioType: 'ratio' as const, receiptRatio: 100 },
    { planNum: 3, receiptRatioType: 'yuan' as const, receiptRatio: 10000 },
  ]
  const contract = { contractType: 'contract_package', mode: 'installment_fixed' as const, planList }
  expect(
    instalmentChecks({ ...contract, contractAmount: receivableAmount, receivableAmount }).find(
      ([passed]) => !passed,
    )?.[1],
  ).toEqual(text)
})

it('leaves no plan of the type that a contract was before', () => {
  const contract: ContractDoc = { id: '', contractAmount: 1, planGroupId: '1', planList: [{ planNum: 1 }] }
  followContract(contract, 'contractType')
  expect(contract).toMatchObject({ planGroupId: '', planList: [] })
})

it.each([
  ['new', []],
  ['approve', ['contractAmount', 'discountAmount', 'contractDeliverDt']],
] as const)('keeps what the customer has signed online (%s)', (mode, open) => {
  // An empty object is enough to count as signed online, since the form tests whether it is there
  // and not what it holds.
  const contract: ContractDoc = { id: '', contractAmount: 1, customerContractElectronic: {} }
  const agreed = ['contractType', 'contractAmount', 'discountAmount', 'contractDeliverDt']
  const fields = presentFields(contractFields(contract, { mode, dictionary: () => [] }, {}))
  // Rows are compared by id after the absent ones have been dropped. `contractType` is missing
  // from both expected lists because approvers can't change it either.
  const filledIn = fields.filter(({ field }) => isFilledIn(field)).map(({ id }) => String(id))
  expect(filledIn.filter((id) => agreed.includes(id))).toEqual(open)
})

it('loads no contract while it isn’t known whether it needs a plan', async () => {
  // The contract itself loads well, so the failed status can come only from the refused plan
  // settings.
  fakeServer(({ path }) => (path.endsWith('planconfig/info') ? refused() : ok({ id: '7' })))
  expect(await loadContract('7')).toMatchObject({ status: false })
})
