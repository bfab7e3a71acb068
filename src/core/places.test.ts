/*
 * Feeds a faked map service reply through findPlaces to check how unknown fields are read.
 */
import { expect, it, vi } from 'vitest'
import { findPlaces } from './places'

/**
 * Mocks are moved above the imports, so the function they use must be hoisted too.
 */
const askMapService = vi.hoisted(() => vi.fn())
vi.mock('./location', () => ({ askMapService }))

it('gives empty texts for what the map service does not know', async () => {
  const poi = { id: '1', name: '彩虹豪庭', location: '120.19,30.2', pname: '浙江省', cityname: [], adname: 'null' }
  askMapService.mockResolvedValue({ infocode: '10000', count: '31', pois: [{ ...poi, address: null }] })
  const { data } = await findPlaces({ location: '120.1,30.2', pageNo: 2 })
  expect(data.total).toBe(31)
  expect(data.records[0]).toMatchObject({ province: '浙江省', city: '', district: '', address: '' })
})
