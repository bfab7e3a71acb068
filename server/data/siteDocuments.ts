/*
 * Seeds the documents that sites send for approval, together with their approval processes. A kind
 * describes what differs between documents, and one generic function turns it into a collection:
 * it picks the sites, finds the person who files, draws an age and a state, and seeds a process
 * that matches. The same function listens for decisions and writes them back to the stored
 * document. Four kinds have fields of their own and are exported; a loop at the end registers the
 * remaining audit types with the common fields alone.
 */
import type { AuditType } from '../../src/api/approval.ts'
import type {
  InspectionRecord,
  PostponeRequest,
  ProjectFeedRecord,
  RectificationNotice,
  StopResumeRecord,
} from '../../src/api/siteRecord.ts'
import { collection, type Database } from '../database.ts'
import { onDecided, seedProcess, withSeededProcesses, type Process } from '../processes.ts'
import type { Random } from '../random.ts'
import { auditTypes, processDefinitions } from './auditTypes.ts'
import { projects } from './customers.ts'
import { dictionaries } from './dictionaries.ts'
import { siteTasks, type PlanNode } from './plan.ts'
import { FINISHED, STOPPED, type Project } from './projects.ts'
import { staff } from './staff.ts'
import { teamMembers } from './team.ts'

/** How long ago documents were saved at most, in days; those of finished sites are older. */
const OLDEST = 45
/** Up to this age most of them still wait for their approval. */
const FRESH = 3

interface Kind<Fields> {
  /**
   * Also names the collection and the decisions that the documents listen to.
   */
  auditType: AuditType
  /** Ends the documents' ids; messages name some of them. */
  suffix: string
  /** Whose work it is to save them. */
  starter?: 'PROJECT_MANAGER' | 'SALES_PERSON' | 'DESIGNER'
  /** Whether a site has such a document. */
  occurs: (random: Random, site: Project) => boolean
  /**
   * Gets the site's current node and the time of saving, so that pictures and dates fit the
   * document.
   */
  fields: (random: Random, node: PlanNode, savedAt: number) => Fields
}

/**
 * Of the documents up to three days old, 85 in 100 are still open. The others split into 85 %
 * passed, 10.5 % rejected and 4.5 % cancelled, since the last draw divides only the remaining 15
 * %.
 */
function stateAt(random: Random, age: number): Process['state'] {
  if (age <= FRESH && random.chance(0.85)) return 'auditing'
  return random.chance(0.85) ? 'pass' : random.chance(0.7) ? 'nopass' : 'cancel'
}

