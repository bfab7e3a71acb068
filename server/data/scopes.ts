import type { Database } from '../database.ts'
import type { Staff } from './staff.ts'
import { teamMembers } from './team.ts'

export type DataScope = 'myCreate' | 'myServe' | 'myManage'

const MANAGERS = /Administrator|Boss|Manager$|Director|Finance|CostControl/

/** Which customers and sites lie in a data scope of a person: filed by the person, served, or managed. */
export function scopeFilter(db: Database, user: Staff, scope: unknown) {
  const served = new Set(teamMembers(db).flatMap((member) => (member.userId === user.id ? member.customerId : [])))
  const manages = MANAGERS.test(user.position.type) && user.position.type !== 'ProjectManager'
  return ({ creatorId, customerId }: { creatorId: string; customerId: string }) => {
    if (scope === 'myCreate') return creatorId === user.id
    if (scope === 'myManage') return manages
    return served.has(customerId)
  }
}
