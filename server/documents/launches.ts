import type { UserSelectionRecord } from '../../src/api/approval.ts'
import type { MemberGroup, ProjectCostInfo, ProjectInfo } from '../../src/api/project.ts'
import { contracts } from '../data/contracts.ts'
import { customers, projects, type Customer } from '../data/customers.ts'
import { newProject, WAITING, type Project } from '../data/projects.ts'
import { assignTeam, teamMembers } from '../data/team.ts'
import { collection, fillAll, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'
import { write } from './seed.ts'

const DAY_MS = 86_400_000
/** From filing a customer to the launch of the project. */
const LAUNCH_DAYS = 45
/** What builders get of a contract. */
const BUILDERS_SHARE = 0.55

/** A project on its way to becoming the site with the same id. */
interface StoredLaunch extends StoredDocument {
  name: string
  customerAddress?: string
  memberList: MemberGroup[]
  constructionMode?: string
  packagePrice?: number | string
}

const customerOf = (db: Database, { customerId }: { customerId?: string }) =>
  customers(db).find(({ id }) => id === customerId)!

function buildersOf(db: Database, customerId: string): MemberGroup[] {
  return teamMembers(db)
    .filter((member) => member.customerId === customerId && !['SALES_PERSON', 'DESIGNER'].includes(member.userType))
    .map(({ userType, userId, userName, postId }) => ({ userType, userList: [{ userId, userName, postId }] }))
}

const launches = collection('launches', (db, random): StoredLaunch[] => {
  const asSite = (customer: Customer) => newProject(db, { ...customer, projectId: `${customer.id}3` })
  const asked = customers(db).filter(({ serviceNode }) => serviceNode === 'n_project_start')
  const sites = [
    ...asked.filter((_, index) => index % 3 === 0).map(asSite),
    ...projects(db).filter(({ constructionStatus }) => constructionStatus === WAITING),
  ]
  return write(db, random, {
    auditType: 'PROJECT',
    author: 'SALES_PERSON',
    // In a hurry, so that the manager decides first.
    definitionId: 'PROJECT:2',
    occasions: sites.map((site) => {
      const filedAt = customerOf(db, site).createTime
      return { id: site.id, site, at: Math.min(filedAt + LAUNCH_DAYS * DAY_MS, db.day(-1, 15)), later: 0 }
    }),
    fields: ({ site: { id, name, customerId, constructionMode } }) => ({
      name,
      constructionMode,
      memberList: buildersOf(db, customerId),
      auditStatus: projects(db).some((site) => site.id === id) ? ('pass' as const) : ('auditing' as const),
    }),
  })
})
