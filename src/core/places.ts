import { askMapService } from './location'

/** A place of the map service; what it does not know is an empty text. */
export interface MapPlace {
  id: string
  name: string
  /** Longitude and latitude joined by ",". */
  location: string
  province: string
  city: string
  district: string
  address: string
  /** Metres from the point asked about. */
  distance?: number
}

/** The map service writes an empty list for what it does not know, or even the text "null". */
type Text = string | [] | null

interface PlacesReply {
  infocode: string
  count: string
  pois: {
    id: string
    name: string
    location: string
    pname?: Text
    cityname?: Text
    adname?: Text
    address?: Text
    distance?: Text
  }[]
}

const known = (text?: Text) => (typeof text === 'string' && text !== 'null' ? text : '')

export interface PlacesQuery {
  /** Longitude and latitude joined by ",". */
  location: string
  /** Without any, the places nearby are listed, the nearest first. */
  keywords?: string
  pageNo?: number
  pageSize?: number
}

/** One page of places, in the shape of the service's lists; rejects with a `GeocodeError`. */
export async function findPlaces({ location, keywords, pageNo = 1, pageSize = 20 }: PlacesQuery) {
  const path = keywords ? '/v3/place/text' : '/v3/place/around'
  const question = { location, ...(keywords && { keywords }), page: pageNo, offset: pageSize }
  const { pois, count } = await askMapService<PlacesReply>(path, question, '地点查询失败')
  // One without a position can neither be shown nor chosen.
  const records = pois
    .filter(({ location }) => location)
    .map<MapPlace>((poi) => ({
      id: poi.id,
      name: poi.name,
      location: poi.location,
      province: known(poi.pname),
      city: known(poi.cityname),
      district: known(poi.adname),
      address: known(poi.address),
      distance: known(poi.distance) ? Number(poi.distance) : undefined,
    }))
  return { status: true as const, data: { records, total: Number(count) } }
}
