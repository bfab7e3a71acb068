/*
 * Checks a whole list page: how tabs, presets, stores, search and filters end up in the requests,
 * and when the list asks again. `open` mounts a component that calls the composable with a page
 * entry provided, runs the entry's show hooks and waits for the first answer. The fetch functions
 * log their requests in the shared array `asked`, which the tests read by position or from its
 * end, so it has to be emptied before each test.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { wait } from '@/core/clock'
import { createEntry, runHooks } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { emitAppEvent } from '../page/appEvents'
import { pageKey } from '../page/usePage'
import { useListPage } from './useListPage'

const TOTAL = 35
const asked: Record<string, unknown>[] = []

/**
 * `scopes` puts the `tableType` strip in front of the two declared here, so that is the one whose
 * change starts over. `words` is left out of `startsOver` and therefore outlives it.
 */
const list = () =>
  useListPage<{ id: number }, Record<string, unknown>>({
    async fetch(request) {
      asked.push(request)
      const rows = Array.from({ length: TOTAL }, (_, id) => ({ id }))
      // Cuts by the size asked for, so a renewal with page 1 and size 20 gets rows 0 to 19 in one
      // answer.
      const records = rows.slice((request.pageNo - 1) * request.pageSize, request.pageNo * request.pageSize)
      return { status: true, code: '200', message: '', data: { records, total: TOTAL } }
    },
    scopes: 'project',
    strips: [
      { field: 'state', tabs: () => [], initial: 0 },
      { field: 'delay', tabs: () => [], visibleWhen: ({ state }) => state === 0 },
    ],
    startsOver: ['strips', 'filters'],
    search: { field: 'words' },
    stores: { field: 'stores', visibleWhen: ({ tableType }) => tableType === 'myManage' },
    filters: [
      { key: 'isPaid', label: '', source: { fixed: [] } },
      { key: 'time', label: '', source: { days: ['from', 'to'] } },
    ],
    refreshOn: ['refresh_list'],
  })

/** The list on a page that was opened with that address. */
async function open(address = '', use = list) {
  // Filled by `setup`, which `mount` runs before it returns.
  let page!: ReturnType<typeof list>
  const setup = () => ((page = use()), () => null)
  const entry = createEntry(routeByName('project'), address, 1)
  mount(defineComponent({ setup }), { global: { provide: { [pageKey as symbol]: entry } } })
  runHooks(entry, 'show')
  await flushPromises()
  // The hooks run as soon as `comeBack` is called, and just the waiting is left to the promise. A
  // test can thus look at the list while it is being renewed.
  return Object.assign(page, { comeBack: () => (runHooks(entry, 'show'), wait(0)) })
}

enableAutoUnmount(afterEach)
beforeEach(() => {
  setActivePinia(createPinia())
  // The opening scope is worked out when the composable is called, so the permissions must be
  // there before `open`.
  useUserStore().permissionButton = ['/project/project/myServe', '/project/project/myManage']
  asked.length = 0
})

it('narrows by tabs, of which the first ones start over', async () => {
  const page = await open()
  expect(asked).toEqual([expect.objectContaining({ tableType: 'myServe', state: 0, delay: '', isPaid: null })])
  await page.choose('delay', 2)
  // `delay` is visible only while `state` is 0, so going to 5 clears the 2 chosen before.
  await page.choose('state', 5)
  expect(asked.at(-1)).toMatchObject({ state: 5, delay: '' })
  page.search('万科')
  // Confirming sends no request by itself; the change of tab below does, after it has reset the
  // filters. `state` is then cleared to the empty name, not to its initial 0.
  page.filters.confirm([{ key: 'isPaid', label: '', value: 'true' }])
  await page.choose('tableType', 'myManage')
  expect(asked.at(-1)).toMatchObject({ tableType: 'myManage', state: '', words: '万科', isPaid: null })
})

it('takes over a preset that names this list, and no other', async () => {
  const own = await open('queryForm=1&currentTab=worksite&tableType=myManage&isPaid=false')
  expect(asked[0]).toMatchObject({ tableType: 'myManage', isPaid: false })
  // `currentTab` names another list here, so the whole address is ignored, its scope as well as
  // its filter.
  const foreign = await open('queryForm=1&currentTab=service&tableType=myManage&isPaid=false')
  expect(asked[1]).toMatchObject({ tableType: 'myServe', isPaid: null })
  expect([own, foreign].map(({ filters }) => filters.isActive())).toEqual([true, false])
})

it('is not narrowed by stores whose choice is out of sight', async () => {
  const page = await open('currentTab=worksite&tableType=myManage')
  page.narrowTo([{ id: 's1', name: '滨江旗舰店' }])
  // The request is logged before `narrowTo` returns, so there is nothing to wait for. After the
  // change of tab the store is still chosen, but an empty array is sent for it.
  expect(asked.at(-1)).toMatchObject({ stores: ['s1'] })
  await page.choose('tableType', 'myServe')
  expect(asked.at(-1)).toMatchObject({ stores: [] })
})

it('asks anew when the user comes back or records have changed, keeps the rows in sight and goes on after them', async () => {
  const page = await open()
  expect(asked).toHaveLength(1)
  await page.list.more()
  const shown = page.comeBack()
  expect([page.list.rows.length, page.list.state]).toEqual([20, 'loadmore'])
  await shown
  // Two pages were loaded, so one request for 2 × 10 rows replaces them. The answer sets the page
  // number back to 2, and the last `more` goes on with page 3, ids 20 to 29.
  expect(asked.at(-1)).toMatchObject({ pageNo: 1, pageSize: 20 })
  emitAppEvent('refresh_list')
  await page.comeBack()
  // One for opening, one for the second page, one for the first return, and one for the event and
  // the second return together.
  expect(asked).toHaveLength(4)
  await page.list.more()
  expect(page.list.rows.map(({ id }) => id)).toEqual(Array.from({ length: 30 }, (_, id) => id))
})

it('leads on from a tab that opens empty, also after a retry, but never from one that the user knows', async () => {
  let isDown = true
  let records: { id: number }[] = []
  const openTabs = () =>
    open('', () =>
      useListPage({
        // Reads `isDown` and `records` at the time of the request, so the test can change the
        // server's mind between two of them.
        async fetch(request) {
          asked.push({ ...request })
          return { status: !isDown, code: '', message: '', data: { records, total: records.length } }
        },
        strips: [{ field: 'state', tabs: () => [], initial: 'open', whenEmpty: { open: 'refused' } }],
        search: { field: 'words' },
      }),
    )
  // A failed answer leaves the total unknown, so the watcher that leads on hasn't been used up.
  // The retry brings a total of 0, and it fires then.
  const empty = await openTabs()
  expect(empty.chosen.state).toBe('open')
  isDown = false
  await empty.list.retry()
  await flushPromises()
  expect(asked.at(-1)).toMatchObject({ state: 'refused' })
  await empty.choose('state', 'open')
  await flushPromises()
  expect(asked.at(-1)).toMatchObject({ state: 'open' })

  // With one row at first, the watcher fires without leading anywhere and is spent. The list that
  // is empty later stays on its tab.
  records = [{ id: 1 }]
  const emptied = await openTabs()
  records = []
  await emptied.comeBack()
  await flushPromises()
  expect([emptied.list.isEmpty, emptied.chosen.state]).toEqual([true, 'open'])
})
