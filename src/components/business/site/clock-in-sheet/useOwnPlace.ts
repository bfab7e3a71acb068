import { reactive } from 'vue'
import { withOverlay } from '@/core/feedback'
import { getCurrentLocation, reverseGeocode } from '@/core/location'

/** Where the user is, as far as the phone and the map service tell. */
export function useOwnPlace() {
  const place = reactive({ lng: '' as number | '', lat: '' as number | '', name: '', address: '' })

  /** Answers whether the phone told a position; without one the place stays as it was. */
  async function find() {
    const { latitude, longitude } = await getCurrentLocation()
    if (!latitude || !longitude) return false
    const { regeocode } = (await reverseGeocode({ latitude, longitude }).catch(() => null)) ?? {}
    const { province, city, district, streetNumber } = regeocode?.addressComponent ?? {}
    Object.assign(place, {
      lng: longitude,
      lat: latitude,
      name: regeocode?.formatted_address ?? '',
      address: [province, city, district, streetNumber?.street].join(''),
    })
    return true
  }

  return { place, locate: () => withOverlay(find, '获取定位中...') }
}
