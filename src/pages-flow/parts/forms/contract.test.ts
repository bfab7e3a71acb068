/*
 * Checks that settling a contract replaces typed text and outdated derived amounts before its form
 * data is written.
 */
import { expect, it } from 'vitest'
import { formDataText } from '../auditForm'
import { contractForm } from './contract'

it('is paid by the amount that its approver has typed last, even if that field has not been left', () => {
  const planList = [{ planNum: 1, receiptRatioType: 'ratio', receiptRatio: 50 }]
  const plan = { contractType: 'contract_package', mode: 'installment_proportional_reduction', planList }
  // The receivable of 100 is outdated on purpose: 200.5 without a discount, at 50 %, must give
  // 100.25 and not 50.
  const contract = { ...plan, contractAmount: '200.5', discountAmount: '', receivableAmount: 100 } as never
  contractForm.settle!(contract)
  expect(JSON.parse(formDataText(contractForm, contract))).toMatchObject({
    contractAmount: 200.5,
    discountAmount: 0,
    planList: [{ planNum: 1, planAmount: 100.25 }],
  })
})
