import { ref } from 'vue'
import type { MapPosition } from '@/components/map-view/positions'
import { useLoad } from '@/composables/page/useLoad'
import { locateRegion, lookupDistrict, regionLevelOf, shortRegionName } from '@/core/regions'
import { areClose, fetchRegionCases, regionForScale } from './regionCases'

/** Shown while the phone does not tell where it is. */
const DEFAULT_CENTER = { longitude: 113.27324, latitude: 23.15792 }
const COUNTRY_ZOOM = 4
const LEVEL_ZOOM = { province: 7, city: 10, area: 11 }
const SINGLE_ZOOM = 12

interface NamedRegion {
  code: string
  name: string
}

/** The region whose cases are shown: it follows the phone, the user's choices and how near the map is. */
export function useCaseMap(fit: (positions: MapPosition[]) => void) {
  const center = ref<MapPosition>(DEFAULT_CENTER)
  const zoom = ref(COUNTRY_ZOOM)
  const name = ref('')
  /** What was located, chosen or tapped, by its code; empty for the whole country. */
  const selected = ref('')
  /** That, or what lies around it. */
  const region = ref('')
  const cases = useLoad(() => fetchRegionCases(region.value))
  let phone: MapPosition = DEFAULT_CENTER
  let latest = 0
  let isOnItsWay = false

  /** Goes to a region, or shows the whole country; what is asked for meanwhile wins. */
  async function show(next?: NamedRegion, mayFit = true) {
    const turn = ++latest
    isOnItsWay = true
    selected.value = region.value = next?.code ?? ''
    name.value = shortRegionName(next?.name ?? '')
    const [middle = next ? center.value : phone] = await Promise.all([
      next && lookupDistrict(next.code, next.name),
      cases.load(),
    ])
    if (turn !== latest) return
    isOnItsWay = false
    center.value = middle
    zoom.value = next ? LEVEL_ZOOM[regionLevelOf(next.code)] : COUNTRY_ZOOM
    frame(mayFit)
  }

  function frame(mayFit: boolean) {
    const { markers = [] } = cases.data ?? {}
    const [only, another] = markers
    if (only && !another && regionLevelOf(only.id) === 'area') {
      center.value = only
      zoom.value = SINGLE_ZOOM
    } else if (mayFit && areClose(markers)) fit(markers)
  }

  async function locate() {
    const turn = latest
    const found = await locateRegion()
    if (!found) return
    phone = found.position
    if (turn === latest) await show(found.region)
  }

  /** The user has come nearer or gone further away. */
  function follow() {
    const next = regionForScale(zoom.value, selected.value)
    if (isOnItsWay || next === region.value) return
    region.value = next
    void cases.load()
  }

  void locate()
  return { center, zoom, name, selected, region, cases, show, follow }
}
