import type { FloorProjectQuery } from '@/api/siteMap'
import { decodeUriFully } from '@/core/format'
import type { PageEntry } from '@/core/navigation'
import { decodeSafely } from '@/core/query'

/** What the board that opened the list has counted: its codes are handed on as they come. */
export function floorQuery({
  projectName = '',
  region,
  timeFrame,
  constructionStatus,
  extensionStatusList,
  decision,
  pageType,
}: PageEntry['query']): FloorProjectQuery {
  return {
    houseProjectName: decodeSafely(projectName),
    eqRegion: region,
    region: decision ? region : undefined,
    timeFrame,
    constructionStatus: constructionStatus || null,
    extensionStatusList: extensionStatusList ? decodeUriFully(extensionStatusList).split(',') : null,
    screenType: pageType === 'constructionDataScreen' ? 1 : undefined,
  }
}
