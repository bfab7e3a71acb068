/*
 * Tallies a list of doors and offers per-door tests for picking some of them out. Both tallies
 * recount the list they are given, and nothing is stored between calls. The shorter one takes four
 * figures from the fuller one, then follows the doors' customer ids into the customer collection
 * to add owners and projects.
 */
import type { Database } from '../database.ts'
import type { Household } from './canvassing.ts'
import { customers } from './customers.ts'

/**
 * A door without visitedAt compares as NaN and so counts as not visited; any finite time counts as
 * visited.
 */
const isVisited = ({ visitedAt }: Household) => visitedAt < Infinity

export function summaryOf(doors: Household[]) {
  const inState = (status: string) => doors.filter(({ decorateStatus }) => decorateStatus === status).length
  // Counts by type regardless of status, so one door can add to both a status figure and a type
  // figure.
  const madeBy = (type: string) => doors.filter(({ decorateType }) => decorateType === type).length
  return {
    totalHouseholds: doors.length,
    noScannedCount: doors.filter((door) => !isVisited(door)).length,
    noneCount: inState('none'),
    noDecorateCount: inState('no_decorate'),
    decoratedCount: inState('decorated'),
    livedCount: inState('lived'),
    otherCompanyCount: madeBy('other_company'),
    selfDecorateCount: madeBy('self'),
    selfCompanyCount: madeBy('own_company'),
  }
}

/** How many doors there are, how far they are known, and how many of their owners are customers. */
export function countsOf(db: Database, doors: Household[]) {
  const { totalHouseholds, decoratedCount, noDecorateCount, livedCount } = summaryOf(doors)
  // Doors without a customer id drop out and repeated ids merge: ids a, a and none leave one file.
  const files = new Set(doors.map(({ ccustomerId }) => ccustomerId).filter(Boolean))
  // Starting from the customers means that an id without a customer record adds nothing to the
  // counts.
  const owners = customers(db).filter(({ id }) => files.has(id))
  return {
    ...{ totalHouseholds, decoratedCount, noDecorateCount, livedCount },
    customerCount: owners.length,
    projectCount: owners.filter(({ projectId }) => projectId).length,
  }
}

/** The filters of a building's doors, by what the app calls them. */
export const DOOR_FILTERS: Record<string, (door: Household) => boolean> = {
  totalHouseholds: () => true,
  none: ({ decorateStatus }) => !decorateStatus,
  noDecorate: ({ decorateStatus }) => decorateStatus === 'no_decorate',
  decorated: ({ decorateStatus }) => decorateStatus === 'decorated',
  selfDecorate: ({ decorateType }) => decorateType === 'self',
  otherCompany: ({ decorateType }) => decorateType === 'other_company',
  selfCompany: ({ decorateType }) => decorateType === 'own_company',
}
