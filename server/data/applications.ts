/*
 * Joins each seed to an employee by name and to an approval process by title, then stores it
 * together with the process instance that carries its state. A seed that lacks either partner is
 * left out, so a company too small for `processDefinitions` to offer a process has no
 * applications.
 */
import type { OtherAuditContent } from '../../src/api/otherAudit.ts'
import { collection } from '../database.ts'
import { authorOf, type StoredDocument } from '../documents.ts'
import { seedProcess, type Process } from '../processes.ts'
import { processDefinitions } from './auditTypes.ts'
import { staff } from './staff.ts'

interface Seed {
  name: string
  content: string
  files?: [name: string, path: string][]
  applicant: string
  /**
   * Passed negated to `db.day`, so a larger number lies further back.
   */
  daysAgo: number
  state: Process['state']
}

const SEEDS: Seed[] = [
  {
    name: '费用报销',
    content: '上月工地材料搬运费共860元，含翡翠城、蓝庭两处工地，发票见附件。',
    files: [['搬运费发票.pdf', 'VELK/files/sample.pdf']],
    applicant: '陈立军',
    daysAgo: 1,
    state: 'auditing',
  },
  {
    name: '用章申请',
    content: '与物业签订施工管理协议，需加盖公章两份。',
    files: [['施工管理协议.pdf', 'VELK/files/sample.pdf']],
    applicant: '胡志远',
    daysAgo: 2,
    state: 'auditing',
  },
  { name: '物品领用', content: '申请领用激光水平仪一台。', applicant: '陈立军', daysAgo: 3, state: 'nopass' },
  {
    name: '用章申请',
    content: '门店参加小区团购活动，报名表需加盖公章。',
    applicant: '林晓彤',
    daysAgo: 7,
    state: 'pass',
  },
]

/** What employees have applied for besides their business documents. */
export const applications = collection('applications', (db): (StoredDocument & OtherAuditContent)[] => {
  // Processes match on the exact name, so a renamed seed needs the same name in `APPLICATIONS`.
  // The index in the ids is that of the seed: the third ends in 953 even when an earlier one is
  // dropped.
  const ways = processDefinitions(db, 'OTHER_AUDIT')
  return SEEDS.flatMap(({ name, content, files = [], applicant, daysAgo, state }, index) => {
    const user = staff(db).find((entry) => entry.name === applicant)
    const way = ways.find(({ processName }) => processName === name)
    if (!user || !way) return []
    const id = `${db.company.id}95${index + 1}`
    const createTime = db.day(-daysAgo, 9, 20)
    const document = { auditType: 'OTHER_AUDIT' as const, businessKey: id }
    return {
      ...authorOf(user),
      id,
      name,
      content,
      attachmentList: files.map(([name, path]) => ({ name, path, suffix: '.pdf' })),
      createTime,
      auditStatus: state,
      processInstanceId: seedProcess(db, user, document, state, createTime, way),
    }
  })
})
