/*
 * Asks for the location permission, reads the phone's position and converts it to the map's datum.
 * The first attempt starts with the composable and fails silently; `locate` reports refusal and
 * failure in alerts.
 */
import { shallowRef } from 'vue'
import type { MapPosition } from '@/components/map-view/positions'
import { toMapDatum } from '@/core/coordinates'
import { AndroidPermission, requestAndroidPermission } from '@/core/device'
import { showAlert, withOverlay } from '@/core/feedback'
import { currentPosition } from '@/platform/location'

const REASON = '用于获取您的实时精确位置，便于在大屏上标记您的当前位置。'
const REFUSED = '获取定位权限失败或您已禁用相关权限，请手动打开授权或检查系统定位开关'
const NOT_FOUND = '系统无法定位，请打开手机定位服务'

/** Where the user is: marked as soon as the phone tells it, and asked for again by `locate`. */
export function useOwnPosition() {
  const here = shallowRef<MapPosition>()
  const isAllowed = () => requestAndroidPermission(AndroidPermission.ACCESS_FINE_LOCATION, REASON)
  // Assigned only after success, so a failed attempt keeps the former position.
  const find = async () => (here.value = toMapDatum(await currentPosition()))

  async function locate() {
    if (!(await isAllowed())) return showAlert(REFUSED)
    return withOverlay(find, '定位中...').catch(() => showAlert(NOT_FOUND))
  }

  async function mark() {
    if (await isAllowed()) await find().catch(() => {})
  }

  // Not awaited: `here` is still undefined when the caller gets it.
  void mark()
  return { here, locate }
}
