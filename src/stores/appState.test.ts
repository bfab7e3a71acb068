/*
 * Checks the app store's caches and page parameters against a fake server. Every test begins with
 * empty storage and a new Pinia, and those that fetch install their own answers. The list that
 * `fakeServer` returns shows which calls reached the server and which were met from a cache. Some
 * tests swap the server halfway, so that a later call has to live with a refusal or do without a
 * request.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it } from 'vitest'
import { useDictionaries } from '@/composables/forms/useDictionaries'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { CUSTOMER_BRAND, CUSTOMER_SOURCE, useAppStore } from './appState'

const trees: Record<string, object[]> = {
  [CUSTOMER_SOURCE]: [{ label: '网络', value: '103', children: [{ label: '短视频', value: '103001' }] }],
  [CUSTOMER_BRAND]: [{ label: '栖筑', value: 'Q', children: [{ label: '全屋', value: 'A' }] }],
}
/**
 * Leaves out types that have no tree, such as 'unknown', so the store has to fill the gap itself.
 */
const answerTrees = ({ data }: SentRequest) =>
  ok((data.typeList as string[]).filter((type) => trees[type]).map((code) => ({ code, children: trees[code] })))

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
})

it('hands a value from page to page once, as a copy', () => {
  const store = useAppStore()
  const list = [{ name: '漏水' }]
  store.setPageParams('items', list)
  const taken = store.getPageParams<typeof list>('items')!
  taken[0]!.name = '渗水'
  expect(list[0]!.name).toBe('漏水')
  expect(store.getPageParams('items')).toBeUndefined()
})

describe('dictionary trees', () => {
  it('are fetched once, also those that the server does not know', async () => {
    const store = useAppStore()
    const sent = fakeServer(answerTrees)
    await store.getDecorDictMap([CUSTOMER_SOURCE, 'unknown'])
    // The first reply lacked this type and it was cached as an empty list, which counts as known:
    // no second request goes out.
    expect(await store.getDecorDictMap(['unknown'])).toEqual({ unknown: [] })
    expect(sent).toHaveLength(1)
    const ask = () => store.getDecorDictMap(['unknown'], true)
    // Two forced calls for the same types at the same time share one request; once it has ended,
    // the next forced call sends its own.
    await Promise.all([ask(), ask()])
    expect(sent).toHaveLength(2)
    await ask()
    expect(sent).toHaveLength(3)
  })

  it('do not get lost when two pages ask at the same time, or when the server refuses', async () => {
    const store = useAppStore()
    fakeServer(answerTrees)
    // Each reply must be merged into the map as it stands on arrival. Merging into the map read
    // before the request would drop the other type.
    await Promise.all([store.getDecorDictMap([CUSTOMER_SOURCE]), store.getDecorDictMap([CUSTOMER_BRAND])])
    fakeServer(() => refused())
    expect(await store.getDecorDictMap(['other'])).toBeNull()
    expect(Object.keys(store.decorDictMap!)).toEqual([CUSTOMER_SOURCE, CUSTOMER_BRAND])
  })

  it('name the codes that records hold', async () => {
    const store = useAppStore()
    store.setDecorDictMap(null)
    expect(store.getDictItemName(CUSTOMER_SOURCE, '103')).toBe('')
    fakeServer(answerTrees)
    await store.getDecorDictMap([CUSTOMER_SOURCE, CUSTOMER_BRAND])
    expect(store.getDictItemName(CUSTOMER_SOURCE, '103')).toBe('网络')
    expect(store.getDictItemName(CUSTOMER_SOURCE, '103001')).toBe('网络-短视频')
    expect(store.getDictItemName(CUSTOMER_BRAND, 'Q-A')).toBe('栖筑全屋')
    expect(store.getDictItemName(CUSTOMER_BRAND, 'Q')).toBe('栖筑')
    expect(await store.getDictItemByCode(CUSTOMER_SOURCE, '103')).toMatchObject({ label: '网络' })
  })
})

it('asks only for the flat dictionaries that the phone lacks, when told to reuse them', async () => {
  const sent = fakeServer(({ data }) =>
    ok(Object.fromEntries((data.dictTypeList as string[]).map((type) => [type, [{ label: type, value: '1' }]]))),
  )
  await useAppStore().selectDictMapByCon({ dictTypeList: 'a' })
  // The new store has nothing in memory, so 'a' can come only from the storage that the first call
  // wrote.
  setActivePinia(createPinia())
  const store = useAppStore()
  const map = await store.selectDictMapByCon({ dictTypeList: ['a', 'b'], restart: false, anonymous: true })
  expect(map).toMatchObject({ a: [{ label: 'a' }], b: [{ label: 'b' }] })
  expect(sent[1]).toMatchObject({ path: expect.stringContaining('/anonymous/'), data: { dictTypeList: ['b'] } })
  fakeServer(() => new Error('offline'))
  // Without `restart: false` the type is fetched again, so the failure gives null although 'a' is
  // stored.
  expect(await store.selectDictMapByCon({ dictTypeList: 'a' })).toBeNull()
  expect(await store.selectDictMapByCon({ dictTypeList: 'a', restart: false })).toMatchObject({ a: [{ label: 'a' }] })
})

it('takes an enumeration that the server does not list for an empty one, but no refusal', async () => {
  const store = useAppStore()
  const { load, dictionary } = useDictionaries(['KnownEnum', 'OtherEnum'])
  fakeServer(() => refused())
  expect(await load()).toBe(false)
  fakeServer(() => ok({ KnownEnum: [{ name: 'A', desc: '甲' }] }))
  expect(await load()).toBe(true)
  expect(dictionary('KnownEnum')).toMatchObject([{ value: 'A', label: '甲' }])
  fakeServer(() => refused())
  // The earlier reply did not list this name, so it is asked for again and the refusal comes
  // through.
  await expect(store.getDictEnums('OtherEnum')).rejects.toThrow()
  expect(await store.getDictEnums('KnownEnum')).toHaveLength(1)
})
