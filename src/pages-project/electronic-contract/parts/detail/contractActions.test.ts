/*
 * Runs the actions of the contract page against a fake server and checks which are offered, what
 * they send and what becomes of the page. Apart from the check of labels, the tests go through
 * `run`, which finds an action by its label, confirms its question and hands back the page's
 * spies, the requests and the arguments given to the phone. Toast and phone log are shared state,
 * so the one is emptied before each test and the other before each run.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { CustomerContract } from '@/api/contract'
import { onAppEvent } from '@/composables/page/appEvents'
import { feedback } from '@/core/feedback'
import { push } from '@/core/navigation'
import { restClient } from '@/core/rest'
import { phone } from '@/platform/shell'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { actionsOf } from './contractActions'

// Only `push` is replaced, so that the route handed to it can be checked without going there.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

beforeEach(() => {
  setActivePinia(createPinia())
  // Two neighbouring cases below wait for the same '暂无文件'; a toast left over from the first would
  // satisfy the second at once.
  feedback.toast = null
})

const contractWith = (fields: Partial<CustomerContract>): CustomerContract => ({
  ...{ id: '7', contractAmount: 1, electronicContract: 1, contractNo: 'HT7' },
  ...fields,
})

/** Taps the action, says yes to its question and answers what has become of the page. */
async function run(label: string, contract: CustomerContract, answer: (request: SentRequest) => unknown = () => ok()) {
  const sent = fakeServer(answer)
  const page = { contract, reload: vi.fn(), leave: vi.fn(), share: vi.fn(), supplement: vi.fn() }
  const changed = vi.fn()
  const release = onAppEvent('updateContractQuotation', changed)
  phone.answers.openOutside = undefined
  // Emptied in place, as the log belongs to the shared phone and would otherwise still hold the
  // addresses of earlier runs.
  phone.calls.length = 0
  // Not awaited yet: an action that asks something settles only after its question has been
  // answered below.
  const running = actionsOf(contract)
    .find((action) => action.label === label)!
    .run(page)
  // Actions such as '编辑' ask nothing and open no modal, hence the `?.`.
  feedback.modal?.close({ confirm: true, content: '' })
  await running
  // Without this the spy of one run would also count the events of the next one in the same test.
  release()
  return { ...page, changed, sent, opened: phone.calls.map(({ args }) => args[0]) }
}

it.each<[string, Partial<CustomerContract>, string[]]>([
  ['a draft', { draft: 1 }, ['编辑', '取消合同']],
  ['one that has just been submitted', { draft: 0 }, ['取消合同']],
  ['one that waits for the customer', { signStatus: 'wait_customer' }, ['取消合同']],
  ['a signed main contract', { signStatus: 'signed', docType: 'main' }, ['作废', '补充协议']],
  ['a signed supplement', { signStatus: 'signed' }, ['作废']],
  ['a void one', { signStatus: 'invalid', draft: 1 }, []],
])('offers for %s what fits its state', (_, fields, offered) => {
  // The first two, for viewing and downloading, have no condition and are left out of the
  // comparison.
  const [, , ...labels] = actionsOf(contractWith(fields)).map(({ label }) => label)
  expect(labels).toEqual([...offered, '转发分享'])
})

it.each([
  ['the address that the contract was made with', { projectAddress: '江南大道1号2幢', address: '江南大道1号' }],
  ['the address of the customer with the number of the house', { address: '江南大道1号' }],
])('goes on with a draft at %s', async (_, place) => {
  // The second place has no projectAddress, so the expected address must come from '江南大道1号' and
  // the house number '2幢'; '云栖里' must not get into it.
  await run('编辑', contractWith({ draft: 1, houseProjectName: '云栖里', houseNum: '2幢', ...place }))
  expect(push).toHaveBeenLastCalledWith(
    'electronic-contract',
    expect.objectContaining({ contractId: '7', projectAddress: '江南大道1号2幢' }),
  )
})

it('deletes drafts, cancels what the customer has seen, and stays after a refusal', async () => {
  const draft = await run('取消合同', contractWith({ draft: 1 }))
  expect(draft.sent.map(({ path }) => path)).toEqual(['/service/customer/contract/delete'])
  expect(draft.changed).toHaveBeenCalledOnce()
  expect(draft.leave).toHaveBeenCalledWith('已删除', 800)

  const waiting = contractWith({ signStatus: 'wait_customer' })
  const { sent, leave } = await run('取消合同', waiting)
  expect(sent.map(({ path }) => path)).toEqual(['/service/customer/contract/cancelEsign'])
  expect(leave).toHaveBeenCalledWith('已取消', 800)

  // A refusal must leave everything as it was: the page stays open and no other page is told of a
  // change.
  const failed = await run('取消合同', waiting, () => refused('合同已签署'))
  expect(failed.leave).not.toHaveBeenCalled()
  expect(failed.changed).not.toHaveBeenCalled()
})

it.each<[string, unknown, string[]]>([
  ['nothing', null, []],
  ['the id of the record', '100120043', []],
  ['an address that is none of the web', 'javascript:alert(1)', []],
  ['the page where both sign that it ends', ' https://sign.example/1 ', ['https://sign.example/1']],
  ['that page in a record', { url: '', signUrl: 'https://sign.example/2' }, ['https://sign.example/2']],
])('voids a signed contract when the service answers %s', async (_, data, opened) => {
  const outcome = await run('作废', contractWith({ signStatus: 'signed' }), () => ok(data))
  expect(outcome.opened).toEqual(opened)
  expect(outcome.changed).toHaveBeenCalledOnce()
  // Opening the signing page takes the place of the reload, so just one of the two happens.
  expect(outcome.reload).toHaveBeenCalledTimes(opened.length ? 0 : 1)
})

it.each<[string, string | undefined, unknown, string]>([
  ['there is none', undefined, ok(), '暂无文件'],
  ['the signing service has none', 'EC7', ok({}), '暂无文件'],
  ['the signing service refuses', 'EC7', refused(), '打开失败'],
  ['nobody can be reached', 'EC7', new Error('offline'), '打开失败'],
])('tells why the file is not shown when %s', async (_, econtractId, answer, told) => {
  restClient.connect({ sessionToken: () => 'session', endSession: () => {}, logError: () => {} })
  // The token is granted in every case, so that what the toast says depends on the signing service
  // alone.
  await run('查看文件', contractWith({ econtractId }), ({ path }) =>
    path.endsWith('/unifiedToken') ? ok({ token: 'token' }) : answer,
  )
  await vi.waitFor(() => expect(feedback.toast?.text).toBe(told))
})
