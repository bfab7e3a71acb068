/*
 * Runs the region picker against a small made-up tree of regions instead of the server. Both
 * requests are answered from the same list, so a stored region and the levels leading to it fit
 * together. The tests cover opening, undoing and confirming, and answers that come late, in the
 * wrong order or not at all.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { Region } from '@/api/tenant'
import { useRegions } from './regions'

/**
 * Calls of vi.mock are moved above the imports, so the functions that its factory hands out have
 * to be created by vi.hoisted.
 */
const api = vi.hoisted(() => ({
  apiRegionSelectRegionById: vi.fn(),
  apiRegionSelectRegionListByParentId: vi.fn(),
}))
vi.mock('@/api/tenant', () => api)

/**
 * Derives a whole region from its two paths: "1,33" with "中国.浙江省" gives id and code "33", the name
 * "浙江省" and level 1.
 */
const region = (path: string, names: string): Region => ({
  id: path.split(',').at(-1)!,
  code: path.split(',').at(-1)!,
  name: names.split('.').at(-1)!,
  parentIds: path,
  parentIdsName: names,
  level: path.split(',').length - 1,
})
const china = region('1', '中国')
const zhejiang = region('1,33', '中国.浙江省')
const hangzhou = region('1,33,3301', '中国.浙江省.杭州市')
const binjiang = region('1,33,3301,330108', '中国.浙江省.杭州市.滨江区')
const known = [china, region('86', '别国'), zhejiang, region('1,31', '中国.上海市'), hangzhou, binjiang]
/**
 * The parent is the last but one id once "0" is put in front: "0,1,33" belongs to "1", and "0,1"
 * to the root "0".
 */
const childrenOf = (parentId: string) =>
  known.filter(({ parentIds }) => (`0,${parentIds}`.split(',').at(-2) ?? '') === parentId)

// Set again for each test, because one of them replaces the list request with answers it holds
// back.
beforeEach(() => {
  api.apiRegionSelectRegionById.mockImplementation(async ({ id }) => ({
    status: true,
    data: known.find((entry) => entry.id === id) ?? null,
  }))
  api.apiRegionSelectRegionListByParentId.mockImplementation(async ({ parentId }) => ({
    status: true,
    data: childrenOf(parentId),
  }))
})

const picker = (deepest = 4, onlyChina = true) => useRegions({ deepest: () => deepest, onlyChina: () => onlyChina })

describe('useRegions', () => {
  // With 2 as the deepest level, 330108 is cut back to its city, both in the lists and in the
  // names. Region 3301 opens at level 3 since a district is listed below it. The unknown 999
  // leaves just the countries.
  it.each([
    ['330108', 4, 3, '中国浙江省杭州市滨江区'],
    ['3301', 4, 3, '中国浙江省杭州市'],
    ['330108', 2, 2, '中国浙江省杭州市'],
    ['999', 4, 0, ''],
  ])('opens at the stored region %s with levels down to %i', async (id, deepest, level, names) => {
    const regions = picker(deepest)
    await regions.start(id)
    expect(regions.level).toBe(level)
    expect(regions.choice.selectedCity).toBe(names)
    expect(regions.entries[0]).toEqual([china])
  })

  it('keeps the choice when opened again, until it is reset', async () => {
    const regions = picker()
    await regions.start('330108')
    // The first start has led somewhere, so this one returns without asking; only after the reset
    // does 31 count.
    await regions.start('31')
    expect(regions.choice.id).toBe('330108')
    regions.reset()
    await regions.start('31')
    expect(regions.choice.id).toBe('31')
  })

  it('goes back to what was last confirmed, also while the answer to a tap is on its way', async () => {
    const regions = picker()
    await regions.start('330108')
    // A string fixes the state of this moment, while the objects themselves would change along
    // with the picker.
    const seen = () => JSON.stringify([regions.choice, regions.level, regions.entries])
    const stored = seen()
    regions.choose(zhejiang)
    // The undo comes before the answer to the tap. Flushing then lets that answer arrive, and it
    // must change nothing.
    regions.undo()
    await flushPromises()
    expect(seen()).toBe(stored)

    regions.choose(zhejiang)
    await flushPromises()
    expect(regions.confirm()).toMatchObject({ id: '33', confirmType: 'ok' })
    const confirmed = seen()
    regions.choose(china)
    await flushPromises()
    regions.undo()
    expect(seen()).toBe(confirmed)
  })

  it('stays on the level of a region that has nothing below it', async () => {
    const regions = picker()
    await regions.start('3301')
    // This asks for level 4, which comes back empty, so the picker remains on level 3 with the new
    // choice.
    regions.choose(binjiang)
    await vi.waitFor(() => expect(regions.state).toBe('ready'))
    expect([regions.level, regions.choice.name]).toEqual([3, '滨江区'])
  })

  it('lists what belongs to the last tap, whichever answer comes last', async () => {
    const regions = picker()
    await regions.start('1')
    const answers: (() => void)[] = []
    api.apiRegionSelectRegionListByParentId.mockImplementation(
      ({ parentId }) =>
        new Promise((resolve) => answers.push(() => resolve({ status: true, data: childrenOf(parentId) }))),
    )
    regions.choose(zhejiang)
    regions.choose(region('1,31', '中国.上海市'))
    // The later tap is answered first. Shanghai has no children here, so a city in entries[2]
    // could only come from the outdated answer for Zhejiang.
    answers[1]!()
    answers[0]!()
    await vi.waitFor(() => expect(regions.state).toBe('ready'))
    expect(regions.entries[2]).toEqual([])
  })

  it('loads again after a failure', async () => {
    // Only the first request fails. The retry repeats the same load, and without the limit to
    // China both countries are listed.
    api.apiRegionSelectRegionListByParentId.mockRejectedValueOnce(new Error())
    const regions = picker(4, false)
    await regions.start()
    expect(regions.state).toBe('error')
    regions.retry()
    await vi.waitFor(() => expect(regions.entries[0]).toHaveLength(2))
  })
})
