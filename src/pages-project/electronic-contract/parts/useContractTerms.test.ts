/*
 * Checks that a resumed contract keeps its agreed price and that instalments never show a sum
 * counted for another total. The fake server quotes 5000 and rounds instalments up to whole
 * hundreds, so its figures differ from the local estimate and each expectation shows which of the
 * two is on display. Fake timers step over the pause before the server is asked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { CustomerContract } from '@/api/contract'
import { fakeServer, ok } from '@/test/fakeServer'
import { useContractTerms } from './useContractTerms'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const row = { planNum: 1, receiptRatioType: 'ratio', receiptRatio: 50 }
const template = { id: 't', mode: 'installment_proportional_reduction', planList: [row] }
const stored = {
  ...{ contractAmount: 1000, discountAmount: 100, planList: [{ ...row, receiptRatio: 30 }] },
  customerContractElectronic: { templateId: 't' },
} as unknown as CustomerContract

it('goes on with the price that was agreed, and never shows what was counted for another one', async () => {
  setActivePinia(createPinia())
  // The server rounds in its own way.
  const planAmount = (total: unknown) => Math.ceil((Number(total) * 0.3) / 100) * 100
  fakeServer(({ path, data }) => {
    if (path.endsWith('/template/info')) return ok(template)
    return ok(path.endsWith('/newAmount') ? 5000 : [{ planAmount: planAmount(data.totalAmount) }])
  })
  let terms!: ReturnType<typeof useContractTerms>
  const customer = { customerId: 'c', customerName: '', customerTel: '', projectAddress: '' }
  mount({ setup: () => ((terms = useContractTerms(customer)), () => null) })
  terms.resume(stored)
  await flushPromises()
  expect(terms.written).toMatchObject({ contractAmount: 1000, discountAmount: 100, receivableAmount: 900 })
  const instalments = () => terms.planRows.map(({ amount }) => amount)
  expect(instalments()).toEqual([270])
  // 600 ms outlasts the 500 ms pause, so the server's figure replaces the estimate: 30% of 900 is
  // 270, rounded up to 300.
  await vi.advanceTimersByTimeAsync(600)
  expect(instalments()).toEqual([300])

  terms.values.contractAmount = '2150'
  // Nothing has been asked for 2150 yet, so the old 300 must give way to an estimate: 30% of 2050
  // is 615.
  await flushPromises()
  expect(instalments()).toEqual([615])
  await vi.advanceTimersByTimeAsync(600)
  expect(instalments()).toEqual([700])
})
