import { pick } from './pick'

/** Lets the user choose a place on the map; null when there was no choice. */
export async function pickPlace() {
  const place = await pick('choose-map', 'choose-map')
  if (!place) return null
  const { name, province, city, district, address } = place
  const [longitude = '', latitude = ''] = place.location.split(',')
  return { name, longitude, latitude, address: province + city + district + address }
}
