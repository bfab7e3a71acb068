/*
 * Mounts the plan's pages and its editor against a fake server and checks what a user may change.
 * open() mounts a component on a page entry of its own and returns that entry, a finder for
 * buttons and the requests sent. Timers are fake in these tests, so waiting has to be done by
 * advancing them. Navigation is real except for push, whose calls are counted.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h, type Component } from 'vue'
import { BUILDING, COMPLETED, STOPPED } from '@/api/project'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry, holdsBack, push } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, type SentRequest } from '@/test/fakeServer'
import PlanPage from './index.vue'
import EditedPlan from './parts/EditedPlan.vue'
import type { PlanChanges } from './parts/usePlanChanges'
import type { PlanDraft } from './parts/usePlanDraft'
import PersonalizedConstruction from './personalizedConstruction.vue'

// Only push is replaced: createEntry and holdsBack have to work as they do in the app.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
})
afterEach(() => vi.useRealTimers())

async function open(of: Component, query: string, answer: (request: SentRequest) => unknown) {
  const sent = fakeServer(answer)
  const page = createEntry(routeByName('project-plan'), query, 1)
  const wrapper = mount(of, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  // The whole text has to match, so '2' doesn't find a button that reads '12'. Without a match the
  // result is undefined.
  const find = (text: string) => wrapper.findAll('button').find((button) => button.text() === text)
  return { page, find, sent }
}

// The last column has three outcomes: true where the button leads on, undefined where there is no
// button, and false where the button is there but a tap opens nothing. The second row differs from
// the first only in myManage for myServe, the tableType in the query.
it.each([
  ['who may', BUILDING, ['/project/project/myServe/addTaskStage'], true],
  ['nobody without the right', BUILDING, ['/project/project/myManage/addTaskStage'], undefined],
  ['nobody once the site is completed', COMPLETED, ['/project/project/myServe/addTaskStage'], undefined],
  ['nobody while the works stand still', STOPPED, ['/project/project/myServe/addTaskStage'], false],
])('lets a plan be edited by %s', async (_, constructionStatus, rights, edits) => {
  // The mock is shared by the rows; calls left over from the first would make the last one pass as
  // true.
  vi.mocked(push).mockClear()
  useUserStore().permissionButton = rights
  const { find } = await open(PlanPage, 'id=7&tableType=myServe', ({ path }) =>
    ok(path.endsWith('/info') ? { id: '7', constructionStatus } : []),
  )
  const edit = find('编辑')
  await edit?.trigger('click')
  expect(edit && vi.mocked(push).mock.calls.length > 0).toBe(edits)
})

it('stores quantities once the user has agreed to a new plan, and holds on to what was not stored', async () => {
  const room = (qty: number) => ({ spaceName: '卧室', workList: [{ workName: '墙面找平', qty }] })
  const scheme = { id: 's', workList: [room(2), room(5)] }
  // One code for each save that is sent: the first fails, the second succeeds.
  const codes = ['500', '100000']
  const { page, find, sent } = await open(PersonalizedConstruction, 'customerId=c&projectPlanEnter=true', (request) =>
    request.path.endsWith('/saveSchemeWork') ? { ...ok(), code: codes.shift() } : ok(structuredClone(scheme)),
  )
  // By a colleague.
  scheme.workList[1] = room(6)
  const saved = () => sent.filter(({ path }) => path.endsWith('/saveSchemeWork')).length
  // The button shows the quantity, 2, and the prompt it opens is answered with 3.
  await find('2')!.trigger('click')
  feedback.modal!.close({ confirm: true, content: '3' })
  await flushPromises()
  async function save(confirm: boolean) {
    await find('保存')!.trigger('click')
    feedback.modal!.close({ confirm, content: '' })
    // What follows waits until the user has read how it went.
    await vi.advanceTimersByTimeAsync(3000)
    return [saved(), holdsBack(page)]
  }
  // Declined, so nothing is sent and the page still holds the user back.
  expect(await save(false)).toEqual([0, true])
  // The request went out but got code 500, so the change still counts as not stored.
  expect(await save(true)).toEqual([1, true])
  expect(await save(true)).toEqual([2, false])
  // The 3 is the user's. The 6 was put on the server after the page had first read 5, so the page
  // must have read the scheme again before sending.
  expect(sent.at(-1)!.data).toEqual({ schemeId: 's', spaceList: [room(3), room(6)] })
})

it('takes out and renames nothing that has begun', async () => {
  const nodes = [
    { id: '1', name: '水电', startDt: 1, childrenList: [{ id: '11', name: '开槽', startDt: 1 }] },
    { id: '2', name: '泥瓦' },
  ]
  // Only what the editor reads is given, hence the casts.
  const plan = { nodes, isStarted: true } as unknown as PlanDraft
  const wrapper = mount(() => h(EditedPlan, { plan, changes: {} as PlanChanges }))
  const names = wrapper.findAll('[aria-label]').map((button) => button.attributes('aria-label'))
  // The first node and its child both have a startDt and offer neither button; the second has none
  // and offers both.
  expect(names.filter((name) => /^(修改|删除)/.test(name!))).toEqual(['修改泥瓦', '删除泥瓦'])
})
