import { LatLng, type Marker } from 'leaflet'

/** In the datum of Chinese maps (GCJ-02). */
export interface MapPosition {
  longitude: number
  latitude: number
}

export interface MapMarker extends MapPosition {
  id: string | number
  /** Where markers overlap, the higher one lies on top. */
  zIndex?: number
}

/** What markers are put on: the map itself, or what draws them together. */
export interface PinLayer {
  addLayer(pin: Marker): unknown
  removeLayer(pin: Marker): unknown
}

export const latLngOf = ({ latitude, longitude }: MapPosition) => new LatLng(latitude, longitude)

/** A record without a proper position has no place on a map. */
export const isPlaced = ({ latitude, longitude }: MapPosition) => Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180
