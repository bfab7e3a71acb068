import type { CustomerDrawing } from './customer'
import { read } from './define'
import type { ConstructionStatus } from './project'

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

export const apiProjectInfoFloorList = read<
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

export const apiBulletinBoardQueryAsteriskProject = read<AsteriskProject[]>('/bulletin/board/queryAsteriskProject')

/** What a board has counted in an estate; the codes are the board's own. */
export interface FloorProjectQuery {
  /** The full name of the estate. */
  houseProjectName: string
  eqRegion?: string
  region?: string
  timeFrame?: string
  constructionStatus: string | null
  extensionStatusList: string[] | null
  /** The board is a data screen on a wall. */
  screenType?: 1
}

/** A home in an estate: a site, or what is going to be one. */
export interface FloorProjectCard {
  projectId?: string
  customerId: string
  projectName?: string
  houseProjectName?: string
  /** Building and door. */
  address?: string
  /** The latest picture of the site's camera. */
  lastSnapshotUrl?: string
  projectConstructionStatus?: ConstructionStatus
  /** "online" or another state; empty without a camera. */
  cameraOnlineStatus?: string
}

export const apiBulletinBoardFloorCustomer = read<FloorProjectCard[], FloorProjectQuery>(
  '/bulletin/board/floorCustomer',
)
/** The same for the boards on which decisions are prepared. */
export const apiBulletinBoardV2FloorProjectList = read<FloorProjectCard[], FloorProjectQuery>(
  '/bulletin/board/v2/floorProjectList',
)
