import type { PageResult } from '@/core/rest'
import { act, get, post, read } from './define'

export interface AppMessage {
  id: string
  title?: string
  content?: string
  msgStatus: 'NEW' | 'READ'
  msgTypeName?: string
  /** "type_id_extra" of what the message concerns. */
  businessId?: string
  createDt?: number | string
}

export interface MessagePageQuery {
  pageNo: number
  pageSize: number
  /** Empty for all messages. */
  msgStatus: AppMessage['msgStatus'] | ''
  /** A word of the title, or empty. */
  title: string
}

export const apiCommonMessagePageByCriteria = read<PageResult<AppMessage>, MessagePageQuery>(
  '/common/messagePageByCriteria',
)
export const apiCommonMessageRead = post<null, { messageIds: string[] }>('/common/message/read')
export const apiCommonMessageReadAll = act<null>('/common/message/readAll', { loading: true })

/** Makes a mini-program code; its scene leads back to the parameters sent here as JSON text. */
export const apiMaQrCodeCreate = post<{ qrcodeUrl: string }>('/ma/qrCode/create', { toast: false })
export const apiMaQrCodeContent = get<{ originalScene?: string }, { scene: string }>('/ma/qrCode/content')
