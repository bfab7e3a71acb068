import { openOutside } from './browser'
import { facility } from './shell'

export interface Place {
  latitude: number
  longitude: number
  name?: string
  address?: string
}

/** The phone's position as satellites give it (WGS-84). */
export const currentPosition = facility('currentPosition', async () => {
  const { Geolocation } = await import('@capacitor/geolocation')
  const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 15_000 })
  const { latitude, longitude, accuracy, altitude, speed } = coords
  return { latitude, longitude, accuracy, altitude, speed }
})

/** Hands a point of the map (GCJ-02) to the phone's map app, or to its web page where there is none. */
export function openMapApp({ latitude, longitude, name, address }: Place) {
  const query = new URLSearchParams({
    position: `${longitude},${latitude}`,
    name: name || address || '',
    coordinate: 'gaode',
    callnative: '1',
  })
  return openOutside(`https://uri.amap.com/marker?${query}`)
}
