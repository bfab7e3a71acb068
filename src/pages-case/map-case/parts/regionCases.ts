import {
  apiBrightleadRegionCoordinateFind,
  apiMcsCountryCaseCountByRegion,
  type RegionCaseCount,
} from '@/api/regionCases'
import { isPlaced, latLngOf, type MapMarker } from '@/components/map-view/positions'
import { catalogId } from '@/composables/content/articles'
import { regionLevelOf } from '@/core/regions'

export interface CaseRegionMarker extends MapMarker {
  id: string
  name: string
  articleCount?: number
}

export interface RegionCases {
  markers: CaseRegionMarker[]
  caseTotal: number
  estateTotal: number
}

const DIGITS = { province: 2, city: 4, area: 6 }

/** Whether the region is the other one or lies around it. */
export function containsRegion(region: string, other: string) {
  const digits = DIGITS[regionLevelOf(region)]
  return !!region && region.slice(0, digits) === other.slice(0, digits)
}

/** Which region the map tells of once the user has come nearer or gone further away; nothing is the whole country. */
export function regionForScale(scale: number, selected: string) {
  if (scale <= 6 || !selected) return ''
  const digits = scale <= 8 ? 2 : scale <= 11 ? 4 : 6
  return selected.slice(0, digits).padEnd(6, '0') + selected.slice(6)
}

const sum = (counts: RegionCaseCount[], field: 'articleCount' | 'floorCount') =>
  counts.reduce((total, count) => total + (count[field] ?? 0), 0)

/** How many cases the parts of a region have. Those without a place on the map count as well. */
export async function fetchRegionCases(region: string) {
  const [counted, placed] = await Promise.all([
    apiMcsCountryCaseCountByRegion({ catalogId: catalogId('countryCase'), platform: 'erp_decoration', region }),
    apiBrightleadRegionCoordinateFind(region ? { region } : { level: 0 }),
  ])
  if (!counted.status) return counted
  if (!placed.status) return placed
  const counts = counted.data ?? []
  const markers = counts.flatMap(({ region, articleCount }): CaseRegionMarker[] => {
    const place = placed.data?.find(({ id }) => id === region)
    if (!place || articleCount === 0) return []
    const { id, name = '', lat, lng, level = 0 } = place
    const marker = { id, name, longitude: Number(lng), latitude: Number(lat), zIndex: level, articleCount }
    return isPlaced(marker) ? [marker] : []
  })
  const data: RegionCases = {
    markers,
    caseTotal: sum(counts, 'articleCount'),
    estateTotal: sum(counts, 'floorCount'),
  }
  return { ...counted, data }
}

const NEAR_METRES = 10_000

/** Whether all of them lie so close together that the map should come nearer. */
export function areClose(markers: MapMarker[]) {
  const places = markers.map(latLngOf)
  return places.length > 1 && places.every((one) => places.every((other) => one.distanceTo(other) <= NEAR_METRES))
}
