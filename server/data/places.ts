/*
 * Gathers landmarks, estates and stores into one list of places, each with its region, and does
 * the geometry on them. Addresses and office names are resolved against `regions` when the list is
 * built; `centreOf` later averages the places in a region, and `distanceKm` measures between two
 * points.
 */
import { collection } from '../database.ts'
import { departments } from './departments.ts'
import { estates } from './estates.ts'
import { regionPositions } from './regionPositions.ts'
import { regions, type Region } from './regions.ts'

export interface Place {
  id: string
  name: string
  lng: number
  lat: number
  street: string
  /** The street office that it lies in. */
  region: Region
}

/** Name, district and street office, street, position. */
const LANDMARKS: [string, string, string, number, number][] = [
  ['西湖文化广场', '拱墅区.潮鸣街道', '中山北路581号', 120.1652, 30.2782],
  ['武林广场', '拱墅区.天水街道', '体育场路1号', 120.1634, 30.2731],
  ['湖滨银泰', '上城区.湖滨街道', '东坡路7号', 120.1626, 30.2557],
  ['断桥残雪', '西湖区.北山街道', '北山街', 120.1514, 30.2597],
  ['黄龙体育中心', '西湖区.北山街道', '黄龙路1号', 120.1325, 30.2664],
  ['城西银泰城', '拱墅区.祥符街道', '丰潭路380号', 120.1084, 30.3002],
  ['钱江新城市民中心', '上城区.四季青街道', '解放东路18号', 120.2127, 30.2455],
  ['杭州东站', '上城区.彭埠街道', '天城路1号', 120.2131, 30.2908],
  ['奥体中心体育场', '萧山区.盈丰街道', '飞虹路3号', 120.2276, 30.2307],
  ['滨江区行政中心', '滨江区.西兴街道', '江南大道100号', 120.2118, 30.2084],
  ['未来科技城', '余杭区.仓前街道', '文一西路998号', 120.0018, 30.2791],
  ['湘湖', '萧山区.闻堰街道', '湘湖路3555号', 120.2101, 30.1402],
]
/**
 * The address has to begin with the name of a listed district, as `places` reads the result's `id`
 * and `name` unchecked.
 */
const districtOf = (address: string) => regions.find(({ name, level }) => level === 3 && address.startsWith(name))!

/** What the map service knows: the city's landmarks, its estates and the company's stores. */
export const places = collection('places', (db): Place[] => [
  ...estates,
  ...LANDMARKS.map(([name, office, street, lng, lat], index) => {
    // Matching the end leaves out whatever stands above the district.
    const region = regions.find(({ parentIdsName }) => parentIdsName.endsWith(office))!
    return { id: String(7101 + index), name, lng, lat, street, region }
  }),
  ...departments(db)
    .filter(({ store }) => store)
    .map(({ id, name, lng, lat, address }) => {
      const district = districtOf(address)
      // The first region listed under the district stands in for the street office, which isn't
      // looked up from the address.
      const region = regions.find(({ parentId }) => parentId === district.id)!
      const street = address.slice(district.name.length)
      return { id, name: db.company.shortName + name, lng: Number(lng), lat: Number(lat), street, region }
    }),
])

/** Where a region lies: amid the places known there, or else where the smallest listed region around it does. */
export function centreOf(all: Place[], { id, parentIds }: Region): Point {
  const inside = all.filter(({ region }) => region.parentIds.includes(id))
  const mean = (field: 'lng' | 'lat') =>
    Number((inside.reduce((sum, place) => sum + place[field], 0) / inside.length).toFixed(6))
  // Without this check `mean` would divide by zero.
  if (inside.length) return { lng: mean('lng'), lat: mean('lat') }
  // Deeper regions have higher levels, so the descending sort puts the smallest first; `filter`
  // has made a new array, so the shared list keeps its order.
  return regionPositions.filter((listed) => parentIds.includes(listed.id)).sort((a, b) => b.level - a.level)[0]!
}

interface Point {
  lng: number | string
  lat: number | string
}

const KM_PER_DEGREE = 111.2

/** Distance within a city, with one decimal. */
export function distanceKm(a: Point, b: Point) {
  const north = (Number(a.lat) - Number(b.lat)) * KM_PER_DEGREE
  // Degrees of longitude shrink with latitude, by a factor of about 0.864 at 30.27°. From 武林广场 to
  // 西湖文化广场 that makes 0.57 km north and 0.17 km east, so 0.6.
  const east = (Number(a.lng) - Number(b.lng)) * KM_PER_DEGREE * Math.cos((Number(a.lat) * Math.PI) / 180)
  return Math.round(Math.hypot(north, east) * 10) / 10
}
