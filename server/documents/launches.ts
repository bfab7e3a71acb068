/*
 * Handles the launch of a project, from the salesperson's form to the building site that an
 * approval makes of it. A launch and its site share one id, and a launch counts as a site as soon
 * as projects holds that id. Until then sitesToBe offers a preview built by the same siteFrom that
 * onPass uses. Passing a launch adds the site, sets up its cost control and team, and moves the
 * customer on to construction. Two further routes supply the form with costs and a suggested team.
 */
import type { UserSelectionRecord } from '../../src/api/approval.ts'
import type { MemberGroup, ProjectCostInfo, ProjectInfo } from '../../src/api/project.ts'
import { isAmount } from '../checks.ts'
import { processDefinitions } from '../data/auditTypes.ts'
import { controlCosts } from '../data/contracts.ts'
import { packagePriceOf } from '../data/costControl.ts'
import { customerOf, customers, moveOn, projects, refuseLost } from '../data/customers.ts'
import { newProject, WAITING } from '../data/projects.ts'
import { buildingAmount } from '../data/receipts.ts'
import { assignTeam, teamMembers } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'
import { write } from './seed.ts'

const DAY_MS = 86_400_000
/** From filing a customer to the launch of the project. */
const LAUNCH_DAYS = 45
/**
 * An approval state without an entry here, such as cancel, is told as undefined.
 */
const STATES: Partial<Record<string, ProjectInfo['auditStatus']>> = {
  auditing: 'APPLYING',
  pass: 'PASS',
  nopass: 'REFUSE',
}

/** A project on its way to becoming the site with the same id. */
interface StoredLaunch extends StoredDocument {
  name: string
  customerAddress?: string
  memberList: MemberGroup[]
  constructionMode?: string
  packagePrice?: number | string
}

const isSite = (db: Database, launchId: string) => projects(db).some(({ id }) => id === launchId)

/** Those of the sites that wait for their start, and some that wait for their approval. */
const launches = collection('launches', (db, random): StoredLaunch[] => {
  // Without a process for approving projects there is nobody to wait for, so no waiting launches
  // are seeded. The index counts all customers, not just the matching ones: a customer at position
  // 6 who is at the start node is taken, one at position 7 is not.
  const waiting = processDefinitions(db, 'PROJECT').length
    ? customers(db).filter(({ serviceNode }, index) => serviceNode === 'n_project_start' && index % 3 === 0)
    : []
  // The waiting ones are built like sites but not added to projects, which is why isSite later
  // marks them as auditing and the others as pass.
  const sites = [
    ...waiting.map((customer) => newProject(db, customer, `${customer.id}3`)),
    ...projects(db).filter(({ constructionStatus }) => constructionStatus === WAITING),
  ]
  return write(db, random, {
    auditType: 'PROJECT',
    author: 'SALES_PERSON',
    occasions: sites.map((site) => {
      // A customer filed on day 0 launches on day 45; the cap below keeps recently filed customers
      // from launching in the future.
      const launchedAt = customerOf(db, site.customerId).createTime + LAUNCH_DAYS * DAY_MS
      return { id: site.id, site, at: Math.min(launchedAt, db.day(-1, 15)), later: 0 }
    }),
    fields: ({ site: { id, name, constructionMode } }) => {
      const auditStatus = isSite(db, id) ? ('pass' as const) : ('auditing' as const)
      return { name, constructionMode, memberList: [], auditStatus }
    },
  })
})

/** A launched project as the site that it becomes once it has passed; how it is built is up to its approvers. */
const siteFrom = (db: Database, { id, customerId, name, constructionMode = '', packagePrice }: StoredLaunch) => ({
  ...newProject(db, customerOf(db, customerId), id),
  name,
  constructionMode,
  packagePrice: constructionMode === 'construction_package' ? packagePrice : undefined,
})

/**
 * Every launch without a site is included, whatever its approval state, so a refused one is listed
 * too.
 */
export const sitesToBe = (db: Database) =>
  launches(db)
    .filter(({ id }) => !isSite(db, id))
    .map((launch) => siteFrom(db, launch))

/** What the site's record tells of its launch. */
export function launchOf(db: Database, projectId: string) {
  const launch = launches(db).find(({ id }) => id === projectId)
  if (!launch) return {}
  const { auditStatus = '', processInstanceId, customerAddress } = launch
  // An empty address adds no key at all, so spreading the result over a record leaves an address
  // already there untouched.
  return { auditStatus: STATES[auditStatus], processInstanceId, ...(customerAddress && { customerAddress }) }
}

export function launchArea(rest: Service) {
  // There is no site yet while a launch is submitted or corrected, so the team is assigned to the
  // customer with an empty projectId. onPass assigns again with the real id.
  const assign = ({ customerId = '', memberList }: StoredLaunch, db: Database) =>
    assignTeam(db, { customerId, projectId: '' }, memberList)
  serveDocuments(rest, {
    auditType: 'PROJECT',
    records: launches,
    isCorrected: true,
    paths: { save: ['/projectInfo/save', '/projectInfo/audit/update'] },
    toRecord(form: StoredLaunch, { db, known }) {
      // Both lists are searched, as a launch still under approval has no site yet. A correction
      // skips the refusal, since its own launch would match.
      const isLaunched = [...projects(db), ...launches(db)].some(({ customerId }) => customerId === form.customerId)
      if (!known && isLaunched) throw new Refusal('该客户已发起过项目，请勿重复发起')
      // A form without these two keys keeps the stored values: with 50000 stored and no
      // packagePrice sent, 50000 stays. A price missing from both is checked as 0.
      const { constructionMode, packagePrice } = { ...known, ...form }
      if (!isAmount(packagePrice ?? 0)) throw new Refusal('请输入正确的发包金额')
      const { name, customerAddress, memberList } = form
      return { name, customerAddress, memberList, constructionMode, packagePrice }
    },
    refuseOutdated: ({ customerId }, db) => refuseLost(db, customerId, '发起项目'),
    onSubmit: assign,
    onCorrect: assign,
    // The site keeps the launch's id, so from the unshift on isSite is true and sitesToBe no
    // longer lists it. It must go to the front, because the route for the suggested team takes the
    // first project as the latest.
    onPass(launch, db) {
      const { id: projectId, customerId = '' } = launch
      const site = siteFrom(db, launch)
      projects(db).unshift(site)
      controlCosts(db, site)
      // Whoever serves the customer by now builds there, also who has joined since the launch.
      assignTeam(db, { customerId, projectId }, [])
      customerOf(db, customerId).projectId = projectId
      moveOn(db, customerId, { serviceNode: 'n_construct', customerStatus: 'customer_construct' })
    },
  })

  rest.get('/projectInfo/getProjectCostInfo', ({ input, db }): ProjectCostInfo => {
    const launch = launches(db).find(({ id }) => id === input.id)
    // A price given with the launch wins, even 0; only a missing one falls back to the price
    // worked out for the customer.
    return {
      constructionModes: [],
      costPackagePrice: launch?.packagePrice ?? packagePriceOf(db, launch?.customerId ?? ''),
      decorationTotalAmount: buildingAmount(db, launch?.customerId),
    }
  })

  /** Who builds for the latest customer may well build for the next. */
  rest.post('/user/selection/record/currentUserRecord', ({ db }): UserSelectionRecord[] => {
    const latest = projects(db)[0]
    return teamMembers(db)
      .filter(({ projectId }) => projectId === latest?.id)
      .map(({ userType, userId, userName }) => ({
        selectionType: userType,
        valueList: [{ businessId: userId, businessName: userName }],
      }))
  })
}
