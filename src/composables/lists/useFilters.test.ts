/*
 * Checks how groups of filters become marks in a drawer and fields of a list's query, with a fake
 * server handing out the dictionaries and the enumeration. The tests share one schema and the ref
 * `isOwn`, which puts the `range` group in or out of sight; the ref, the Pinia and the server are
 * set anew before each test. Filters change by confirming, by a preset or by a reset, and the
 * query is read back after that.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { useFilters, type FilterGroup } from './useFilters'

const isOwn = ref(true)
const schema: FilterGroup[] = [
  { key: 'states', label: '客户状态', multiple: true, source: { dict: 'state' }, onlyOptional: true },
  { key: 'isPaid', label: '收款结清状态', source: { dict: 'paid' } },
  { key: 'star', label: '星标', source: { fixed: [{ label: '是', value: '1' }] }, widens: true },
  {
    key: 'range',
    label: '范围',
    source: { enum: 'Range' },
    initial: 'OWN',
    visibleWhen: () => isOwn.value,
    fleeting: true,
  },
]
const dictionaries = [
  {
    code: 'state',
    children: [
      { label: '跟进中', value: 'follow', isOptional: true },
      { label: '无效', value: 'invalid', isOptional: false },
    ],
  },
  { code: 'paid', children: ['true', 'false'].map((value) => ({ label: value, value, isOptional: true })) },
]

const answer = () =>
  fakeServer(({ path }) =>
    path.endsWith('/enums') ? ok({ Range: ['OWN', 'ALL'].map((name) => ({ name, desc: name })) }) : ok(dictionaries),
  )

beforeEach(() => {
  setActivePinia(createPinia())
  isOwn.value = true
  answer()
})

/**
 * All choices are put in place by one assignment once the last source has settled, so those of one
 * group tell that the others are there too. `states` comes to one because `onlyOptional` drops
 * `invalid` and keeps `follow`.
 */
const opened = async () => {
  const filters = useFilters(schema)
  await vi.waitFor(() => expect(filters.groups[0]!.options).toHaveLength(1))
  return filters
}
const valueOf = (filters: ReturnType<typeof useFilters>, key: string) =>
  filters.groups.find((group) => group.key === key)?.value

it('asks the list for what was confirmed, not for what is only marked', async () => {
  const filters = await opened()
  expect(filters.toQuery()).toEqual({ states: [], isPaid: null, star: null, range: 'OWN' })
  filters.show(true)
  // This marks the drawer's copy, not what was chosen. The next `show(true)` raises the count of
  // openings, so the copy is made again and the mark is gone.
  filters.groups[1]!.value = 'false'
  expect(filters.toQuery().isPaid).toBe(null)
  filters.show(false)
  filters.show(true)
  expect(valueOf(filters, 'isPaid')).toBe(null)
  filters.confirm([{ ...filters.groups[1]!, value: 'false' }])
  expect(filters.toQuery().isPaid).toBe(false)
})

it('counts a chosen "no" as a filter, and groups that let more in as none', async () => {
  const filters = await opened()
  // Has to come first: in sight, `range` would count as a filter through its initial `OWN`.
  // Hidden, it is sent as an empty text and not counted.
  isOwn.value = false
  filters.applyPreset({ star: '1' })
  expect([filters.isActive(), filters.toQuery()]).toEqual([false, expect.objectContaining({ star: '1', range: '' })])
  filters.applyPreset({ isPaid: 'false' })
  expect(filters.isActive()).toBe(true)
  filters.reset()
  expect(filters.isActive()).toBe(false)
})

it('marks a preset in the drawer among the choices that are offered', async () => {
  const filters = await opened()
  filters.applyPreset({ states: 'follow,invalid', isPaid: 'false', other: 'x' })
  // A preset isn't checked against the choices: `invalid` is sent although it isn't offered.
  // `other` matches no group and is passed over.
  expect(filters.toQuery()).toMatchObject({ states: ['follow', 'invalid'], isPaid: false })
  expect([valueOf(filters, 'isPaid'), filters.groups[3]!.options![0]!.value]).toEqual(['false', 'ALL'])
  filters.confirm([{ ...filters.groups[3]!, value: 'ALL' }])
  isOwn.value = false
  // The watcher that resets fleeting groups needs this tick. If `isOwn` went back at once, it
  // would find the group in sight again and `ALL` would stay.
  await nextTick()
  expect(valueOf(filters, 'range')).toBe(undefined)
  isOwn.value = true
  expect(valueOf(filters, 'range')).toBe('OWN')
})

it('asks for people by their names where the server knows them so, and for one scope in any case', async () => {
  const filters = useFilters([
    { key: 'principal', label: '小区长', source: { pick: 'people', by: 'name' } },
    { key: 'scope', label: '分类', source: { fixed: [] }, fallback: 'managed' },
  ])
  // With nobody picked the group adds no field at all, while a `fallback` is sent but doesn't
  // count as a filter.
  expect([filters.toQuery(), filters.isActive()]).toEqual([{ scope: 'managed' }, false])
  filters.confirm([{ key: 'principal', label: '', value: [{ id: '7', name: '高海峰' }] }])
  expect(filters.toQuery()).toEqual({ principal: '高海峰', scope: 'managed' })
})

it('filters on while its choices can not be had, and asks for them again', async () => {
  fakeServer(() => refused())
  const filters = useFilters(schema)
  // Fixed choices need no server, yet appear together with the gaps of the others. Once they are
  // here the failed round is over, and `complete` has a reason to ask again.
  await vi.waitFor(() => expect(filters.groups[2]!.options).toHaveLength(1))
  const counts = () => filters.groups.map(({ options }) => options?.length)
  // That there are none can't be said of what wasn't read.
  expect(counts()).toEqual([undefined, undefined, 1, undefined])
  answer()
  filters.complete()
  await vi.waitFor(() => expect(counts()).toEqual([1, 2, 1, 2]))
})
