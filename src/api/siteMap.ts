import type { CustomerDrawing } from './customer'
import { post } from './define'

/** An estate in which the company builds. */
export interface FloorView {
  houseProjectName?: string
  addressLat?: string | number
  addressLng?: string | number
}

/** How many sites the company has and where they lie. */
export interface SiteOverview {
  projectCount?: number
  beUnderConstructionCount?: number
  completedCount?: number
  floorViewList?: FloorView[]
}

export const apiProjectInfoFloorList = post<
  SiteOverview,
  | {
      /** Names each estate once. */
      deduplicateHouseProjectName: true
    }
  | undefined
>('/projectInfo/floor/list')

/** A site that the company has marked with a star. */
export interface AsteriskProject {
  id: string
  name?: string
  constructionStatusName?: string
  cameraList?: { onlineStatus?: string }[]
  customerDrawList?: CustomerDrawing[]
}

export const apiBulletinBoardQueryAsteriskProject = post<AsteriskProject[]>('/bulletin/board/queryAsteriskProject')
