/*
 * Shows and saves calling cards and lists the stores near a place, reading cards and departments
 * from the data modules.
 */
import { cardOf, cards, saveCard } from '../data/cards.ts'
import { departments } from '../data/departments.ts'
import { distanceKm } from '../data/places.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

type Card = ReturnType<typeof cards>[number]

interface NearbyQuery {
  lng: string | number
  lat: string | number
  distanceMax?: number
  pageNo?: number
  pageSize?: number
}

/** Calling cards and the stores that they lead to. */
export function cardArea(rest: Service) {
  rest.open.get('/card/info', ({ input, db, user }) => {
    const { id } = input
    // The route is open, so there may be no user; without an id it looks for the card of whoever
    // asks.
    if (!id) return cardOf(db, user?.id)
    // The id is first tried the way a user's id is, then as the id of a card itself.
    const card = cardOf(db, id) ?? cards(db).find((entry) => entry.id === id)
    if (!card) throw new Refusal('名片不存在')
    return card
  })
  rest.post<Partial<Card>>('/card/update', ({ input, db, user }) => {
    const { avatar, name, phone, position, qrCode, serviceCustomer, introduction } = input
    // Fields are picked by name, so anything else in the input is not saved.
    saveCard(db, user, { avatar, name, phone, position, qrCode, serviceCustomer, introduction })
  })
  rest.post<NearbyQuery>('/department/shop/nearby', ({ input, db }) => {
    const { lng, lat, distanceMax = Infinity } = input
    const stores = departments(db).filter(({ store }) => store)
    // Coordinates that are missing, not numeric or 0 can't be measured from: the stores then come
    // unsorted, without a distance, and distanceMax is ignored.
    if (!Number(lng) || !Number(lat)) return pageOf(stores, input)
    const near = stores
      .map((store) => ({ ...store, distance: distanceKm(input, store) }))
      .filter(({ distance }) => distance <= distanceMax)
      .sort((a, b) => a.distance - b.distance)
    return pageOf(near, input)
  })
}
