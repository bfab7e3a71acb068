import type { AuditStatus, AuditType, ProcessStartInfo } from '../src/api/approval.ts'
import { customers, projects } from './data/customers.ts'
import type { Staff } from './data/staff.ts'
import type { Database } from './database.ts'
import { passes } from './filters.ts'
import { onDecided, startProcess, withSeededProcesses } from './processes.ts'
import { pageOf, Refusal, type Call, type Service } from './service.ts'

/** What every document has. It belongs to a site, or to a customer who has none yet. */
export interface StoredDocument {
  id: string
  projectId?: string
  customerId?: string
  createTime: number
  creatorId: string
  auditStatus?: AuditStatus | ''
  /** Empty when the document needed no approval. */
  processInstanceId?: string
  /** Whether the customer may see it, as 0 and 1 or as a truth. */
  visible?: number
  customerCanLook?: boolean
  /** Addresses of a panorama, as the kinds call them. */
  allPic?: string
  panorama?: string
}

interface DocumentKind<Stored extends StoredDocument, Form> {
  /** Documents of a kind without one are never approved; where there are several, the approval itself tells which. */
  auditType?: AuditType | AuditType[]
  /** About neither a site nor a customer. */
  isInternal?: true
  records: (db: Database) => Stored[]
  /** The operations that the kind has; "GET " in front of a path, where it is not posted to. */
  paths: { page?: string; detail?: string; save?: string[]; remove?: string }
  /** What a form says about its document, which is `known` unless it is new; refuses forms that say too little. */
  toRecord?: (form: Form, call: { db: Database; user: Staff; known?: Stored }) => Partial<Stored>
  /** What an approver's corrections change; left out, the fields of their names. */
  correct?: (corrections: Record<string, unknown>, record: Stored) => Partial<Stored>
  /** How the service tells a document; left out, as it is stored. */
  show?: (record: Stored, db: Database) => unknown
  /** Whether a saved document still waits to be submitted. */
  isDraft?: (record: Stored) => boolean
  /** What follows as soon as it is submitted … */
  onSubmit?: (record: Stored, db: Database) => void
  /** … and once its approval has passed, or none was needed. */
  onPass?: (record: Stored, db: Database) => void
}

interface Subject {
  projectId?: string
  customerId?: string
}

interface DocumentForm extends Subject {
  id?: string
  processStartInfo?: ProcessStartInfo | null
}

interface DocumentQuery extends Subject {
  pageNo: number
  pageSize: number
  visible?: number
  customerCanLook?: boolean
  auditStatusList?: AuditStatus[]
  allPic?: true
}

export const authorOf = ({ id, name, avatar, position }: Staff) => ({
  creator: name,
  creatorId: id,
  avatar,
  positionName: position.name,
  postName: position.name,
})

function find<Stored extends StoredDocument>(records: Stored[], id?: string) {
  const record = records.find((entry) => entry.id === id)
  if (!record) throw new Refusal('记录不存在或已删除')
  return record
}

/** The site and the customer of a document that names one of them. */
function findSubject(db: Database, { projectId, customerId }: Subject): Subject {
  const site = projects(db).find((entry) => (projectId ? entry.id === projectId : entry.customerId === customerId))
  if (projectId && !site) throw new Refusal('工地不存在')
  if (!site && !customers(db).some(({ id }) => id === customerId)) throw new Refusal('客户不存在')
  return { projectId: site?.id, customerId: site?.customerId ?? customerId }
}

const served = new Set<AuditType>()
export const isServed = (auditType: AuditType) => served.has(auditType)

/**
 * Answers the operations of one kind of document and takes it through its approval. Hands out how one is saved, for
 * operations that wrap their form in something else.
 */
export function serveDocuments<Stored extends StoredDocument, Form>(rest: Service, kind: DocumentKind<Stored, Form>) {
  const { records, paths, toRecord, correct, show = (record) => record, isDraft, onSubmit, onPass } = kind
  const auditTypes = [kind.auditType ?? []].flat()
  const subjectOf = kind.isInternal ? () => ({}) : findSubject

  function submit(db: Database, user: Staff, record: Stored, startInfo?: ProcessStartInfo | null) {
    onSubmit?.(record, db)
    // One that came back goes on in the approval that it is in.
    if (record.processInstanceId && (!startInfo || record.auditStatus === 'nopass')) return
    const isMeant = (auditType: AuditType) => startInfo?.processDefinitionId.startsWith(`${auditType}:`)
    const auditType = auditTypes.find(isMeant) ?? auditTypes[0]
    if (auditType) {
      const document = { auditType, businessKey: record.id, ...subjectOf(db, record) }
      record.processInstanceId = startProcess(db, user, document, startInfo)
      record.auditStatus = record.processInstanceId ? 'auditing' : 'auto_pass'
    }
    if (!record.processInstanceId) onPass?.(record, db)
  }

  function save({ input, db, user }: Call<Form & DocumentForm>) {
    const known = input.id ? find(records(db), input.id) : undefined
    const fields = toRecord?.(input, { db, user, known })
    const frame = { id: db.newId(), ...authorOf(user), createTime: Date.now(), auditStatus: '', processInstanceId: '' }
    const record = Object.assign(known ?? { ...frame, ...subjectOf(db, input) }, fields) as Stored
    if (!known) records(db).push(record)
    if (!isDraft?.(record)) submit(db, user, record, input.processStartInfo)
    return record.id
  }

  function remove({ input, db }: Call<{ id: string }>) {
    const record = find(records(db), input.id)
    if (record.auditStatus === 'auditing') throw new Refusal('审核中的记录不能删除')
    records(db).splice(records(db).indexOf(record), 1)
  }

  function page({ input, db }: Call<DocumentQuery>) {
    const found = records(db).filter(
      (record) =>
        passes(record.projectId, input.projectId) &&
        passes(record.customerId, input.customerId) &&
        passes(record.visible, input.visible) &&
        passes(record.customerCanLook, input.customerCanLook) &&
        passes(record.auditStatus, input.auditStatusList) &&
        (!input.allPic || !!(record.allPic || record.panorama)),
    )
    const { records: shown, total } = pageOf(
      found.sort((one, other) => other.createTime - one.createTime),
      input,
    )
    return { records: shown.map((record) => show(record, db)), total }
  }

  const detail = ({ input, db }: Call<{ id?: string }>) => (input.id ? show(find(records(db), input.id), db) : null)

  const serve = <Input>(path: string | undefined, handler: (call: Call<Input>) => unknown) => {
    if (path?.startsWith('GET ')) rest.get(path.slice('GET '.length), handler)
    else if (path) rest.post(path, handler)
  }
  serve(paths.page, page)
  serve(paths.detail, detail)
  serve(paths.remove, remove)
  paths.save?.forEach((path) => serve(path, save))

  if (auditTypes.length) withSeededProcesses(records)
  for (const auditType of auditTypes) {
    served.add(auditType)
    onDecided(auditType, (db, id, auditStatus, corrections) => {
      const record = records(db).find((entry) => entry.id === id)
      if (!record) return
      Object.assign(record, correct?.(corrections, record) ?? corrections, { auditStatus })
      if (auditStatus === 'pass') onPass?.(record, db)
    })
  }
  return { save }
}
