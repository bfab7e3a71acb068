import { CircleMarker, LayerGroup, type Map } from 'leaflet'
import { findPlaces } from '@/core/places'
import { latLngOf } from './positions'

/** From this zoom on the names have room beside each other. */
const CLOSE = 15

/** Names the places in sight, for a map that has no streets to show. */
export function namePlaces(map: Map) {
  const names = new LayerGroup().addTo(map)

  async function refresh() {
    if (map.getZoom() < CLOSE) return names.clearLayers()
    const { lng, lat } = map.getCenter()
    const reply = await findPlaces({ location: `${lng},${lat}` }).catch(() => null)
    if (!reply) return
    names.clearLayers()
    for (const { name, location } of reply.data.records) {
      const [longitude = 0, latitude = 0] = location.split(',').map(Number)
      const text = Object.assign(document.createElement('span'), { textContent: name })
      new CircleMarker(latLngOf({ longitude, latitude }), {
        radius: 3,
        stroke: false,
        fillOpacity: 1,
        color: '#8fa39d',
      })
        .bindTooltip(text, { permanent: true, direction: 'bottom', className: 'place-name' })
        .addTo(names)
    }
  }

  map.on('moveend', refresh)
  void refresh()
}
