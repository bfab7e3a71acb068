// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { PaidInstalment } from '../src/api/receipt.ts'
import { inYuan } from '../src/core/money.ts'
import { managerOf, SITE, TestClient } from './testClient.ts'

/**
 * The process that `save` starts for a receipt; one `agree` is enough to end it, so `approve`
 * needs a single call.
 */
const ADMINISTRATOR_ONLY = 'RECEIPT:2'

let client: TestClient
let customerId: string
// The parentheses make the braces an assignment to the two variables above, and `void` drops its
// result.
beforeEach(async () => void ({ client, customerId } = await managerOf(SITE)))

const ask = async (path: string) => (await client.get(`/customer/receipt/${path}`, { customerId })).data
const paid = async () =>
  (await ask('plan/selectCustomerPlanInfo')).planList.map(({ payedAmout }: PaidInstalment) => payedAmout)
const received = async () => (await ask('summaryStatistics')).totalAmount as number

const REFUND = 'receipt_type_tkd'
/**
 * Answers the whole envelope, so that a test can read the message of a refusal; `book` keeps the
 * id alone.
 */
const save = async (receiptAmount: string, receiptType: string, receiptItem = 'receipt_item_decoration') =>
  client.post('/customer/receipt/save', {
    ...{ customerId, receiptType, receiptItem, receiptAmount, attachmentList: [] },
    processStartInfo: await client.startInfo(ADMINISTRATOR_ONLY, customerId),
  })
const book = async (receiptAmount: string, receiptType = 'receipt_type_skd'): Promise<string> =>
  (await save(receiptAmount, receiptType)).data

/**
 * Agrees to the first waiting task, taken to be the one booked last. `correction` overrides fields
 * of its form, such as the amount.
 */
async function approve(correction: object = {}) {
  const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 1 })
  return client.post('/api/workflow/agree', {
    ...data.records[0],
    comments: '',
    formDataJson: JSON.stringify(correction),
  })
}

it('counts money as received once it is approved, instalment by instalment, and no more once it is voided', async () => {
  const [before, total] = [await paid(), await received()]
  const { planList } = await ask('plan/selectCustomerPlanInfo')
  // The first instalment with nothing paid; the plan must still have one, as -1 would find no
  // entry.
  const next = before.findIndex((amount: number) => !amount)
  const [due, more] = [planList[next].planAmount, 0.1]

  const id = await book('1')
  expect(await paid()).toEqual(before)
  await approve({ receiptAmount: String(due) })
  await book(String(more))
  await approve()
  // With three instalments left, the receipt corrected from 1 to `due` fills the first, 0.1 goes
  // to the second and the third stays at 0.
  expect((await paid()).slice(next)).toEqual(
    before.slice(next).map((_: number, index: number) => (index ? (index === 1 ? more : 0) : due)),
  )
  expect(await received()).toBe(total + due + more)

  // The refund takes back the 0.1 and the voiding takes back `due`, which together restore both
  // figures.
  await book(String(more), REFUND)
  await approve()
  await client.post('/customer/receipt/cancel', { id })
  expect([await paid(), await received()]).toEqual([before, total])
  expect((await client.post('/customer/receipt/cancel', { id })).status).toBe(false)
})

it('gives back no more than has come in for a subject, also by several refunds at once', async () => {
  const most = (await paid()).reduce((sum: number, amount: number) => sum + amount)
  expect(await save(String(most + 0.01), REFUND)).toMatchObject({
    status: false,
    message: `装修/整装款最多可退${inYuan(most)}元，请修改退款金额`,
  })
  expect((await save('1', REFUND, 'receipt_item_custom_change')).message).toContain('最多可退0.00元')

  // A refund counts before it is approved: with `most` - 1 booked, 1.5 is too much and 1 just
  // fits. The approver cannot raise that 1 to 1.5 either.
  const id = await book(String(most - 1), REFUND)
  expect((await save('1.5', REFUND)).message).toContain('最多可退1.00元')
  expect((await save('1', REFUND)).status).toBe(true)
  expect((await approve({ receiptAmount: '1.5' })).status).toBe(false)
  const paidIn = (await ask('list')).find(({ receiptStatus }: { receiptStatus: string }) => receiptStatus === 'success')
  const voided = await client.post('/customer/receipt/cancel', { id: paidIn.id })
  expect(voided.message).toBe('该笔收款已有退款，请先补录更正后的收款，或作废退款单')
  // Voiding the large refund frees its share, so the same correction to 1.5 now passes.
  await client.post('/customer/receipt/cancel', { id })
  expect((await approve({ receiptAmount: '1.5' })).status).toBe(true)
})
