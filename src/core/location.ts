import { currentPosition } from '@/platform/location'
import { envConfig } from './config'
import { toMapDatum } from './coordinates'
import { AndroidPermission, requestAndroidPermission } from './device'
import { showToast } from './feedback'
import { rawRequest } from './http'

const REASON = '用于获取您的实时精确位置，便于签到打卡、定位门店与地址识别。'
const SUCCESS = '10000'
/** Forms wait for the map before they are sent, and its answers can be filled in by hand. */
const LONGEST_WAIT = 15_000

export interface FoundLocation {
  latitude: number
  longitude: number
  accuracy?: number
  altitude?: number | null
  speed?: number | null
  /** When the position arrived. */
  locationDate: number
}

/** Both fields are empty when no position can be had. */
export type LocationResult = FoundLocation | { latitude: ''; longitude: '' }

const NOWHERE: LocationResult = { latitude: '', longitude: '' }

/** The phone's position in the datum of the map services. It never fails. */
export async function getCurrentLocation(): Promise<LocationResult> {
  if (!(await requestAndroidPermission(AndroidPermission.ACCESS_FINE_LOCATION, REASON))) return NOWHERE
  try {
    const position = await currentPosition()
    return { ...position, ...toMapDatum(position), locationDate: Date.now() }
  } catch {
    showToast('请确定是否已开启GPS定位权限')
    return NOWHERE
  }
}

export class GeocodeError extends Error {
  readonly status = false
  constructor(
    message: string,
    /** Why the request itself failed. */
    readonly error?: unknown,
  ) {
    super(message)
  }
}

interface MapReply {
  infocode: string
}

export async function askMapService<Reply extends MapReply>(path: string, question: object, failure: string) {
  const keys = envConfig.amapKeys
  const key = keys[Math.round(Math.random() * (keys.length - 1))]
  let reply: Reply | null
  try {
    const params = { output: 'json', key, ...question }
    reply = await rawRequest<Reply>({ url: envConfig.amapUrl + path, params, timeout: LONGEST_WAIT })
  } catch (error) {
    throw new GeocodeError(failure, error)
  }
  if (reply?.infocode !== SUCCESS) throw new GeocodeError(failure)
  return reply
}

export interface AddressComponent {
  country?: string
  province: string
  /** An empty list in cities that are provinces themselves. */
  city: string | []
  district: string | []
  township?: string | []
  /** Twelve digits. */
  towncode?: string | []
  adcode?: string
  streetNumber?: { street?: string | []; number?: string | [] }
}

interface ReverseReply extends MapReply {
  regeocode: { formatted_address: string; addressComponent: AddressComponent }
}

interface ForwardReply extends MapReply {
  /** `location` is the longitude and the latitude with a comma between. */
  geocodes: { location: string; formatted_address?: string }[]
}

const WRONG_PLACE = '当前位置定位异常'

/** The address at a position; rejects with a `GeocodeError`. */
export async function reverseGeocode(position: { latitude: number | string; longitude: number | string }) {
  const { latitude, longitude } = position
  if (!Number(latitude) || !Number(longitude)) throw new GeocodeError(WRONG_PLACE)
  const question = { location: `${longitude}, ${latitude}` }
  const { regeocode } = await askMapService<ReverseReply>('/v3/geocode/regeo', question, '地址转换失败')
  return { status: true, message: '地址转换成功', regeocode }
}

/** The street in which a position lies, by its code and from the country down; null when that can't be had. */
export async function regionAt(position: Parameters<typeof reverseGeocode>[0]) {
  const found = await reverseGeocode(position).catch(() => null)
  const place = found?.regeocode?.addressComponent
  if (!place) return null
  const { country = '中国', province, city, district, township, towncode } = place
  const [code] = [towncode ?? []].flat()
  return code ? { code, name: [country, province, city, district, township].join('.') } : null
}

/** The places that match an address; rejects with a `GeocodeError`. */
export async function geocodeAddress({ address }: { address: string }) {
  if (!address) throw new GeocodeError(WRONG_PLACE)
  const { geocodes } = await askMapService<ForwardReply>('/v3/geocode/geo', { address }, '坐标转换失败')
  return { status: true, message: '坐标转换成功', geocodes }
}
