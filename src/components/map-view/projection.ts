export interface Position {
  longitude: number
  latitude: number
}

export interface Point {
  x: number
  y: number
}

const TILE = 256
const RADIANS = Math.PI / 180

/** The width of the whole world in px. */
const worldSize = (zoom: number) => TILE * 2 ** zoom

/** Where a position lies on the flat map of the world (Mercator), in px at that zoom. */
export function project({ longitude, latitude }: Position, zoom: number): Point {
  const size = worldSize(zoom)
  const north = Math.asinh(Math.tan(latitude * RADIANS)) / Math.PI
  return { x: (size * (longitude + 180)) / 360, y: (size * (1 - north)) / 2 }
}

export function unproject({ x, y }: Point, zoom: number): Position {
  const size = worldSize(zoom)
  return {
    longitude: (x / size) * 360 - 180,
    latitude: Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / size))) / RADIANS,
  }
}
