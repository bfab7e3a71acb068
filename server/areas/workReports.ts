/*
 * Works out the figures and lists of a work report from sites, plans and documents at the moment
 * of the request. The reports start from sitesOf, which narrows them to the sites of their reader.
 * Counters of a period then test dates with isWithin, while the counters of states and the lists
 * describe the present and ignore the dates of the query.
 */
import type { RectificationSite, SiteStatusEntry, WorkStatQuery } from '../../src/api/workReport.ts'
import { projects } from '../data/customers.ts'
import { allTasks, delayOf, siteTasks } from '../data/plan.ts'
import { BUILDING, FINISHED, STOPPED, WAITING, type Project } from '../data/projects.ts'
import { scopeFilter } from '../data/scopes.ts'
import type { Database } from '../database.ts'
import { acceptances } from '../documents/acceptances.ts'
import { broadcasts } from '../documents/broadcasts.ts'
import { inspections } from '../documents/inspections.ts'
import { notices, openRectifications } from '../documents/rectifications.ts'
import { reasonOf, stops } from '../documents/stops.ts'
import type { Call, Service } from '../service.ts'

type ReportCall = Call<WorkStatQuery>

/** The sites that the report is about: those that its reader serves or manages. */
function sitesOf({ db, user }: Pick<ReportCall, 'db' | 'user'>) {
  // The two scope filters are made once and then tried on each site. A site that the reader both
  // serves and manages still appears once.
  const [serves, manages] = [scopeFilter(db, user, 'myServe'), scopeFilter(db, user, 'myManage')]
  return projects(db).filter((site) => serves(site) || manages(site))
}

/**
 * Takes the query first and gives back a test for single dates. Both ends of the period count as
 * inside; null, undefined and 0 are outside.
 */
const isWithin =
  ({ startDate, endDate }: WorkStatQuery) =>
  (moment?: number | null) =>
    !!moment && moment >= startDate && moment <= endDate

/** Records of the period, and at how many sites they were made. */
function workOn(sites: Project[], records: { projectId?: string; createTime: number }[], input: WorkStatQuery) {
  const ids = new Set(sites.map(({ id }) => id))
  // A record without a projectId is never in the set, so the assertion on it does no harm. Five
  // records at two sites give a count of 5 and sites of 2.
  const own = records.filter((record) => ids.has(record.projectId!) && isWithin(input)(record.createTime))
  return { count: own.length, sites: new Set(own.map(({ projectId }) => projectId)).size }
}

/**
 * Each number tests another date of the same sites, so one site can count in all three; a site
 * without the date in question is not counted.
 */
function milestones(sites: Project[], input: WorkStatQuery) {
  const within = isWithin(input)
  return {
    openNum: sites.filter(({ startDt }) => within(startDt)).length,
    planFinishNum: sites.filter(({ planFinishDt }) => within(planFinishDt)).length,
    finishNum: sites.filter(({ finishDt }) => within(finishDt)).length,
  }
}

/** What a site is busy with. */
function entryOf(db: Database, { id, name }: Project, duration: number): SiteStatusEntry {
  const nodes = siteTasks(db, id)
  // Picks the first node with status 1, or else the first node of the plan. Within it, the first
  // task that is not at status 2 is taken, or else the first task: statuses 2, 2, 0 give the
  // third. With an empty plan both names stay undefined.
  const node = nodes.find(({ status }) => status === 1) ?? nodes[0]
  const task = node?.childrenList.find(({ status }) => status !== 2) ?? node?.childrenList[0]
  return { projectId: id, projectName: name, nodeName: node?.name, taskName: task?.name, duration }
}

function statusLists(call: ReportCall) {
  const { db } = call
  const sites = sitesOf(call)
  // The delay is worked out once for each site, and both delay lists below pick from the result.
  const delays = sites.map((site) => ({ site, ...delayOf(db, site) }))
  const listOf = (state: number) =>
    delays
      .filter(({ extensionStatus }) => extensionStatus === state)
      .map(({ site, extensionDuration }) => entryOf(db, site, extensionDuration))
  // The lists may overlap: a stopped site that is late appears in a delay list too, because the
  // tests read different fields. In stoplist the duration is that of the stop, not of the delay.
  return {
    doingDelaylist: listOf(1),
    finishDelaylist: listOf(2),
    stoplist: sites
      .filter(({ constructionStatus }) => constructionStatus === STOPPED)
      .map((site) => ({
        ...entryOf(db, site, site.stopWorkDuration),
        stopDescription: reasonOf(stops(db).find(({ id }) => id === site.stopWorkId)),
      })),
  }
}

