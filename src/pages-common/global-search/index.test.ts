/*
 * Mounts the whole search page against a fake server and drives it through its input and form. The
 * open helper returns the sent requests and the actions, and each action waits for pending
 * promises so that the checks see the settled page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { CATALOGS } from '@/api/catalogs'
import { pageKey } from '@/composables/page/usePage'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import GlobalSearch from './index.vue'

beforeEach(() => {
  // A fresh store for each test, with a user id, because searches are not saved without one.
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: '7' } as never
})

/**
 * The list may be one id or an array; flattened and joined, it matches only when it holds a single
 * id of the catalog.
 */
const inCatalog = (catalog: keyof typeof CATALOGS, { data }: SentRequest) =>
  Object.values(CATALOGS[catalog]).includes([data.catalogIdList].flat().join())

async function open(answer: (request: SentRequest) => unknown) {
  const sent = fakeServer(answer)
  const global = { provide: { [pageKey as symbol]: { query: {}, hooks: { show: new Set() } } } }
  const page = mount(GlobalSearch, { global, attachTo: document.body })
  await flushPromises()
  const type = async (text: string) => {
    await page.find('input').setValue(text)
    await flushPromises()
  }
  const search = async () => {
    await page.find('form').trigger('submit')
    await flushPromises()
  }
  return { sent, page, type, search }
}

it('shows what each place has found, also when one of them fails', async () => {
  const { page, type, search } = await open((request) => {
    // Anything but an article search gets an empty page, which includes the stored history.
    if (!request.path.endsWith('selectArticlePage')) return ok({ records: [] })
    if (inCatalog('inspiration', request)) return ok({ records: [], total: 0 })
    if (inCatalog('localCase', request)) return refused()
    // The path list marks the encyclopaedia, which reports 3; the remaining catalog reports 1000
    // and so shows 999+.
    return ok({ records: [{ id: '1', title: '桂花城' }], total: request.data.catalogIdPathList ? 3 : 1000 })
  })
  await type('桂花')
  await search()
  // A place that found nothing has no tab, while the one that failed keeps its tab without a
  // number.
  expect(page.findAll('[role=tab]').map((tab) => tab.text())).toEqual(['同城案例', '装修实拍(999+)', '装修百科(3)'])
})

it('keeps each keyword once, and shows the latest twenty until asked for more', async () => {
  // These are 21 different words, and the reply repeats the first.
  const keywords = Array.from({ length: 21 }, (_, index) => ({ keyword: `词${index}` }))
  const { sent, page, type, search } = await open(({ path }) =>
    ok({ records: path.endsWith('record/page') ? [...keywords, keywords[0]] : [] }),
  )
  // One element besides the words matches too: 20 + 1 now, 21 + 1 once unfolded.
  expect(page.findAll('.keyword')).toHaveLength(21)
  await page.find('[aria-label=展开]').trigger('click')
  expect(page.findAll('.keyword')).toHaveLength(22)

  const saved = () => sent.filter(({ path }) => path.endsWith('record/save')).map(({ data }) => data.keyword)
  // The first is already in the history, the second has to be trimmed, and the empty one must not
  // be saved.
  for (const text of ['词3', ' 阳台 ', '']) {
    await type(text)
    await search()
  }
  expect(saved()).toEqual(['阳台'])
})
