import { get, post } from './define'

export const apiBroadcastPage = post('/broadcast/page')
export const apiBroadcastDetail = get<unknown, string>('/broadcast/detail', { wrap: 'id' })
export const apiBroadcastCreate = post('/broadcast/create')
export const apiBroadcastUpdate = post('/broadcast/update')

export const apiInspectionSelectInfoPage = post('/inspection/selectInfoPage')
export const apiInspectionInfo = get<unknown, string>('/inspection/info', { wrap: 'id' })
export const apiInspectionSave = post('/inspection/save')
export const apiInspectionUpdate = post('/inspection/update')

export const apiCheckPage = post('/check/page')
export const apiCheckDetail = get<unknown, { id: string; projectId?: string }>('/check/detail')
export const apiCheckCreate = post('/check/create')
export const apiCheckUpdate = post('/check/update')

export const apiRectificationSelectInfoPage = post('/rectification/selectInfoPage')
export const apiRectificationDetail = post<unknown, string>('/rectification/detail', { wrap: 'id' })
export const apiRectificationSave = post('/rectification/save')
export const apiRectificationUpdate = post('/rectification/update')
export const apiRectificationDealWith = post('/rectification/dealWith')

export const apiViolationTicketSelectInfoPage = post('/violationTicket/selectInfoPage')
