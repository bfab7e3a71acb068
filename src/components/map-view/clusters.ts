import { DivIcon, type Layer, type Map } from 'leaflet'
import { MarkerClusterGroup } from 'leaflet.markercluster'

const SIZE_PX = 44

/** Draws markers that lie close together as their number; a tap on it comes nearer. */
export function addClusters(map: Map) {
  const clusters = new MarkerClusterGroup({
    showCoverageOnHover: false,
    clusterLabel: (cluster) => `${cluster.getChildCount()}个地点`,
    iconCreateFunction: (cluster) =>
      new DivIcon({ className: 'cluster', html: String(cluster.getChildCount()), iconSize: [SIZE_PX, SIZE_PX] }),
  })
  // Its types know the next version of the map alone.
  map.addLayer(clusters as unknown as Layer)
  return clusters
}
