import type { PageResult } from '@/core/rest'
import { get, post, read } from './define'

/** A user's electronic business card. */
export interface CallingCard {
  id?: string
  userId?: string
  /** Object keys. */
  avatar?: string
  qrCode?: string
  name?: string
  phone?: string
  position?: string
  serviceCustomer?: string
  introduction?: string
  tmplType?: string
  department?: { lng?: number | string; lat?: number | string; address?: string; region?: string }
}

/** Without an id the signed-in user's own card. */
export const apiCardInfo = get<CallingCard, { id?: string } | undefined>('/card/info')

/** What users write on their card themselves. */
export type CardContent = Pick<
  CallingCard,
  'avatar' | 'name' | 'phone' | 'position' | 'qrCode' | 'serviceCustomer' | 'introduction'
>

export const apiCardUpdate = post<null, CardContent>('/card/update', { toast: false })

export interface NearbyStore {
  id: string
  name: string
  address?: string
  /** Kilometres; missing while no position is known. */
  distance?: number
}

export interface NearbyStoreQuery {
  /** Empty while no position is known. */
  lng: string | number
  lat: string | number
  pageNo: number
  pageSize: number
  distanceMax: number
}

export const apiDepartmentShopNearby = read<PageResult<NearbyStore>, NearbyStoreQuery>('/department/shop/nearby')
