import type { UserInfo } from './session'
import { gatewayBaseOptions, post } from './define'

/** What happened in the app, as the gateway's collector takes it. */
export interface EventLogRecord {
  behaviorId: string
  /** "1027": a page was viewed; "1029": something went wrong. */
  actionCode: string
  actionInfo: object
  actionTime: number
  opCollectId: string
  kovaId?: string
  identityId: string
  customerId: string
  mainUserId?: string
  appCode: string
  subAppCode: string
  sourceAppCode: string
  sourceSubAppCode: string
  page: string
  pagePre: string
  title: string
  indexSource: string
  userInfo: Partial<UserInfo>
  apiInfo: object
}

export const apiCollectionsBiCollector = post<unknown, EventLogRecord>('/collections/anonymous/bi/collector', {
  ...gatewayBaseOptions,
  toast: false,
  // An event has an id of its own, and is no part of what the user attempts.
  once: false,
})
