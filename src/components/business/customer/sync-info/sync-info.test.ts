/*
 * Mounts SyncInfo on a made-up page, has it save and sync customer 7, and checks what is posted to
 * saveToKOVA and whether 'back' is emitted. The server is faked, calls to the phone are recorded,
 * and dialogs are answered through the shared feedback object. The timers are fake too, so an
 * effect shows only after settle has moved them on.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/composables/page/appEvents'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry, navigation, push, runHooks } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { phone } from '@/platform/shell'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import SyncInfo from './index.vue'

// Just push is replaced: createEntry, navigation and runHooks must stay real. No chooser page
// opens, so the test has to play its answer itself.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn(async () => {}) }))

const MALL = { orgId: 'm1', orgName: '滨江商场' }
const OTHER_MALL = { orgId: 'm2', orgName: '城西商场' }

const settle = () => vi.advanceTimersByTimeAsync(400)

/**
 * Answers are looked up by the last segment of the path, so a path ending in /info gets the answer
 * named info; one without an entry gets a bare ok().
 */
async function sync(answers: Record<string, unknown>) {
  const sent = fakeServer(({ path }: SentRequest) => answers[path.split('/').at(-1)!] ?? ok())
  const page = createEntry(routeByName('customer-info-add'), '', 0)
  page.scroller = document.body
  navigation.stack = [page]
  const wrapper = mount(SyncInfo, { global: { provide: { [pageKey as symbol]: page } } })
  // Not awaited, because the call may still be waiting for a dialog that the test answers later.
  void wrapper.vm.saveAndSync({ id: '7', salesmanId: 'g' })
  await settle()
  return {
    page,
    created: () => sent.filter(({ path }) => path.endsWith('/saveToKOVA')).map(({ data }) => data),
    leaves: () => !!wrapper.emitted('back'),
  }
}

async function answer(confirm: boolean) {
  // Throws if no dialog is open, so calling answer also checks that there was one.
  feedback.modal!.close({ confirm, content: '' })
  await settle()
}

// The feedback, the phone and the mocked push are shared by the tests in this file, so what one
// test left there would show up in the next.
beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(push).mockClear()
  phone.calls.length = 0
  phone.answers = { launchMiniProgram: true }
  Object.assign(feedback, { modal: null, toast: null })
})
afterEach(() => void vi.useRealTimers())

const guide = { info: ok({ phone: '139' }), page: ok({ records: [{ id: 'u1' }, { id: 'u2' }] }) }

it('creates the customer in the only mall under the guide with the same phone number', async () => {
  const { created, leaves } = await sync({ getCurrentUserVarnelOrg: ok([MALL]), ...guide })
  expect([created(), leaves()]).toEqual([[{ customerId: '7', salesmanId: 'u1' }], false])
  await answer(true)
  expect(phone.calls).toMatchObject([{ name: 'launchMiniProgram', args: [{ id: 'gh_3b0d7c2e9a64' }] }])
  expect(leaves()).toBe(true)
})

it.each([
  ['has no phone number', { ...guide, info: ok({}) }],
  ['is unknown to the mall', { ...guide, page: ok({ records: [] }) }],
])('asks for a guide in the chosen mall when the own one %s', async (_, known) => {
  const { page, created, leaves } = await sync({ getCurrentUserVarnelOrg: ok([MALL, OTHER_MALL]), ...known })
  // No wrapper is unmounted in this file, so buttons of an earlier case might still be in the
  // document; the last match is the newest.
  const entry = [...document.querySelectorAll('button')].findLast(({ textContent }) => textContent === '城西商场')
  entry!.click()
  await settle()
  expect(push).toHaveBeenCalledWith('chooseMember', { orgId: 'm2' })
  // Plays the return from the chooser: first the event with the picked guide, then the page's show
  // hook.
  emitAppEvent('refresh_select_guide', [{ id: 'picked', name: '林晓彤' }])
  runHooks(page, 'show')
  await settle()
  expect(created()).toEqual([{ customerId: '7', salesmanId: 'picked' }])
  await answer(false)
  expect(leaves()).toBe(true)
})

it('stays after a refusal, and leaves where no mall is linked', async () => {
  const refusal = await sync({ getCurrentUserVarnelOrg: ok([MALL]), ...guide, saveToKOVA: refused('已同步') })
  expect([feedback.toast?.text, refusal.leaves()]).toEqual(['已同步', false])
  const unlinked = await sync({ getCurrentUserVarnelOrg: ok([]) })
  await answer(false)
  expect([unlinked.created(), unlinked.leaves()]).toEqual([[], true])
})
