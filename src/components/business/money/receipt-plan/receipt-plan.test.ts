/*
 * Drives the receipt plan against a fake server and a fake clock. The contract is reactive and
 * shared with the component, so the tests change its fields directly and read the amounts back
 * from the table cells. Amounts are first worked out locally from the ratios; after a pause the
 * server is asked, and its answer is merged into the rows unless they have changed meanwhile.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import type { ReceiptPlanEntry } from '@/api/contract'
import type { PlannedContract } from '@/composables/money/receiptPlan'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import ReceiptPlan from './index.vue'

beforeEach(() => {
  setActivePinia(createPinia())
  // The pause before a request passes only when a test advances the clock.
  vi.useFakeTimers()
})

const rows = (): ReceiptPlanEntry[] => [
  { planNum: 1, receiptRatioType: 'ratio', receiptRatio: 30 },
  { planNum: 2, receiptRatioType: 'ratio', receiptRatio: 70 },
]

function draw(contractFields: Partial<PlannedContract> = {}) {
  const contract: PlannedContract = reactive({
    contractAmount: 1000,
    receivableAmount: 1000,
    mode: 'installment_ratio',
    planList: rows(),
    planConfig: { isAllowUserEdit: true },
    ...contractFields,
  })
  const plan = mount(ReceiptPlan, { props: { contract }, attachTo: document.body })
  const amounts = () => plan.findAll('td.money').map((cell) => cell.text())
  return { contract, plan, amounts }
}

it('counts at once, asks the server once for several changes, and does without it', async () => {
  const answers = [refused(), ok(rows().map((row) => ({ ...row, planAmount: 7 })))]
  const sent = fakeServer(() => answers.shift())
  const { contract, amounts } = draw()
  expect(amounts()).toEqual(['300.00', '700.00'])
  contract.receivableAmount = 2000
  // The second change comes 400 ms after the first, before the pause is over, so a single request
  // goes out and carries 3000.
  await vi.advanceTimersByTimeAsync(400)
  contract.receivableAmount = 3000
  await vi.advanceTimersByTimeAsync(600)
  expect(sent.map(({ data }) => data.totalAmount)).toEqual([3000])
  // The server refused, so the local count stands: 30% and 70% of 3000.
  expect(amounts()).toEqual(['900.00', '2100.00'])

  contract.receivableAmount = 4000
  await vi.advanceTimersByTimeAsync(600)
  expect(amounts()).toEqual(['7.00', '7.00'])
  // This field has no part in the amounts, so no third request may follow.
  contract.planList![0]!.receiptNode = '开工前'
  await vi.advanceTimersByTimeAsync(600)
  expect(sent).toHaveLength(2)
})

it('keeps what was changed while the server was counting', async () => {
  let reply = (_: unknown) => {}
  // Each request stays open until the test calls `reply`, which belongs to the latest request.
  fakeServer(() => new Promise((resolve) => (reply = resolve)))
  const { contract, plan, amounts } = draw()
  await vi.advanceTimersByTimeAsync(600)
  await plan.get('[aria-label=修改1期比例]').trigger('click')
  contract.planList![1]!.receiptNode = '开工前'
  reply(ok(rows().map((row) => ({ ...row, planAmount: 1 }))))
  await flushPromises()
  // The answer adds its amount to the row without wiping the field edited in the meantime.
  expect(contract.planList![1]).toMatchObject({ receiptNode: '开工前', planAmount: 1 })

  await plan.get('input').setValue('40')
  await plan.get('.van-dialog__confirm').trigger('click')
  await flushPromises()
  // 40% of 1000 is 400. The second row goes from the server's 1 back to its own 70%, although the
  // ratios now add up to 110.
  expect(amounts()).toEqual(['400.00', '700.00'])
  expect(contract.planList![0]!.receiptRatio).toBe(40)

  // An answer to what stood there before is out of date.
  await vi.advanceTimersByTimeAsync(600)
  contract.planList![0]!.receiptRatio = 50
  reply(ok([{ planNum: 1, receiptRatioType: 'ratio', receiptRatio: 40, planAmount: 400 }, rows()[1]]))
  await flushPromises()
  expect(amounts()).toEqual(['500.00', '700.00'])
  expect(contract.planList![0]!.receiptRatio).toBe(50)
})
