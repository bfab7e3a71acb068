/*
 * Answers map requests from a small list of places: address by position, position by address,
 * districts by name, and places nearby. The places are read once, from the first database, when
 * the app is created. Position searches go through nearest, which ranks the whole list by
 * distance, and the answers share the same status fields.
 */
import { Hono } from 'hono'
import { centreOf, distanceKm, places, type Place } from '../data/places.ts'
import { regionPositions } from '../data/regionPositions.ts'
import { regions } from '../data/regions.ts'
import type { Group } from '../database.ts'
import { mentions } from '../filters.ts'
import { pageOf } from '../service.ts'

const namesOf = ({ region }: Place) => {
  // The first part of the dotted name is skipped and missing parts become empty, so a region that
  // ends at its city yields no district or township.
  const [, province = '', city = '', district = '', township = ''] = region.parentIdsName.split('.')
  return { province, city, district, township }
}
const fullAddress = (place: Place) => `${Object.values(namesOf(place)).join('')}${place.street}${place.name}`
const point = ({ lng, lat }: { lng: number | string; lat: number | string }) => `${lng},${lat}`

const pointOf = (location = '') => {
  // Longitude comes first, as in point. Anything that isn't a number becomes 0, so a missing
  // location means the point 0,0.
  const [lng, lat] = location.split(',').map(Number)
  return { lng: lng || 0, lat: lat || 0 }
}

/** The map service over the few real places that the companies work at. */
export function createMaps({ databases }: Group) {
  const maps = new Hono()
  const all = places(databases[0]!)
  const found = { status: '1', info: 'OK', infocode: '10000' }
  const nearest = (location?: string) => {
    const from = pointOf(location)
    // Kilometres become metres: 1.5 turns into 1500. The sort works on the new array, not on the
    // places.
    return all
      .map((place) => ({ place, distance: distanceKm(from, place) * 1000 }))
      .sort((a, b) => a.distance - b.distance)
  }
  const poi = ({ place, distance }: { place: Place; distance: number }) => {
    const { province: pname, city: cityname, district: adname } = namesOf(place)
    const { id, name, street: address } = place
    return { id, name, location: point(place), pname, cityname, adname, address, distance: String(distance) }
  }

  maps.get('/v3/geocode/regeo', ({ req, json }) => {
    // The closest place is taken however far off it is, which needs at least one place in the
    // list.
    const [closest] = nearest(req.query('location'))
    const { place } = closest!
    const { code } = place.region
    // Splits before the first digit: "人民路12号" gives "人民路" and "12号". A street must begin with
    // something other than a digit, or there is no match to take apart.
    const [, street, number] = /^(\D+)(.*)$/.exec(place.street)!
    const addressComponent = {
      country: '中国',
      ...namesOf(place),
      adcode: code.slice(0, 6),
      towncode: code,
      streetNumber: { street, number, location: point(place), distance: String(closest!.distance) },
    }
    return json({ ...found, regeocode: { formatted_address: fullAddress(place), addressComponent } })
  })

  maps.get('/v3/geocode/geo', ({ req, json }) => {
    const address = req.query('address') ?? ''
    const named = all.filter((place) => address.includes(place.name))
    // Takes the last region in the list whose name occurs in the address, leaving out those of
    // level 0.
    const region = regions.findLast(({ name, level }) => level > 0 && address.includes(name))
    const geocodes = named.map((place) => ({ formatted_address: fullAddress(place), location: point(place) }))
    // The centre of a region stands in only when the address names no known place.
    if (!geocodes.length && region) {
      geocodes.push({ formatted_address: address, location: point(centreOf(all, region)) })
    }
    return json({ ...found, count: String(geocodes.length), geocodes })
  })

  maps.get('/v3/config/district', ({ req, json }) => {
    const { keywords, filter = '' } = req.query()
    // The name must match exactly, while the filter is a prefix of the id; an empty one lets each
    // id pass.
    const districts = regionPositions
      .filter(({ id, name }) => name === keywords && id.startsWith(filter))
      .map(({ id, name, ...position }) => ({ adcode: id.slice(0, 6), name, center: point(position) }))
    return json({ ...found, count: String(districts.length), districts })
  })

  for (const path of ['/v3/place/around', '/v3/place/text']) {
    maps.get(path, ({ req, json }) => {
      const { location, keywords, page = 1, offset = 20 } = req.query()
      // Both paths search alike, so a text search is ordered by distance too. The count sent back
      // is that of all matches, not of the page.
      const matching = nearest(location).filter(({ place }) => mentions([fullAddress(place)], keywords))
      const { records, total } = pageOf(matching, { pageNo: page, pageSize: offset })
      return json({ ...found, count: String(total), pois: records.map(poi) })
    })
  }
  return maps
}
