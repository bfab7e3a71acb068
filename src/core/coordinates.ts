/** Axis and squared eccentricity of the Krasovsky ellipsoid. */
const AXIS = 6378245
const ECCENTRICITY = 0.006693421622965943

/**
 * The angle counts in half turns: 0.5 gives the full amplitude, any whole number gives practically
 * 0.
 */
const wave = (amplitude: number, angle: number) => amplitude * Math.sin(angle * Math.PI)

const ripple = (x: number) => ((wave(20, 6 * x) + wave(20, 2 * x)) * 2) / 3

/**
 * Metres to the north, for degrees east (x) and north (y) of the centre 105° E, 35° N. At the
 * centre itself it is -100, so southwards.
 */
function northShift(x: number, y: number) {
  const trend = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * Math.sqrt(Math.abs(x))
  const waves = ((wave(20, y) + wave(40, y / 3)) * 2) / 3 + ((wave(160, y / 12) + wave(320, y / 30)) * 2) / 3
  return trend + ripple(x) + waves
}

function eastShift(x: number, y: number) {
  const trend = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * Math.sqrt(Math.abs(x))
  const waves = ((wave(20, x) + wave(40, x / 3)) * 2) / 3 + ((wave(150, x / 12) + wave(300, x / 30)) * 2) / 3
  return trend + ripple(x) + waves
}

/**
 * A rough rectangle, not the border; positions exactly on its edges are still shifted.
 */
const isOutsideChina = (longitude: number, latitude: number) =>
  longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271

/** Moves a position from the datum of the satellites (WGS-84) to that of Chinese maps (GCJ-02). */
export function toMapDatum({ longitude, latitude }: { longitude: number; latitude: number }) {
  if (isOutsideChina(longitude, latitude)) return { longitude, latitude }
  const x = longitude - 105
  const y = latitude - 35
  const angle = (latitude / 180) * Math.PI
  const flattening = 1 - ECCENTRICITY * Math.sin(angle) ** 2
  // Radius of curvature along the meridian; the next one is that of the parallel, which shrinks
  // with the cosine of the latitude.
  const metresNorth = (AXIS * (1 - ECCENTRICITY)) / (flattening * Math.sqrt(flattening))
  const metresEast = (AXIS / Math.sqrt(flattening)) * Math.cos(angle)
  // An arc of metres becomes degrees by 180 / (radius · π). At the centre, 300 m east and 100 m
  // south give about +0.0033° and -0.0009°.
  return {
    longitude: longitude + (eastShift(x, y) * 180) / (metresEast * Math.PI),
    latitude: latitude + (northShift(x, y) * 180) / (metresNorth * Math.PI),
  }
}