/**
 * A site is listed while openRectifications finds something for it, with one item for each of its
 * notices. The closing "。" is cut from every text before joining, so "A。" and "B。" become "A；B". A
 * notice without a taskIdList gets an empty nodeNames.
 */
function rectificationList(call: ReportCall): RectificationSite[] {
  const { db } = call
  return sitesOf(call)
    .filter(({ id }) => openRectifications(db, id))
    .map(({ id, name }) => ({
      projectId: id,
      projectName: name,
      itemList: notices(db)
        .filter(({ projectId }) => projectId === id)
        .map(({ taskIdList, rectificationItemList }) => ({
          nodeNames: allTasks(siteTasks(db, id))
            .filter((task) => taskIdList?.includes(task.id))
            .map((task) => task.name)
            .join('、'),
          itemNames: rectificationItemList.map(({ beforeContent = '' }) => beforeContent.replace(/。$/, '')).join('；'),
        })),
    }))
}

/** What project managers and engineering managers have done, day by day, week by week and month by month. */
export function workReportArea(rest: Service) {
  // A project manager can report on that role alone, while every other position gets both types.
  rest.get('/project/workStat/getCurrentMemberTypeList', ({ user }) =>
    user.position.type === 'ProjectManager' ? ['PROJECT_MANAGER'] : ['ENGINEERING_MANAGER', 'PROJECT_MANAGER'],
  )
  rest.post<WorkStatQuery>('/project/workStat/getManagerWork', (call) => {
    const { db, input } = call
    const sites = sitesOf(call)
    const told = workOn(sites, broadcasts(db), input)
    // Sites without a broadcast are sought only among those under construction. With 10 of these,
    // 4 of them with a broadcast, the result is 6. The number in told would not do for this, since
    // it also includes sites in other states.
    const building = sites.filter(({ constructionStatus }) => constructionStatus === BUILDING)
    return {
      ...milestones(sites, input),
      broadcastProject: told.sites,
      unBroadcastProject: building.length - workOn(building, broadcasts(db), input).sites,
      broadcastNum: told.count,
      rectificationNum: workOn(sites, notices(db), input).count,
    }
  })
  rest.post<WorkStatQuery>('/project/workStat/getSeneschalWorkCO', (call) => {
    const { db, input } = call
    const sites = sitesOf(call)
    const [inspected, accepted] = [workOn(sites, inspections(db), input), workOn(sites, acceptances(db), input)]
    return {
      ...milestones(sites, input),
      inspectionProject: inspected.sites,
      inspectionNum: inspected.count,
      deviceInspectionProject: 0,
      deviceInspectionNum: 0,
      checkProject: accepted.sites,
      checkNum: accepted.count,
    }
  })
  rest.post<WorkStatQuery>('/project/workStat/getWorkSummary', (call) => {
    // Finished sites are left out of the counters made from this list. The delay lists come from
    // statusLists, which starts again from all sites of the reader, so finishDelayNum can still
    // include finished ones.
    const sites = sitesOf(call).filter(({ constructionStatus }) => constructionStatus !== FINISHED)
    const inState = (state: number) => sites.filter(({ constructionStatus }) => constructionStatus === state).length
    const { doingDelaylist, finishDelaylist } = statusLists(call)
    return {
      doingNum: inState(BUILDING),
      waitNum: inState(WAITING),
      stopNum: inState(STOPPED),
      toBeRectificationNum: sites.filter(({ id }) => openRectifications(call.db, id)).length,
      doingDelayNum: doingDelaylist.length,
      finishDelayNum: finishDelaylist.length,
    }
  })
  rest.post<WorkStatQuery>('/project/workStat/completionProgress', (call) => {
    const { planFinishNum, finishNum } = milestones(sitesOf(call), call.input)
    return { planFinishNum, finishNum }
  })
  // This function and the next take the whole call, so they can serve as handlers themselves.
  rest.post<WorkStatQuery>('/project/workStat/constructionStatusList', statusLists)
  rest.post<WorkStatQuery>('/project/workStat/rectificationList', rectificationList)
}
