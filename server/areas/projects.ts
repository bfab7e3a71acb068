/*
 * Serves construction sites as lists, details and counts, along with their teams. withOwner joins
 * a project with its customer, delay, launch and team, and the filters read that joined record, so
 * the join has to come first. A list request picks its set of sites, joins, filters and pages
 * them, and adds pictures last. Sites that still wait for their launch take part where one
 * customer's sites or a single site are asked for, but not in the scoped lists and counts.
 */
import { customerOf, projects } from '../data/customers.ts'
import { departments, withSubdepartments } from '../data/departments.ts'
import { delayOf } from '../data/plan.ts'
import { BUILDING, FINISHED, STOPPED, WAITING, type Project } from '../data/projects.ts'
import { handoverOf } from '../data/receipts.ts'
import { scopeFilter, type DisplayScope } from '../data/scopes.ts'
import { drawingsOf, informationOf } from '../data/siteInformation.ts'
import type { Staff } from '../data/staff.ts'
import { stages } from '../data/stages.ts'
import { guideOf, teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import { launchOf, sitesToBe } from '../documents/launches.ts'
import { openRectifications } from '../documents/rectifications.ts'
import { waitsForStore } from '../documents/signing.ts'
import { mentions, passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, type Service } from '../service.ts'
import { maskPhone } from './customers.ts'

interface ProjectQuery {
  pageNo: number
  pageSize: number
  tableType?: string
  searchKeyWord?: string
  deptIdList?: string[]
  projectDisplayScope?: DisplayScope
  /** Asks for the sites of the whole company. */
  tenantId?: string
  /**
   * Further filters arrive under their own names and are read by matchesProjectFilters, so a
   * misspelt one is not caught by the type.
   */
  [filter: string]: unknown
}

const STATUS_NAMES: Record<number, string> = {
  [WAITING]: '待开工',
  [BUILDING]: '施工中',
  [FINISHED]: '已竣工',
  [STOPPED]: '停工',
}

/** A site as lists and the detail show it: with its owner, its address and its team. */
export function withOwner(db: Database, project: Project) {
  // Taken first, as the salesman, the address and the masked phone below all derive from this
  // record.
  const customer = customerOf(db, project.customerId)
  const todoRectificationNumber = openRectifications(db, project.id)
  const { region, houseProjectName, houseNum, houseArea, addressLat, addressLng } = customer
  return {
    ...project,
    ...delayOf(db, project),
    contractDeliverDt: handoverOf(db, project.customerId),
    deptName: departments(db).find(({ id }) => id === project.deptId)?.name,
    waitingOutbound: waitsForStore(db, project.id),
    todoRectificationNumber,
    rectificationStatus: todoRectificationNumber ? 'TODO' : project.constructionStatus === BUILDING ? 'DONE' : '',
    salesman: guideOf(db, customer).salesman,
    region,
    houseProjectName,
    houseNum,
    houseArea,
    addressLat,
    addressLng,
    customerName: customer.name,
    customerTel: maskPhone(customer.tel),
    customerStatus: customer.customerStatus,
    customerDemand: customer.customerDemand,
    customerAddress: `${customer.address}${houseProjectName}${houseNum}`,
    isReceiptCompleted: customer.isReceiptCompleted,
    usedDevice: project.deviceBindStatus !== 'NO_BING',
    currentNodeName: stages.find(({ nodeType }) => nodeType === project.currentNodeType)?.name,
    projectMemberList: teamMembers(db).filter(({ projectId }) => projectId === project.id),
    ...launchOf(db, project.id),
  }
}

/** A site as lists with pictures show it. */
export const withPictures = (db: Database, site: ReturnType<typeof withOwner>) => ({
  ...site,
  constructionStatusName: STATUS_NAMES[site.constructionStatus],
  customerDrawList: drawingsOf(db, site),
})

/** The sites, and those that still wait for the approval of their launch. */
const allProjects = (db: Database) => [...projects(db), ...sitesToBe(db)]

/**
 * Runs over projects and not allProjects, so sites whose launch is not yet approved stay out of
 * scoped lists and counts. The result is bare projects; callers that filter by customer fields
 * must put them through withOwner first.
 */
export function projectsInScope(db: Database, user: Staff, scope: unknown, display?: DisplayScope) {
  return projects(db).filter(scopeFilter(db, user, scope, display))
}

/**
 * Needs the record from withOwner, as customerDemand, customerStatus and rectificationStatus are
 * not the project's own. The conditions are joined by "and". customerDemand is one text with
 * commas: 'a,b' becomes ['a', 'b'], so that a filter for 'b' can meet it. Two filters go by other
 * names than their fields: deptIdList for deptId and customerStatusList for customerStatus.
 * Reminders call this with a single filter, so it relies on passes to let a site through where a
 * filter is absent.
 */
export const matchesProjectFilters = (site: ReturnType<typeof withOwner>, query: Record<string, unknown>) =>
  passes(site.customerId, query.customerId) &&
  passes(site.constructionStatus, query.constructionStatus) &&
  passes(site.extensionStatus, query.extensionStatus) &&
  passes(site.deptId, query.deptIdList) &&
  passes(site.waitingOutbound, query.waitingOutbound) &&
  passes(site.customerDemand.split(','), query.customerDemand) &&
  passes(site.currentNodeType, query.currentNodeType) &&
  passes(site.customerStatus, query.customerStatusList) &&
  passes(site.rectificationStatus, query.rectificationStatus) &&
  passes(site.isReceiptCompleted, query.isReceiptCompleted) &&
  passes(site.deviceBindStatus, query.deviceBindStatus) &&
  passes(site.cameraOnlineStatus, query.cameraOnlineStatus) &&
  passes(site.asterisk, query.asterisk)

export function projectArea(rest: Service) {
  rest.post<ProjectQuery>('/projectInfo/page', ({ input, db, user }) => {
    // The widened department list lives in this copy alone; matchesProjectFilters must therefore
    // get query, while the other conditions can read input. The choice of sites below narrows
    // nothing by customer yet: with a customerId it merely opens the whole set, and
    // matchesProjectFilters then keeps that customer's. Of tenantId just its presence counts.
    const query = { ...input, deptIdList: withSubdepartments(db, input.deptIdList ?? []) }
    // Whoever asks for the sites of one customer wants them all.
    const sites = input.customerId
      ? allProjects(db)
      : input.tenantId
        ? projects(db)
        : projectsInScope(db, user, input.tableType, input.projectDisplayScope)
    // Joined before filtering, because the search also looks at the customer's name and address.
    // The key word and the filters all have to match.
    const found = sites
      .map((project) => withOwner(db, project))
      .filter(
        (site) =>
          mentions([site.name, site.customerName, site.customerAddress], input.searchKeyWord) &&
          mentions([site.name, site.houseProjectName], input.houseProjectName) &&
          passes(site.houseProjectName, input.eqHouseProjectName) &&
          passes(informationOf(db, site), input.projectInformationTypeList) &&
          matchesProjectFilters(site, query),
      )
    // Paged before withPictures, so that drawings are gathered for the sites of this page and not
    // for everything found.
    const { records, total } = pageOf(found, input)
    return { records: records.map((site) => withPictures(db, site)), total }
  })

  rest.open.get('/projectInfo/info', ({ input, db }) => withOwner(db, findIn(allProjects(db), input.id, '工地不存在')))
  // Many customers have none yet.
  rest.open.get('/projectInfo/info/bycustomerid', ({ input, db }) => {
    // The first match wins, and launched sites come before those still waiting in allProjects.
    const project = allProjects(db).find(({ customerId }) => customerId === input.customerId)
    // With no site the answer is undefined rather than a refusal, unlike the detail above.
    return project && withOwner(db, project)
  })

  rest.post('/projectInfo/constructionStatusCount', ({ input, db, user }) => {
    const sites = projectsInScope(db, user, input.tableType)
    const count = (status: number) => sites.filter(({ constructionStatus }) => constructionStatus === status).length
    // The first entry counts the whole scope under a null status. Object.entries hands the
    // statuses back as text, hence Number: without it, === in count would compare '1' with 1 and
    // find nothing.
    return [
      { constructionStatus: null, constructionStatusName: '全部', constructionStatusCount: sites.length },
      ...Object.entries(STATUS_NAMES).map(([status, constructionStatusName]) => ({
        constructionStatus: Number(status),
        constructionStatusName,
        constructionStatusCount: count(Number(status)),
      })),
    ]
  })
  rest.post('/projectInfo/extensionStatusCount', ({ input, db, user }) => {
    // Delay is counted for sites under construction alone, so these figures do not add up to the
    // total of constructionStatusCount.
    const sites = projectsInScope(db, user, input.tableType).filter((site) => site.constructionStatus === BUILDING)
    // These are bare projects without the joined fields, so delayOf is asked for each. null goes
    // through passes like the numbers do, by the rule that the list's filter follows too.
    return [null, 0, 1, 2].map((extensionStatus) => ({
      extensionStatus,
      extensionStatusCount: sites.filter((site) => passes(delayOf(db, site).extensionStatus, extensionStatus)).length,
    }))
  })

  rest.post<{ customerId?: string; projectId?: string }>('/projectMember/list', ({ input, db }) =>
    teamMembers(db).filter(
      ({ customerId, projectId }) => passes(customerId, input.customerId) && passes(projectId, input.projectId),
    ),
  )
  /** The project manager takes deliveries. */
  rest.post<{ id: string }>('/projectMember/getOneByDefaultType', ({ input, db }) =>
    teamMembers(db).find(({ customerId, userType }) => customerId === input.id && userType === 'PROJECT_MANAGER'),
  )
}
