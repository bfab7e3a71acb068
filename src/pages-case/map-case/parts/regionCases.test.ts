/*
 * Covers the helpers behind the case map: which region a scale stands for, which regions contain
 * another, how counts become markers and totals, and when markers are close.
 */
import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { areClose, containsRegion, fetchRegionCases, regionForScale } from './regionCases'

const BINJIANG = '330108000000'

// At scale 9 four digits stay: 3301 is padded to 330100, and the last six digits follow.
it.each([
  [6, BINJIANG, ''],
  [7, BINJIANG, '330000000000'],
  [9, BINJIANG, '330100000000'],
  [12, BINJIANG, BINJIANG],
  [9, '', ''],
])('at the scale %i with "%s" selected the map tells of "%s"', (scale, selected, region) => {
  expect(regionForScale(scale, selected)).toBe(region)
})

it('highlights the selected region and those around it', () => {
  const regions = ['330000000000', '330100000000', BINJIANG, '330106000000', '440000000000']
  expect(regions.filter((region) => containsRegion(region, BINJIANG))).toEqual(regions.slice(0, 3))
})

it('marks the regions with cases, and counts those without a place on the map as well', async () => {
  // Articles add up to 3 + 0 + 5 = 8 and floors to 2 + 4 + 1 = 7. An explicit zero costs region 2
  // its marker, while region 4, with no count at all, keeps one.
  const counts = [
    { region: '1', articleCount: 3, floorCount: 2 },
    { region: '2', articleCount: 0, floorCount: 4 },
    { region: 'unknown', articleCount: 5, floorCount: 1 },
    { region: '4' },
  ]
  const places = ['1', '2', '4'].map((id) => ({ id, name: `${id}区`, lat: '30.2', lng: '120.1' }))
  fakeServer(({ path }) => ok(path.endsWith('countByRegion') ? counts : places))
  const reply = await fetchRegionCases('')
  expect(reply.data).toMatchObject({ caseTotal: 8, estateTotal: 7, markers: [{ id: '1' }, { id: '4' }] })
})

it('comes nearer only to places within ten kilometres of each other', () => {
  // A tenth of a degree of latitude is about 11.1 km, so the outer two of the last group are too
  // far apart.
  const at = (latitude: number) => ({ id: latitude, latitude, longitude: 120 })
  expect([[at(30)], [at(30), at(30.08)], [at(30), at(30.05), at(30.1)]].map(areClose)).toEqual([false, true, false])
})
