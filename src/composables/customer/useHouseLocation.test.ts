/*
 * Drives useHouseLocation against a fake map service and a fake place picker, and checks that a
 * house's place and region stay in step. Each case opens a house or taps one of its two fields,
 * then looks at the house object itself, which the composable changes in place. The cases cover
 * answers that are empty or come too late, and regions for which the map has no position.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { useHouseLocation, type HouseLocation } from './useHouseLocation'

/**
 * vi.mock is moved above the imports, so the mock its factory uses must be hoisted as well.
 */
const { pickPlace } = vi.hoisted(() => ({ pickPlace: vi.fn() }))
vi.mock('../pickers/pickPlace', () => ({ pickPlace }))

const STREET = '330106003000'
const NAMES = { country: '中国', province: '浙江省', city: '杭州市', district: '西湖区', township: '翠苑街道' }
/**
 * A function, because the cases change the house they get; a shared object would carry one case's
 * changes into the next.
 */
const stored = (): HouseLocation => ({
  address: '文一路118号',
  addressLng: '120.1',
  addressLat: '30.2',
  region: 'old',
  regionName: '中国.浙江省.杭州市.西湖区.北山街道',
})
const place = { name: '白鹭郡', address: '江南大道1090号', longitude: '120.2', latitude: '30.3' }

/** Answers what the map service knows of a position, given as its longitude, and where a region lies. */
function mapKnows(towncodeAt: (longitude: string) => unknown, middle?: string) {
  fakeServer(async ({ path, data }) => {
    if (path.endsWith('/regeo')) {
      // A location of "120.1,30.2" is told apart by its "120.1". The await lets a case hold the
      // answer back with a promise.
      const towncode = await towncodeAt(String(data.location).split(',')[0]!)
      return { infocode: '10000', regeocode: { addressComponent: { ...NAMES, towncode } } }
    }
    // Without a middle the list is empty, which stands for a region the map can't place.
    if (path.endsWith('/geo')) return { infocode: '10000', geocodes: middle ? [{ location: middle }] : [] }
    return ok({ id: 'old', parentIdsName: '中国' })
  })
}

type Taps = [{ pick: () => Promise<void> }, { choose: (region: object) => Promise<void> }]

/** Does with a field of the form what a tap on it does. */
function tap(location: ReturnType<typeof useHouseLocation>, house: HouseLocation) {
  // The order of the fields counts here: the place comes first, the region second.
  const [place, region] = location.fields(house) as unknown as Taps
  return { place: place.pick, region: region.choose }
}

beforeEach(() => pickPlace.mockResolvedValue(place))

it.each([
  ['takes over the region of its place', STREET, STREET],
  ['keeps its region where the map knows none', [], 'old'],
])('opening a house %s', async (_, towncode, region) => {
  mapKnows(() => towncode)
  const house = stored()
  await useHouseLocation().open(house)
  expect(house.region).toBe(region)
})

// The code comes inside an array here, yet the region must end up as the plain string. An empty
// array clears the region, while regionName keeps its text.
it.each([
  [[STREET], { region: STREET, regionName: Object.values(NAMES).join('.') }],
  [[], { region: '', regionName: stored().regionName }],
])('a new place in the region %o leaves none of the old one', async (towncode, known) => {
  mapKnows(() => towncode)
  const house = stored()
  await tap(useHouseLocation(), house).place()
  expect(house).toMatchObject({ houseProjectName: '白鹭郡', addressLng: '120.2', ...known })
})

it('drops what the map says about a place that has been left', async () => {
  let answerOld = (_: string) => {}
  mapKnows((longitude) => (longitude === '120.1' ? new Promise((resolve) => (answerOld = resolve)) : STREET))
  const house = stored()
  const location = useHouseLocation()
  // Not awaited, as the map's answer for 120.1 is held back until answerOld is called.
  void location.open(house)
  // Lets the request reach the fake server; before that, answerOld is still the empty stub and
  // calling it would prove nothing.
  await flushPromises()
  await tap(location, house).place()
  // By now the house stands at 120.2 with the region STREET, which "late" must not overwrite.
  answerOld('late')
  await flushPromises()
  expect(house.region).toBe(STREET)
})

it('moves the place with a region, but not when the picker is closed without another one', async () => {
  mapKnows(() => STREET, '121.5,31.5')
  const house = stored()
  const { region } = tap(useHouseLocation(), house)
  // Neither an empty selection nor the code the house already has may touch it, so one comparison
  // covers both calls.
  await region({ selectedCity: '', parentIdsName: '' })
  await region({ code: 'old', selectedCity: '中国', parentIdsName: '中国' })
  expect(house).toEqual(stored())
  // A new code does move it: "121.5,31.5" is split into longitude 121.5 and latitude 31.5.
  await region({ code: 'new', selectedCity: '中国浙江省', parentIdsName: '中国.浙江省' })
  expect(house).toMatchObject({ region: 'new', regionName: '中国.浙江省', addressLng: '121.5', addressLat: '31.5' })
})

// The stored longitude 120.1 is cleared when the house leaves the region "old", but kept when it
// had no region to contradict the new one.
it.each([
  ['leaves the place that lies elsewhere', 'old', ''],
  ['belongs to the place whose region was unknown', '', '120.1'],
])('a region of which the map knows no place %s', async (_, before, addressLng) => {
  mapKnows(() => [])
  const house = { ...stored(), region: before }
  await tap(useHouseLocation(), house).region({ code: 'new', selectedCity: '中国', parentIdsName: '中国' })
  expect(house).toMatchObject({ region: 'new', addressLng })
})
