/*
 * Opens the material page against a fake server and taps its praise and favourite buttons. `open`
 * answers each request by how its path ends and hands back what was sent, so the tests can compare
 * the marks on the page with the requests behind them.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import MaterialDetail from './detail.vue'

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 'me' } as never
})

async function open(query: string, { refuses = false } = {}) {
  // The only praise on file is by 'somebody' and not by 'me', so the material must open unpraised;
  // it does open as a favourite.
  const answers: Partial<Record<string, unknown>> = {
    getDetailById: { id: '7', name: '仿古砖' },
    list: [{ businessId: '7', creatorId: 'somebody' }],
    isFavorites: true,
    'userFavorites/count': [{ count: 5 }],
    'behavior/count': 0,
  }
  const sent = fakeServer(({ path }) => {
    // Only writes are refused. Reads still answer, so the page opens with its usual marks and
    // counts.
    if (refuses && /(save|cancel|create)$/.test(path)) return refused()
    return ok(Object.entries(answers).find(([end]) => path.endsWith(end))?.[1])
  })
  const wrapper = mount(MaterialDetail, onPage('material-detail', query))
  await flushPromises()
  const button = (text: string) => wrapper.findAll('footer button').find((found) => found.text() === text)!
  return { sent, wrapper, button, pathsOf: () => sent.map(({ path }) => path.split('/').slice(-2).join('/')) }
}

it('is praised and kept by the user alone, once for two quick taps', async () => {
  const { wrapper, button, pathsOf } = await open('id=7')
  expect(wrapper.get('header').text()).toBe('仿古砖浏览 1收藏 5')
  expect(button('点赞').attributes('aria-pressed')).toBe('false')

  // The taps are not awaited: the second of each pair comes while the first request is under way,
  // and must send nothing.
  for (const name of ['收藏', '收藏', '点赞', '点赞']) void button(name).trigger('click')
  await flushPromises()
  expect(wrapper.get('header').text()).toContain('收藏 4')
  expect(button('收藏').attributes('aria-pressed')).toBe('false')
  expect(button('点赞').attributes('aria-pressed')).toBe('true')
  // The first save belongs to the visit, sent on opening; the other two requests come from the
  // four taps.
  expect(pathsOf().filter((path) => /cancel|create|save/.test(path))).toEqual([
    'behavior/save',
    'userFavorites/cancel',
    'behavior/save',
  ])
})

// Both marks and the count must stay as they were on opening.
it('shows no mark that the server has refused', async () => {
  const { wrapper, button } = await open('id=7', { refuses: true })
  for (const name of ['收藏', '点赞']) await button(name).trigger('click')
  await flushPromises()
  expect(wrapper.get('header').text()).toContain('收藏 5')
  expect(['收藏', '点赞'].map((name) => button(name).attributes('aria-pressed'))).toEqual(['true', 'false'])
})

it('counts no visit without a material', async () => {
  expect((await open('')).sent).toEqual([])
})
