/*
 * Mounts useReqfund in a component that renders nothing, lets a fake server answer its questions,
 * and checks both what is asked and what is shown. A test hands its own answers to open, which
 * loads the enumerations and waits until pending promises have run. It then edits the returned
 * line or calls a method of the facts, flushes again where a new question follows, and compares.
 * The line belongs to the same reactive request that the composable follows, so plain assignments
 * to it are enough to trigger questions.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { pick } from '../pickers/pick'
import { toFundRequest, type FundRequest } from './fundRequest'
import { useReqfund } from './useReqfund'

// Vitest hoists this above the imports, so useReqfund gets the stub too; each test that picks
// somebody sets the answer itself.
vi.mock('../pickers/pick', () => ({ pick: vi.fn() }))

/**
 * A function rather than a constant, because tests change the line and the next one needs it as
 * stored.
 */
const stored = () =>
  toFundRequest({
    id: '9',
    customerId: '1',
    type: 6,
    settlementType: 'mode_own',
    requestMoney: 100,
    reqfundDetailList: [
      {
        userId: '7',
        userName: '王师傅',
        alipayNo: 'old',
        bankCardNumber: 'old',
        openingBank: 'old',
        workerType: 'niwa',
        workerTypeName: '泥瓦工',
        requestMoney: 100,
        workTaskIds: '3,4',
      },
    ],
  })

const enumerations = {
  ReqfundTypeEnum: [{ name: 'WAGES', value: 6, desc: '工人请款' }],
  PersonTypeEnum: ['niwa 泥瓦工', 'mugong 木工'].map((entry) => {
    // 'niwa 泥瓦工' becomes value 'niwa' with desc '泥瓦工'.
    const [value, desc] = entry.split(' ')
    return { name: value, value, desc }
  }),
  ReqfundSettlementTypeEnum: [{ name: 'mode_own', value: 'construction_own', desc: '自营' }],
}

/**
 * Keyed by path without the '/service' prefix, which open cuts off.
 */
type Answers = Record<string, (request: SentRequest) => unknown>

async function open(answers: Answers = {}) {
  const sent = fakeServer((asked) => {
    const path = asked.path.slice('/service'.length)
    // A test's own answer wins, even over the enumerations; whatever nobody has prepared succeeds
    // without data.
    return answers[path]?.(asked) ?? (path === '/dict/enums' ? ok(enumerations) : ok())
  })
  const request = ref<FundRequest>(stored())
  // Setup runs synchronously within mount, so this is assigned before loadEnumerations is called.
  let facts!: ReturnType<typeof useReqfund>
  mount({
    setup() {
      facts = useReqfund(request, { isApproved: true })
      return () => null
    },
  })
  await facts.loadEnumerations()
  await flushPromises()
  return { facts, request, line: request.value.reqfundDetailList[0]!, sent }
}

// useReqfund takes the app store during setup, so a Pinia must be active before open; a new one
// keeps state from leaking between tests.
beforeEach(() => setActivePinia(createPinia()))

it.each([
  ['the accounts that the team knows', () => ok([{ userId: '8', userName: '李工', alipayNo: 'new' }]), 'new'],
  ['none for somebody outside the team', () => ok([]), ''],
  ['none while the team can’t be learnt', () => refused(), ''],
])('pays another person to %s, never to the former payee’s', async (_, team, alipayNo) => {
  const { facts, line } = await open({ '/projectMember/list': team })
  vi.mocked(pick).mockResolvedValue([{ id: '8', name: '李工', isPeople: true }] as never)
  // In the refused case the team is still unknown here, so choosePayee asks once more, fails again
  // and falls back on the picked person, who has no accounts.
  await facts.choosePayee(line)
  expect(line).toMatchObject({ userId: '8', userName: '李工', alipayNo, bankCardNumber: '', openingBank: '' })
})

it('keeps the tasks of a stored request until the user chooses other work', async () => {
  const { facts, line } = await open({ '/reqfund/workTask/options': () => refused() })
  expect(line.workTaskIds).toBe('3,4')
  line.workerType = 'mugong'
  // Setting the code alone changes neither names nor tasks; follow does that.
  facts.follow(line, 'workerType')
  expect(line).toMatchObject({ workerTypeName2: '木工', workerTypeName: '木工', workTaskIds: '' })
})