/** The documents of one kind, at most one a site, with the approvals that they have been through. */
function documents<Fields extends object>(kind: Kind<Fields>) {
  // An explicit undefined for the starter also falls back to the project manager, which the loop
  // at the end relies on.
  const { auditType, suffix, starter = 'PROJECT_MANAGER', occurs, fields } = kind
  const documentFor = (db: Database, random: Random, site: Project): ProjectFeedRecord & Fields => {
    // The site must have a member in the starter's role and that member must be on the staff; both
    // are asserted, and a gap throws while the collection is being filled.
    const member = teamMembers(db).find(({ projectId, userType }) => projectId === site.id && userType === starter)!
    const user = staff(db).find(({ id }) => id === member.userId)!
    // Gives 0 to 45 days for a running site and 45 to 90 for a finished one.
    const age = random.whole(0, OLDEST) + (site.constructionStatus === FINISHED ? OLDEST : 0)
    const saved = db.day(-age, random.whole(8, 18), random.whole(0, 59))
    // With an age of 0 the drawn hour may still lie ahead today. The cap moves such a document to
    // between 2 and 200 minutes ago.
    const createTime = Math.min(saved, Date.now() - random.whole(2, 200) * 60_000)
    // The business key is also the record's id below; a decision finds its document by it. One
    // suffix for each kind suffices because a site has at most one document of a kind.
    const document = { auditType, businessKey: site.id + suffix, customerId: site.customerId, projectId: site.id }
    const state = stateAt(random, age)
    // The plan supplies the node that the document is about: the last one with a truthy status, or
    // the first if none has begun.
    const plan = siteTasks(db, site.id)
    // The kind's fields are spread first, so the common ones win over a field of the same name.
    const record = {
      ...fields(random, plan.findLast(({ status }) => status) ?? plan[0]!, createTime),
      id: document.businessKey,
      projectId: site.id,
      createTime,
      creator: user.name,
      creatorId: user.id,
      avatar: user.avatar,
    }
    // Small companies approve only what costs money.
    if (!processDefinitions(db, auditType).length) return { ...record, auditStatus: 'auto_pass', processInstanceId: '' }
    // The process is seeded with the same state and time as the document, so both tell the same
    // story.
    return { ...record, auditStatus: state, processInstanceId: seedProcess(db, user, document, state, createTime) }
  }
  const read = collection(auditType, (db, random) =>
    projects(db)
      .filter((site) => occurs(random, site))
      .map((site) => documentFor(db, random, site)),
  )
  withSeededProcesses(read)
  // Form data is merged before the status, so a field called auditStatus in the form cannot
  // replace the decision. A key without a document is ignored.
  onDecided(auditType, (db, businessKey, auditStatus, formData) => {
    const document = read(db).find(({ id }) => id === businessKey)
    if (document) Object.assign(document, formData, { auditStatus })
  })
  return read
}

const often = () => true
const sometimes = (random: Random) => random.chance(0.3)

/**
 * The picture is chosen by the node's type, so each type that occurs needs an image of that name.
 */
const photo = ({ nodeType, name }: PlanNode) => ({
  name: `${name}.png`,
  suffix: '.png',
  path: `VELK/images/sites/${nodeType}.png`,
})
/**
 * The dictionary must exist under the prefixed name; the assertion hides a missing one until an
 * entry is picked.
 */
const labels = (dictionary: string) => dictionaries[`root_erp_${dictionary}`]!

/**
 * The type argument leaves out the common record fields, because documents adds them.
 */
export const inspections = documents<Omit<InspectionRecord, keyof ProjectFeedRecord>>({
  auditType: 'PROJECT_INSPECTION',
  suffix: '66',
  occurs: sometimes,
  fields: (random, node) => ({
    inspectionResult: '现场整洁，材料堆放有序，施工符合工艺标准。阳台一处成品保护破损，已要求班组当天补齐。',
    qualifiedConstruction: [photo(node)],
    unqualifiedConstruction: random.chance(0.5) ? [photo(node)] : [],
    qualifiedTechnology: [photo(node), photo(node)],
    unqualifiedTechnology: [],
    qualifiedMaterial: [photo(node)],
    unqualifiedMaterial: [],
    durationInspection: random.chance(0.8) ? 'MEET_THE_SCHEDULE' : 'NOT_MEETING_THE_SCHEDULE',
    panorama: '',
    customerCanLook: true,
    taskInfoList: [{ taskId: node.id, taskName: node.name }],
  }),
})

const FAULTS = [
  ['卫生间墙砖空鼓三处，需要重贴。', '已拆除重贴，复检无空鼓。'],
  ['厨房插座底盒高低不平。', '已重新调平并固定。'],
  ['客厅地面成品保护膜破损。', '已更换保护膜。'],
] as const

/**
 * The date set for the repair is three days after saving. Each fault is a pair of texts, the state
 * before and after.
 */
export const rectifications = documents<Omit<RectificationNotice, keyof ProjectFeedRecord>>({
  auditType: 'RECTIFICATION',
  suffix: '67',
  occurs: sometimes,
  fields: (random, node, savedAt) => ({
    status: 2,
    rectificationDate: savedAt + 3 * 86_400_000,
    receiverList: [{ receiverId: '', receiverName: '王水根' }],
    rectificationItemList: random.some(FAULTS, 2).map(([beforeContent, afterContent]) => ({
      beforeContent,
      beforeAttachmentList: [photo(node)],
      afterContent,
      afterAttachmentList: [photo(node)],
    })),
    customerCanLook: true,
    taskInfoList: [{ id: node.id, name: node.name }],
  }),
})

