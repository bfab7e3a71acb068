import type { PageResult } from '@/core/rest'
import { get, post, read } from './define'

/** What someone did with a piece of content. */
export interface BehaviorRecord {
  businessType: string
  businessId: string
  businessName?: string
  actionType: 'praise' | 'collect' | 'view' | 'share' | 'download'
  /** Says more where the type of action leaves it open. */
  businessActionType?: string
  appType?: string
  remark?: string
  relationId?: string
  creatorId?: string
  createTime?: number | string
  /** The phone number of who has looked. */
  viewTel?: string
}

export const apiBehaviorSave = post<unknown, BehaviorRecord>('/behavior/save')
export const apiBehaviorCancel = post<unknown, BehaviorRecord>('/behavior/cancel')
export const apiBehaviorList = get<BehaviorRecord[], Partial<BehaviorRecord>>('/behavior/list')
export const apiBehaviorQuery = get<
  PageResult<BehaviorRecord>,
  { qryType: 'customer' | 'customerLeads'; customerId: string; pageNo: number; pageSize: number }
>('/behavior/query')
export const apiBehaviorCount = get<number, { businessId: string; businessType: string }>('/behavior/count')

export interface FavoriteRecord {
  businessType?: string
  businessId: string
  businessCategory?: string
  displayName?: string
  /** Object key. */
  thumbnailUrl?: string
  urlType?: 'PICTURE' | 'VIDEO'
  appType?: string
  /** False for a material that is no longer valid. */
  status?: boolean | number
}

export const apiUserFavoritesPage = read<PageResult<FavoriteRecord>>('/userFavorites/page')
export const apiUserFavoritesMaterialPage = read<PageResult<FavoriteRecord>>('/userFavorites/materialPage')
export const apiUserFavoritesCreate = post<unknown, FavoriteRecord>('/userFavorites/create')
export const apiUserFavoritesCancel = post<unknown, { id: string }>('/userFavorites/cancel')
export const apiUserFavoritesCount = read<{ count: number }[], { businessIdList: string[] }>('/userFavorites/count')
export const apiUserFavoritesIsFavorites = get<boolean, { id: string }>('/userFavorites/isFavorites')
