import type { VarnelOrgUser } from '@/api/account'

/** The most guides that may be picked at once. */
export const MOST_GUIDES = 10

/** A guide of a KOVA mall. */
export interface PickedGuide extends VarnelOrgUser {
  isPeople: true
}

export const toGuide = ({ id, name, avatar }: VarnelOrgUser): PickedGuide => ({ id, name, avatar, isPeople: true })