export const stops = documents<Omit<StopResumeRecord, keyof ProjectFeedRecord>>({
  auditType: 'STOP_WORK',
  suffix: '5',
  // A stopped site needs such a document to explain its state, while the others have one in 15 of
  // 100 cases.
  occurs: (random, site) => site.constructionStatus === STOPPED || random.chance(0.15),
  // Keeps the value of the dictionary entry as the reason, whereas a postponement keeps the label.
  // The return date is one day after saving.
  fields: (random, node, savedAt) => ({
    reason: random.pick(labels('project_stop_work_reason')).value,
    stopReturnDate: savedAt + 86_400_000,
    description: '尊敬的业主，因现场条件暂不具备，您的工地将暂时停工，复工时间会提前与您确认。',
    attachments: [photo(node)],
  }),
})

export const postponements = documents<Omit<PostponeRequest, keyof ProjectFeedRecord>>({
  auditType: 'PROJECT_TASK_DELAY',
  suffix: '63',
  occurs: often,
  // About half are signed, with the time of saving as the time of signing; the others have no
  // signature object at all.
  fields: (random, node, savedAt) => ({
    nodeId: node.id,
    taskId: '',
    nodeInfo: { name: node.name },
    delayType: 1,
    delayDay: random.whole(2, 9),
    delayReason: random.pick(labels('delay_reason_type')).label,
    content: '尊敬的业主，因材料到货延迟，工期需要顺延，敬请谅解。',
    visible: 1,
    attachmentList: [photo(node)],
    signaturePicture: random.chance(0.5)
      ? { path: 'VELK/images/people/signature.png', createTime: savedAt }
      : undefined,
  }),
})

/**
 * Matches beginnings, so CONTRACT covers longer types that start with it. The $ limits PROJECT to
 * that exact type, which leaves PROJECT_MATERIAL to the project manager.
 */
const SALES = /^(CONTRACT|RECEIPT|SALE_ORDER|PROJECT$|PROJECT_MEMBER|QUOTATION_SUBMISSION)/
/**
 * A type listed here has a fixed suffix and occurs at each site; the others occur at about three
 * in ten.
 */
const EVERYWHERE: Partial<Record<AuditType, string>> = {
  REQ_FUND: '61',
  CONTRACT: '62',
  SALE_ORDER: '64',
  PROJECT_MATERIAL: '65',
}
/**
 * Types that the loop must skip. The first four already have collections above, and a second
 * registration would repeat them without their fields.
 */
const ELSEWHERE: AuditType[] = [
  ...(['PROJECT_INSPECTION', 'RECTIFICATION', 'STOP_WORK', 'PROJECT_TASK_DELAY'] as const),
  ...(['PROJECT_BROADCAST', 'PROJECT_CHECK', 'OTHER_AUDIT'] as const),
]

// Of the other kinds only the approvals are known.
for (const [index, auditType] of auditTypes.entries()) {
  if (ELSEWHERE.includes(auditType)) continue
  // The fallback suffix counts positions in auditTypes, skipped ones included: index 12 gives
  // '82'. Reordering that list changes these ids. SALES is tested before the QUOTATION prefix, so
  // that QUOTATION_SUBMISSION goes to sales and not to the designer.
  documents({
    auditType,
    suffix: EVERYWHERE[auditType] ?? String(70 + index),
    starter: SALES.test(auditType) ? 'SALES_PERSON' : auditType.startsWith('QUOTATION') ? 'DESIGNER' : undefined,
    occurs: EVERYWHERE[auditType] ? often : sometimes,
    fields: () => ({}),
  })
}
