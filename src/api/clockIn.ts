import type { PageResult } from '@/core/rest'
import { get, post, read } from './define'
import type { UploadedFile } from './file'

/** A person's day at a site. */
export interface ClockInRecord {
  id: string
  userId: string
  userName?: string
  /** The name too. */
  creator?: string
  userAvatar?: string
  postName?: string
  projectId: string
  projectName?: string
  createTime: number
  /** Coming and leaving; the server decides which of the two a clock-in is. */
  onWorkDate?: number
  clockInPicture?: UploadedFile
  offWorkDate?: number
  clockOffPicture?: UploadedFile
  address?: string
}

/** Where and how somebody clocks in. What the server knows of the user itself is sent empty. */
export interface ClockIn {
  userId: string
  orgId: ''
  projectId: string
  postId: ''
  postName: null
  regionName: ''
  address: string
  /** In the datum of the map services; empty when there is no position. */
  lng: number | ''
  lat: number | ''
  tenantId: ''
  clockInPicture?: UploadedFile
}

export interface ClockInQuery {
  pageNo: number
  pageSize: number
  projectId?: string
  projectName?: string
  userId?: string
  userName?: string
  /** "yyyy-MM-dd HH:mm:ss". */
  createStartDt?: string
  createEndDt?: string
}

/** Whether the user may clock in at the site; a refusal says why not. */
export const apiClockInValidate = get<unknown, { projectId: string }>('/clockIn/validate', { toast: false })
export const apiProjectClockConfigGet = get<{ photoRequired?: boolean }>('/project/clockConfig/get')
/** Nothing while the user has not clocked in today. */
export const apiClockInGetCurrentUserToday = get<ClockInRecord | undefined, { projectId: string }>(
  '/clockIn/getCurrentUserToday',
)
export const apiClockInCreate = post<unknown, ClockIn>('/clockIn/create')
export const apiClockInPage = read<PageResult<ClockInRecord>, ClockInQuery>('/clockIn/page')
/** Each entry names one month and holds its records; `total` counts the records of all months. */
export const apiClockInPageGroupByMonth = read<PageResult<Record<string, ClockInRecord[]>>, ClockInQuery>(
  '/clockIn/pageGroupByMonth',
)
/** The code that the site's people scan to clock in. */
export const apiClockInGetQrCode = get<{ path: string }, { projectId: string }>('/clockIn/getQrCode')
