/*
 * Checks how a region is read from the map service's answer and from a choice in the region
 * picker. The phone's position is mocked for every case and `fakeServer` plays the map service, so
 * `locateRegion` runs its own code between the two.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeServer } from '@/test/fakeServer'
import { currentPosition } from '@/platform/location'
import { chosenRegion, locateRegion } from './regions'

vi.mock('@/platform/location')
// `void` matters: `mockResolvedValue` returns the mock, which is a function, and Vitest would run
// a function returned from `beforeEach` as its cleanup.
beforeEach(
  () => void vi.mocked(currentPosition).mockResolvedValue({ latitude: 39.9, longitude: 116.4, accuracy: 5 } as never),
)

const answer = (addressComponent: object) =>
  fakeServer(() => ({ infocode: '10000', regeocode: { formatted_address: '', addressComponent } }))

it('takes the province for the city where the map service names none', async () => {
  answer({ province: '北京市', city: [], district: '朝阳区', adcode: '110105' })
  const found = await locateRegion()
  expect(found?.region).toEqual({ code: '110105000000', name: '朝阳区', province: '北京市', city: '北京市' })
})

it('still tells where the phone is when the map service knows no address', async () => {
  fakeServer(() => new Error('offline'))
  const found = await locateRegion()
  expect(found?.position.longitude).toBeCloseTo(116.4, 1)
  expect(found?.region).toBeUndefined()
})

// In 中国.北京市.市辖区 no city stands between the province and 市辖区, so the name falls back to the
// province and the code is the parent's, 11.
it.each([
  ['中国', { id: '1', name: '中国' }, undefined],
  ['', {}, undefined],
  ['中国.浙江省', { id: '33', name: '浙江省' }, { code: '33', name: '浙江省', isProvince: true }],
  [
    '中国.北京市.市辖区',
    { id: '1101', parentId: '11', name: '市辖区' },
    { code: '11', name: '北京市', isProvince: false },
  ],
  [
    '中国.北京市.市辖区.朝阳区',
    { id: '110105', name: '朝阳区' },
    { code: '110105', name: '朝阳区', isProvince: false },
  ],
])('reads the choice "%s"', (parentIdsName, region, expected) => {
  const found = chosenRegion({ ...region, parentIdsName })
  if (expected) expect(found).toMatchObject(expected)
  else expect(found).toBeUndefined()
})