it('lets no task be paid for a second time', async () => {
  const task = (taskId: string, hasReqfund: boolean) => ({ taskId, taskName: taskId, hasReqfund })
  const { facts } = await open({ '/reqfund/workTask/options': () => ok([task('3', true), task('5', false)]) })
  expect(facts.tasks.map(({ disabled }) => disabled)).toEqual([true, false])
})

it('counts the answer to the latest question alone, and never the request itself among the earlier ones', async () => {
  const pending: (() => void)[] = []
  const { facts, line, sent } = await open({
    '/reqfund/reqfundCostInfo': async ({ data }) => {
      await new Promise<void>((answer) => pending.push(answer))
      return ok({ settleAmount: Number(data.currentReqAmount) })
    },
  })
  for (const amount of ['200', '300']) {
    line.requestMoney = amount
    facts.onReqfundAmountBlur()
    // Flushing within the loop makes each amount a question of its own instead of merging both
    // into one.
    await flushPromises()
  }
  // The answer for 300 arrives first and the older ones after it, so a late answer would overwrite
  // the total if it were let through.
  pending.reverse().forEach((answer) => answer())
  await flushPromises()
  expect(facts.costs.data).toEqual({ settleAmount: 300 })
  const questions = sent.filter(({ path }) => /CostInfo|worker.cost|options/.test(path))
  expect(new Set(questions.map(({ data }) => data.reqfundId))).toEqual(new Set(['9']))
})

it('keeps what is known of the costs while an amount is typed, and nothing of it under other work', async () => {
  let isSlow = false
  // A promise that never settles keeps the question open, so the expectations see what stands
  // between question and answer.
  const answer = (data: object) => (isSlow ? new Promise(() => {}) : ok(data))
  const { facts, line } = await open({
    '/reqfund/reqfundCostInfo': () => answer({ settleAmount: 900 }),
    '/reqfund/worker/cost': () => answer({ costMoney: 900, historyMoney: 5 }),
  })
  isSlow = true
  line.requestMoney = '200'
  facts.onReqfundAmountBlur()
  await flushPromises()
  // The amount is neither part of what the costs are about nor of the question for each line, so
  // both figures stay.
  expect([facts.costs.data, facts.hintOf(0)]).toEqual([{ settleAmount: 900 }, '泥瓦工成控值：900，历史请款：¥ 5'])

  line.workerType = 'mugong'
  facts.follow(line, 'workerType')
  await flushPromises()
  expect([facts.costs.data, facts.costOf(0), facts.hintOf(0)]).toEqual([undefined, undefined, '历史请款：¥ -'])
})

it('compares no work with what other work may cost', async () => {
  const { facts, line } = await open({
    '/reqfund/worker/cost': ({ data }) =>
      data.workType === 'niwa' ? ok({ costMoney: 900, historyMoney: 5 }) : refused(),
  })
  expect(facts.hintOf(0)).toBe('泥瓦工成控值：900，历史请款：¥ 5')
  line.workerType = 'mugong'
  await flushPromises()
  expect(facts.hintOf(0)).toBe('历史请款：¥ -')
  expect(facts.costOf(0)).toBeUndefined()
})

it('asks what wages may cost only once it is known for which work', async () => {
  const { facts, line, sent } = await open({ '/reqfund/worker/cost': () => ok({ historyMoney: 5 }) })
  const costs = () => sent.filter(({ path }) => path.endsWith('/worker/cost')).map(({ data }) => data.workType)
  line.workerType = ''
  await flushPromises()
  // A line without work gets an empty cost without any call, hence 0 and not the dash of an
  // unknown cost.
  expect([costs(), facts.hintOf(0)]).toEqual([['niwa'], '历史请款：¥ 0'])
  line.workerType = 'mugong'
  await flushPromises()
  expect([costs(), facts.hintOf(0)]).toEqual([['niwa', 'mugong'], '历史请款：¥ 5'])
})

it('compares wages with what their trade may cost also where the server lists no trades', async () => {
  const { sent } = await open({ '/dict/enums': () => ok({}) })
  // With no options to look the label up in, the name stored with the line has to serve.
  const asked = sent.filter(({ path }) => path.endsWith('/reqfundCostInfo')).map(({ data }) => data.workType)
  expect(asked).toEqual(['泥瓦工'])
})
