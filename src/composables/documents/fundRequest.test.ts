/*
 * Checks fund requests from both ends: what the form asks for, what is sent, whom it proposes to
 * pay, and what it says about the periods. Short test lines are completed by `blankLine` and
 * `toFundRequest`, then go either through `fundRequestFields` and `requiredChecks` or through
 * `toReqfund`. The tests share constant inputs and no changing state, so they can run in any
 * order.
 */
import { expect, it } from 'vitest'
import type { ReqfundDetail } from '@/api/reqfund'
import { periodVerdict } from '@/core/fundPeriods'
import { requiredChecks } from '../forms/requiredFields'
import { blankLine, defaultPayee, toFundRequest, toReqfund } from '../money/fundRequest'
import type { ReqfundFacts } from '../money/useReqfund'
import { fundRequestFields } from './fundRequest'

/**
 * Has a payee and an amount, so a check that fails on such a line is about something else, such as
 * the wage type.
 */
const paid = { userId: '7', requestMoney: '100' }
/**
 * The given `fields` are spread last, so a row can take away a default: `{ settlementType:
 * undefined }` replaces `mode_own`.
 */
const request = (type: string, lines: Partial<ReqfundDetail>[] = [paid], fields = {}) =>
  toFundRequest({
    id: '',
    customerId: '1',
    type,
    settlementType: 'mode_own',
    requestMoney: '',
    reqfundDetailList: lines.map((line) => ({ ...blankLine(), ...line })),
    ...fields,
  })

const nothingKnown = { wageTypes: [], categories: [], expenses: [], tasks: [], hintOf: () => '' }
const facts = nothingKnown as unknown as ReqfundFacts

// Each row gives type, lines, changed fields and the first message expected, or undefined where
// nothing is lacking. An amount of `0` counts as filled in, while a single space does not. With
// two wage lines, the message carries the number of the line at fault.
it.each([
  ['6', [{ ...paid, workerType: 'niwa' }], {}, undefined],
  ['6', [{ ...paid, workerType: 'niwa' }], { settlementType: undefined }, '请选择结算类型'],
  ['1', [{ ...paid, workerType: 'niwa' }, paid], {}, '请选择工资类型（劳务工资2）'],
  ['2', [paid], { settlementType: undefined }, undefined],
  ['3', [{ ...paid, requestMoney: '0' }], {}, undefined],
  ['3', [{ ...paid, requestMoney: ' ' }], {}, '请输入金额'],
  ['4', [paid], {}, '请选择辅料类型'],
  ['5', [{ requestMoney: '9', materialBaseDataId: '1' }], {}, '请选择打款对象'],
])('finds what a request of type %s with %j lacks', (type, lines, fields, problem) => {
  const doc = request(type, lines, fields)
  // Approving puts the kind of request before the settlement type, so both modes are run to show
  // that the first failure is the same.
  const problems = (['new', 'approve'] as const).map((mode) =>
    requiredChecks(fundRequestFields(doc, { mode }, facts), doc),
  )
  expect(problems.map(([failed]) => failed?.[1])).toEqual([problem, problem])
})

it('sends wages as one exact sum, with the chosen tasks on every line, and other amounts as typed', () => {
  // Plain floating-point addition would give 0.30000000000000004 for 0.1 + 0.2, which `toBe(0.3)`
  // rejects.
  const wages = toReqfund(request('6', [{ requestMoney: '0.1', workTaskIds: '3,4' }, { requestMoney: '0.2' }]))
  expect(wages.requestMoney).toBe(0.3)
  // The form offers tasks on the first wage line alone, so that line's choice has to reach the
  // second one here.
  expect(wages.reqfundDetailList!.map(({ workTaskIds }) => workTaskIds)).toEqual(['3,4', '3,4'])
  // For type 2 the amount stays the typed string, with its trailing zero, and tasks left on the
  // line are dropped.
  expect(toReqfund(request('2', [{ requestMoney: '8.50', workTaskIds: '3' }]))).toMatchObject({
    requestMoney: '8.50',
    reqfundDetailList: [{ workTaskIds: undefined }],
  })
  expect(toReqfund(request('2', [])).requestMoney).toBe('')
})

it('proposes whoever asks, and for the manager’s expenses the manager, each with the own accounts', () => {
  const me = { id: '1', userId: '7', userName: '我', userType: 'DESIGNER', alipayNo: 'mine' }
  const manager = { id: '2', userId: '8', userName: '经理', userType: 'PROJECT_MANAGER', bankCardNumber: '62' }
  // The manager comes first in the list, so taking the first entry would fail. Account numbers
  // that the payee lacks come back as empty strings, not undefined.
  expect(defaultPayee('6', [manager, me], '7')).toMatchObject({ userId: '7', alipayNo: 'mine', bankCardNumber: '' })
  expect(defaultPayee('3', [me, manager], '7')).toMatchObject({ userId: '8', alipayNo: '', bankCardNumber: '62' })
  // Without a manager in the team the proposal falls back to the one who asks; if that person
  // isn't in the team either, it is an empty object.
  expect(defaultPayee('3', [me], '7')).toMatchObject({ userId: '7' })
  expect(defaultPayee('6', [manager], '7')).toEqual({})
})

it('says whether money can be requested now by the periods that are touched alone', () => {
  const period = (number: number, completed: boolean) => ({
    period: number,
    receiptPlanValidate: { needValidate: true, completed },
    checkTaskValidateList: [{ nodeTypeName: '水电工程', haveTask: true, completed }],
  })
  // Period 2 is unfinished in both respects, yet it must not affect the verdict on period 1 alone.
  const periodValidateList = [period(1, true), period(2, false)]
  const verdict = (involvedPeriods: number[]) =>
    periodVerdict({ canReqfund: involvedPeriods.length === 1, involvedPeriods, periodValidateList })
  expect(verdict([1])).toBe('收款已完成，节点任务已验收，您可以申请请款！')
  expect(verdict([1, 2])).toBe('收款未完成，节点任务未验收，您暂时无法申请请款！')
})
