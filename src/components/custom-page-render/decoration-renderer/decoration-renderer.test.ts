/*
 * Renders single blocks and checks which are left out, where their jumps lead, how a picture fits
 * a cube and when the live badge shows. Blocks need a page around them, so each is given the same
 * home entry, whose show hooks a test can run as if the page came into view again.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { DecorationItem, DecorationJump } from '@/api/decoration'
import { liveSource } from '@/composables/content/factoryChannels'
import { pageKey } from '@/composables/page/usePage'
import { createEntry, currentPage, replaceAll, runHooks, startNavigation } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import DecorationRenderer from './index.vue'

const page = createEntry(routeByName('home'), '', 0)
const render = (item: DecorationItem, props = {}) =>
  mount(DecorationRenderer, { props: { item, ...props }, global: { provide: { [pageKey as symbol]: page } } })

/**
 * The mode that the blocks look for; without it in its list a block or tile is not shown.
 */
const here = { clientMode: ['B'] }
const image = [{ ossKey: 'a/1.png' }]

beforeEach(() => setActivePinia(createPinia()))

// Most cases fail on one condition alone. The last uses a name that every plain object inherits,
// so looking it up carelessly would find something that is no block.
it.each<[string, DecorationItem]>([
  ['is for customers only', { component: 'DecorationSearch', setting: { clientMode: ['C'] } }],
  ['is for nobody', { component: 'DecorationImg', image: { value: image } }],
  ['has no tile for the staff', { component: 'DecorationImgList', dataList: [{ image, clientMode: ['C'] }] }],
  ['has no picture', { component: 'DecorationImg', ...here, image: { value: [] } }],
  ['has nobody to introduce', { component: 'DecorationCallingCard', setting: here }],
  ['is not known', { component: 'constructor' }],
])('leaves out a block that %s', (_, item) => {
  expect(render(item).find('*').exists()).toBe(false)
})

// The first two paths lead somewhere, with or without a leading slash. A web address or a script
// must leave the user at home, and so must "constructor", which is no step of its own although
// objects inherit that name.
it.each<[string, string, string]>([
  ['push', 'pages-material/brand-strength/index?activeTab=OwnerPraise', 'brand-strength'],
  ['replaceAll', '/pages-mine/login/AboutUs', 'about-us'],
  ['push', 'https://example.com/', 'home'],
  ['push', 'javascript:alert(1)', 'home'],
  ['constructor', 'pages-material/brand-strength/index', 'home'],
])('follows a jump only to a page of the app: %s %s', async (navigateType, path, expected) => {
  await startNavigation({ before: () => null, after: () => {} })
  // Each case has to begin at home, since the page reached by the case before would otherwise
  // still be current.
  await replaceAll('home')
  // Only the entry under the app's own code counts; the "back" beside it must be ignored.
  const jump: DecorationJump = { router: { VELK: { navigateType, path }, other: { navigateType: 'back' } } }
  const tiles = render({ component: 'DecorationImgList', dataList: [{ ...here, image, jump }] })
  await tiles.get('button').trigger('click')
  await flushPromises()
  expect(currentPage()!.route.name).toBe(expected)
})

it('fits a picture with its title into the cell of a cube', () => {
  const picture = {
    component: 'DecorationImg',
    ...here,
    image: { value: image },
    title: { value: '新家', model: 'style1' },
  }
  const cube = render({
    component: 'DecorationLayout2',
    cube: { row: 6, list: [{ left: 3, width: 3, height: 3 }] },
    children: [{ children: [picture] }],
  })
  // The height comes from the cell and leaves room for the title, which has to show as well.
  expect(cube.get('.tz-image').attributes('style')).toContain('calc(273 * var(--rpx))')
  expect(cube.text()).toBe('新家')
})

it('says on a picture that a factory is live, and asks once a minute, however often the page is shown', async () => {
  vi.useFakeTimers()
  // Kept before the spy takes its place: the mock calls it for the other fields, and through
  // liveSource.read it would call itself.
  const offline = liveSource.read
  let live = ''
  const read = vi
    .spyOn(liveSource, 'read')
    .mockImplementation(async (id) => ({ ...(await offline(id)), isLiving: id === live }))
  const badge = { value: true, type: 'text', text: '工厂直播中' }
  const picture = render({ component: 'DecorationImg', ...here, image: { value: image }, badge })
  // Runs the show hooks, waits for the answers and only then reads the text.
  const seen = async () => (runHooks(page, 'show'), await flushPromises(), picture.text())

  expect(await seen()).toBe('')
  live = 'factory-3'
  // The factory is live by now, but the minute is not over, so the earlier answer still holds.
  expect(await seen()).toBe('')
  const asked = read.mock.calls.length
  vi.advanceTimersByTime(60_000)
  expect(await seen()).toBe('工厂直播中')
  // One round before the minute was up and one after. Had the second showing asked too, there
  // would be three rounds, not twice the number noted.
  expect(read).toHaveBeenCalledTimes(2 * asked)
  vi.useRealTimers()
})
