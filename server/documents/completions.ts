/*
 * Handles the report that a site is completed, from the question whether it may be handed in to
 * what its approval changes. A report needs a building site without open nodes, and this is tested
 * when it is submitted and again when somebody agrees to it. Passing ends approvals that have lost
 * their point, marks the site as finished and moves the customer on. The samples follow the same
 * states: finished sites have a passed report, and building sites with all work done have one in
 * approval.
 */
import type { ProjectCompletion } from '../../src/api/project.ts'
import { check } from '../checks.ts'
import { moveOn, projects, siteOf } from '../data/customers.ts'
import { allTasks, DONE, siteTasks } from '../data/plan.ts'
import { BUILDING, FINISHED, refuseIn, STOPPED, WAITING, type Project } from '../data/projects.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { cancelProcess, isAgreed, processes, waitingTask, type Process } from '../processes.ts'
import { Refusal, type Service } from '../service.ts'
import { write } from './seed.ts'

const REMARK_LENGTH = 300
const report = { name: '竣工验收单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }
const photos = ['node_finish', 'node_finish-2', 'node_finish-3'].map((name) => ({
  name: '竣工照片.png',
  suffix: '.png',
  path: `VELK/images/sites/${name}.png`,
}))

type StoredCompletion = StoredDocument & Pick<ProjectCompletion, 'completedDt' | 'remark' | 'attachmentList'>

/**
 * Counts nodes, not tasks: a node with three unfinished tasks adds 1, and one whose tasks are all
 * done adds nothing.
 */
const openNodes = (db: Database, siteId: string) =>
  siteTasks(db, siteId).filter((node) => allTasks([node]).some(({ status }) => status !== DONE)).length

export const completions = collection('completions', (db, random): StoredCompletion[] => {
  const isReported = (site: Project) =>
    site.constructionStatus === FINISHED || (site.constructionStatus === BUILDING && !openNodes(db, site.id))
  return write(db, random, {
    auditType: 'COMPLETED',
    occasions: projects(db)
      .filter(isReported)
      .map((site) => ({ id: `${site.id}94`, site, at: site.finishDt ?? db.day(-1, 17), later: 0 })),
    fields: ({ site, at }) => ({
      completedDt: at,
      remark: '全部节点已完工，现场已清洁，钥匙已移交业主。',
      attachmentList: [report, ...photos],
      auditStatus: site.constructionStatus === FINISHED ? ('pass' as const) : ('auditing' as const),
    }),
  })
})

/**
 * The state of the site is tested before its nodes, so a stopped site is refused for being
 * stopped, however much work is open.
 */
function refuseUnfinished(db: Database, siteId?: string) {
  const site = siteOf(db, siteId)
  refuseIn([WAITING, STOPPED, FINISHED], site, '申请竣工')
  const open = openNodes(db, site.id)
  if (open) throw new Refusal(`还有${open}个节点未完工，不能竣工`)
}

/**
 * Only a report in approval blocks another; one that was returned or has passed does not count
 * here.
 */
function refuseReported(db: Database, siteId?: string) {
  const isReported = completions(db).some(
    ({ projectId, auditStatus }) => projectId === siteId && auditStatus === 'auditing',
  )
  if (isReported) throw new Refusal('竣工报告正在审核中，请勿重复提交')
}

/** On a finished site nobody has to decide another completion, nor to correct what can't be submitted there any more. */
const isOver = (process: Process) =>
  !!waitingTask(process) &&
  (process.auditType === 'COMPLETED' ||
    (process.state === 'nopass' && ['STOP_WORK', 'PROJECT_TASK_DELAY'].includes(process.auditType)))

export function completionArea(rest: Service) {
  // Answers true or refuses with the reason, using the same two tests that a new report meets when
  // it is saved.
  rest.get('/project/completed/canCompleted', ({ input, db }) => {
    refuseUnfinished(db, input.projectId)
    refuseReported(db, input.projectId)
    return true
  })
  rest.get('/project/completed/getByProjectId', ({ input, db }) => {
    // Work may have been taken up again since the report.
    const isFinished = projects(db).some((site) => site.id === input.projectId && site.constructionStatus === FINISHED)
    // New reports are added at the end, so the search from the back finds the latest agreed one. A
    // site that isn't finished is answered with false.
    return isFinished && completions(db).findLast((report) => report.projectId === input.projectId && isAgreed(report))
  })
  serveDocuments(rest, {
    auditType: 'COMPLETED',
    records: completions,
    paths: {
      detail: 'GET /project/completed/info',
      save: ['/projectInfo/completed', '/project/completed/update'],
    },
    toRecord({ projectId, completedDt, remark, attachmentList }: ProjectCompletion, { db, known }) {
      // Only for new reports: a known one that is still in approval would find itself and be
      // refused.
      if (!known) refuseReported(db, projectId)
      // A missing remark counts as empty; 300 characters pass, 301 are refused.
      check([[(remark ?? '').length <= REMARK_LENGTH, `备注不能超过${REMARK_LENGTH}字符`]])
      return { completedDt, remark, attachmentList }
    },
    // If a node is open again by the time an approver agrees, the refusal comes back with the hint
    // to reject the report instead.
    refuseOutdated: ({ projectId }, db) => refuseUnfinished(db, projectId),
    onPass({ projectId, customerId }, db) {
      // Covers only processes of this site that still wait for somebody; other kinds of approval
      // go on.
      for (const process of processes(db))
        if (process.projectId === projectId && isOver(process)) cancelProcess(db, process.id)
      const site = siteOf(db, projectId)
      // `finishDt` becomes the moment of approval, while the date given in the form stays in the
      // report as `completedDt`. From here on `refuseUnfinished` turns down further reports for
      // the site.
      Object.assign(site, { constructionStatus: FINISHED, finishDt: Date.now() })
      moveOn(db, customerId, { serviceNode: 'n_after_sale', customerStatus: 'customer_finish' })
    },
  })
}
