import type { PageResult } from '@/core/rest'
import type { Article } from './content'
import { get, read } from './define'

/** What can be chosen of one kind of label. */
export interface LabelType {
  code: string
  name: string
  labelList?: { code: string; name: string }[]
}

export interface CountryCaseQuery {
  pageNo: number
  pageSize: number
  catalogId?: string
  /** Twelve digits; empty for the whole country. */
  region: string
  countryCaseKeyword: string
  labelGroupList: { typeCode: string; labelList: string[] }[]
  sortList: { col: string; desc: boolean }[]
  searchType: 'cms_sarrch_page'
  platform: 'erp_decoration'
  joinActivity: boolean
}

export const apiMcsLabelSelectLabelTypeList = get<LabelType[], { groupCode: string }>(
  '/proxy/mcs/label/selectLabelTypeList',
)
export const apiMcsSearchPage = read<PageResult<Article>, CountryCaseQuery>('/proxy/mcs/search/page')

export interface RegionCaseCount {
  region: string
  articleCount?: number
  /** Estates. */
  floorCount?: number
}

/** The middle of a region on the map. */
export interface RegionCoordinate {
  id: string
  name?: string
  lat: string
  lng: string
  level?: number
}

export const apiMcsCountryCaseCountByRegion = read<
  RegionCaseCount[],
  { catalogId?: string; platform: 'erp_decoration'; region: string }
>('/proxy/mcs/country/case/countByRegion')
/** Level 0 are the provinces. */
export const apiBrightleadRegionCoordinateFind = get<RegionCoordinate[], { level: number } | { region: string }>(
  '/proxy/brightlead/regionCoordinate/find',
)
