interface Point {
  lng: number | string
  lat: number | string
}

const KM_PER_DEGREE = 111.2

/** Distance within a city, with one decimal. */
export function distanceKm(a: Point, b: Point) {
  const north = (Number(a.lat) - Number(b.lat)) * KM_PER_DEGREE
  const east = (Number(a.lng) - Number(b.lng)) * KM_PER_DEGREE * Math.cos((Number(a.lat) * Math.PI) / 180)
  return Math.round(Math.hypot(north, east) * 10) / 10
}
