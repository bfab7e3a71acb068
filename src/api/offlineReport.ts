import type { PageResult } from '@/core/rest'
import { post, read } from './define'

/** Tells in advance that a camera will be off for a while, and why. */
export interface OfflineReport {
  id: string
  /** The camera's binding to its site. */
  relationId: string
  /** In whole minutes, as is the end. */
  offlineStartTime: number
  offlineEndTime: number
  remark?: string
  creator?: string
  createTime: number
  updateTime?: number
}

export type OfflineReportFields = Pick<OfflineReport, 'offlineStartTime' | 'offlineEndTime' | 'remark'>

export const apiDeviceOfflineReportPage = read<
  PageResult<OfflineReport>,
  { relationId: string; pageNo: number; pageSize: number }
>('/device/offlineReport/page')
export const apiDeviceOfflineReportCreate = post<unknown, OfflineReportFields & { relationId: string }>(
  '/device/offlineReport/create',
  { toast: false },
)
export const apiDeviceOfflineReportUpdate = post<unknown, OfflineReportFields & { id: string }>(
  '/device/offlineReport/update',
  { toast: false },
)
export const apiDeviceOfflineReportDelete = post<unknown, { id: string }>('/device/offlineReport/delete')
