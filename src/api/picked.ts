import type { Material } from './material'

/** Someone chosen among the company's staff or in the service team of a site. */
export interface PickedPerson {
  id: string
  name: string
  avatar?: string
  isPeople: true
  /** The post, for people chosen among the staff. */
  position?: { id: string; typeName?: string }
  /** The role and the accounts for payments, for members of a service team. */
  userType?: string
  alipayNo?: string
  bankCardNumber?: string
  openingBank?: string
}

export interface PickedDepartment {
  id: string
  name: string
}

/** A place on the map. Parts that it lacks are empty texts. */
export interface ChosenPlace {
  name: string
  /** Longitude and latitude joined by ",". */
  location: string
  province: string
  city: string
  district: string
  address: string
}

/** An auxiliary material, and how much of it. */
export type ChosenMaterial = Material & { quantity: number }
