import type { ProjectCompletion } from '../../src/api/project.ts'
import { check } from '../checks.ts'
import { moveOn, projects, siteOf } from '../data/customers.ts'
import { BUILDING, FINISHED } from '../data/projects.ts'
import { collection } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { isAgreed } from '../processes.ts'
import type { Service } from '../service.ts'
import { write } from './seed.ts'

const REMARK_LENGTH = 300
/** From so much of the building time on, a site may be reported as done. */
const ALMOST = 0.85
const report = { name: '竣工验收单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }
const photos = ['node_finish', 'node_finish-2', 'node_finish-3'].map((name) => ({
  name: '竣工照片.png',
  suffix: '.png',
  path: `VELK/images/sites/${name}.png`,
}))

type StoredCompletion = StoredDocument & Pick<ProjectCompletion, 'completedDt' | 'remark' | 'attachmentList'>

export const completions = collection('completions', (db, random): StoredCompletion[] => {
  const isReported = ({ constructionStatus, currentDuration, expectedDuration }: ReturnType<typeof projects>[number]) =>
    constructionStatus === FINISHED || (constructionStatus === BUILDING && currentDuration / expectedDuration > ALMOST)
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

export function completionArea(rest: Service) {
  rest.get('/project/completed/getByProjectId', ({ input, db }) =>
    completions(db).findLast((report) => report.projectId === input.projectId && isAgreed(report)),
  )
  serveDocuments(rest, {
    auditType: 'COMPLETED',
    records: completions,
    paths: {
      detail: 'GET /project/completed/info',
      save: ['/projectInfo/completed', '/project/completed/update'],
    },
    toRecord({ completedDt, remark, attachmentList }: ProjectCompletion) {
      check([[(remark ?? '').length <= REMARK_LENGTH, `备注不能超过${REMARK_LENGTH}字符`]])
      return { completedDt, remark, attachmentList }
    },
    onPass({ projectId, customerId }, db) {
      const site = siteOf(db, projectId)
      Object.assign(site, { constructionStatus: FINISHED, finishDt: Date.now() })
      moveOn(db, customerId, { serviceNode: 'n_after_sale', customerStatus: 'customer_finish' })
    },
  })
}
