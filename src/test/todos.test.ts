/*
 * Opens three forms as a to-do would, with its `taskId` in the query, and submits each twice. The
 * server refuses the first save and accepts the second, and the event `finish_task` may follow
 * only the latter. Timers are faked, so `submit` moves the time on itself.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import { onAppEvent } from '@/composables/page/appEvents'
import PaymentPage from '@/pages-project/payment/index.vue'
import RequestPage from '@/pages-project/request-funds/index.vue'
import InspectionPage from '@/pages-project/work-site/inspection/index.vue'
import { fakeServer, ok, refused } from './fakeServer'
import { onPage } from './pages'

// Only `back` is replaced; `onPage` still needs the real `createEntry`.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), back: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const ENTRIES = [{ name: 'a', value: 'a', desc: 'a' }]
const ENUMERATIONS = { ReqfundTypeEnum: ENTRIES, PersonTypeEnum: ENTRIES, ReqfundSettlementTypeEnum: ENTRIES }
const REQUEST = {
  ...{ type: '2', settlementType: 'mode_own' },
  reqfundDetailList: [{ num: 1, userId: 'u', userName: '王工', requestMoney: '800' }],
}

it.each<[what: string, Component, query: string, doc: object]>([
  ['a payment', PaymentPage, 'receiptItem=deposit&disabled=yes', { receiptAmount: '800.5' }],
  ['a request for funds', RequestPage, 'type=2', REQUEST],
  ['an inspection', InspectionPage, 'projectId=p', { durationInspection: 'MEET_THE_SCHEDULE' }],
])(
  'finishes the to-do that asked for %s once that is saved, so that nobody does it again',
  async (_, of, query, doc) => {
    setActivePinia(createPinia())
    // Taken one by one by paths ending in "/save", so other requests don't use them up.
    const answers = [refused(), ok()]
    fakeServer(({ path }) => {
      if (path.endsWith('/dict/enums')) return ok(ENUMERATIONS)
      if (path.endsWith('/validate/detail')) return ok({ canReqfund: true })
      return path.endsWith('/save') ? answers.shift() : ok([])
    })
    const finished = vi.fn()
    // Listens from before mounting, so that an event sent too early would be noticed as well.
    const release = onAppEvent('finish_task', finished)
    const page = mount(of, onPage('paymentInfo', `customerId=c&from=todo-list&taskId=7&taskName=t&${query}`))
    await flushPromises()
    const { form } = page.getComponent(DocForm).props() as { form: { doc: object; submit: () => unknown } }
    // Filled in after loading has settled, lest loaded values overwrite it.
    Object.assign(form.doc, doc)
    async function submit() {
      // Not awaited: if submitting waits for a timer, that runs only through the next line, and
      // awaiting here would hang.
      void form.submit()
      await vi.advanceTimersByTimeAsync(3000)
    }
    await submit()
    expect(finished).not.toHaveBeenCalled()
    await submit()
    // Counts over both submits, and '7' is the `taskId` of the query.
    expect(finished).toHaveBeenCalledExactlyOnceWith('7')
    release()
  },
)
