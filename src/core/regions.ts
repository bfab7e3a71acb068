import { askMapService, getCurrentLocation, reverseGeocode } from './location'

/** Codes of regions have twelve digits: two each for the province, the city and the district, then what lies below. */
export type RegionLevel = 'province' | 'city' | 'area'

const COUNTRY = '0'.repeat(12)

export const regionLevelOf = (code = COUNTRY): RegionLevel =>
  code.slice(4, 6) !== '00' ? 'area' : code.slice(2, 4) !== '00' ? 'city' : 'province'

/** As people call a region: 杭州 for 杭州市. */
export const shortRegionName = (name: string) => name.replaceAll('中国.', '').replace(/[省市区县]/g, '')

/** What the districts of a city are gathered under where no city stands between them and their province. */
const NO_CITY = '市辖区'

interface Choice {
  id?: string
  parentId?: string
  name?: string
  /** From the country down, joined by ".". */
  parentIdsName: string
}

/** What was chosen in the region picker; nothing for the whole country. */
export function chosenRegion({ id = '', parentId = '', name = '', parentIdsName }: Choice) {
  const [, province, ...below] = parentIdsName.split('.')
  if (!province) return
  const isNamedAbove = name === NO_CITY
  return {
    code: isNamedAbove ? parentId : id,
    name: isNamedAbove ? (below.at(-2) ?? province) : name,
    province,
    isProvince: !below.length,
  }
}

/** The map service answers an empty list for what an address lacks. */
const known = (text: string | [] = '') => [text].flat().join('')

/** Where the phone is, and the region around it as far as the map service knows it. */
export async function locateRegion() {
  const { longitude, latitude } = await getCurrentLocation()
  if (!longitude || !latitude) return
  const position = { longitude, latitude }
  const found = await reverseGeocode(position).catch(() => null)
  const address = found?.regeocode?.addressComponent
  if (!address?.adcode) return { position }
  const { adcode, province = '' } = address
  const city = known(address.city) || province
  const district = known(address.district)
  const region =
    district === NO_CITY
      ? { code: adcode.slice(0, 2).padEnd(12, '0'), name: province }
      : { code: adcode.padEnd(12, '0'), name: district || city }
  return { position, region: { ...region, province, city } }
}

interface DistrictReply {
  infocode: string
  /** Longitude and latitude joined by ",". */
  districts?: { center?: string }[]
}

/** The middle of a region, where the map service tells it. */
export async function lookupDistrict(code: string, name: string) {
  const question = { subdistrict: 0, keywords: name, filter: code.slice(0, 6) }
  const reply = await askMapService<DistrictReply>('/v3/config/district', question, '地址转换失败').catch(() => null)
  const [longitude, latitude] = reply?.districts?.[0]?.center?.split(',').map(Number) ?? []
  return longitude && latitude ? { longitude, latitude } : undefined
}
