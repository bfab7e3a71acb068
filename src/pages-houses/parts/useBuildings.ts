/*
 * Reads the estate from the page's query, loads its building statistics and opens the floor list
 * of a building. The query also decides how much is asked for: `showAll` is true only under the
 * `manage` tab.
 */
import { apiReStatisticsBuildingsRealEstateId, type BuildingStatistics } from '@/api/canvassing'
import { useFresh } from '@/composables/page/useFresh'
import { useLoad } from '@/composables/page/useLoad'
import { usePage } from '@/composables/page/usePage'
import { push } from '@/core/navigation'

/** The buildings of the estate that the page was opened for. */
export function useBuildings() {
  const page = usePage()
  const { id: realEstateId = '', title: realEstateName = '', tab } = page.query
  const isManaging = tab === 'manage'
  // Without a title in the query the page keeps its own.
  page.title = realEstateName || page.title

  const buildings = useLoad(() => apiReStatisticsBuildingsRealEstateId({ realEstateId, showAll: isManaging }))
  useFresh(buildings, 'fresh-building-list')

  const walk = ({ businessId: id, businessName }: BuildingStatistics) =>
    push('floor-list', { id, title: `${realEstateName}-${businessName}`, realEstateName })

  return { realEstateId, isManaging, buildings, walk }
}
