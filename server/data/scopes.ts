import type { Database } from '../database.ts'
import { withSubdepartments } from './departments.ts'
import { staff, type Staff } from './staff.ts'
import { teamMembers } from './team.ts'

const MANAGERS = /Administrator|Boss|Manager$|Director|Finance|CostControl/

/** Whose post answers for all customers and sites, not only for those that they serve. */
export const isManager = ({ position: { type } }: Staff) => MANAGERS.test(type) && type !== 'ProjectManager'

/** In whose name customers and sites count as served: the user's own, also that of the user's staff, or anybody's. */
export type DisplayScope = 'MY_SERVE_ONLY' | 'SUBORDINATE' | 'ALL' | '' | null

function servants(db: Database, user: Staff, display?: DisplayScope) {
  if (display !== 'SUBORDINATE') return new Set([user.id])
  const below = withSubdepartments(db, [user.department.id])
  return new Set(staff(db).flatMap(({ id, department }) => (below.includes(department.id) ? id : [])))
}

export interface Scoped {
  creatorId: string
  customerId: string
  /** To whom a lead belongs: nobody serves it yet, so it lies with what its owner has filed. */
  salesmanId?: string
}

/**
 * Which customers, leads and sites lie in a data scope of a person: filed by the person, served, or managed; without
 * one all of these.
 */
export function scopeFilter(db: Database, user: Staff, scope: unknown, display?: DisplayScope) {
  const people = servants(db, user, display)
  const served = new Set(teamMembers(db).flatMap(({ userId, customerId }) => (people.has(userId) ? customerId : [])))
  const manages = isManager(user)
  return ({ creatorId, customerId, salesmanId }: Scoped) => {
    const [isOwn, isServed] = [[creatorId, salesmanId].includes(user.id), display === 'ALL' || served.has(customerId)]
    if (scope === 'myCreate') return isOwn
    if (scope === 'myManage') return manages
    return isServed || (!scope && (isOwn || manages))
  }
}
