import type { AuditStatus, AuditType, ProcessStartInfo } from '../src/api/approval.ts'
import { customers, projects } from './data/customers.ts'
import type { Staff } from './data/staff.ts'
import type { Database } from './database.ts'
import { passes } from './filters.ts'
import { cancelProcess, isAgreed, onDecided, startProcess, waitsFor } from './processes.ts'
import { findIn } from './records.ts'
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
  /** It has held once and was corrected since: what followed from it stands, whatever becomes of the correction. */
  hasHeld?: true
}

interface DocumentKind<Stored extends StoredDocument, Form> {
  /** Documents of a kind without one are never approved. */
  auditType?: AuditType | AuditType[]
  /** As which of several a document can be approved; none where the company lets it through. Left out, as any. */
  approvals?: (record: Stored, db: Database) => AuditType[]
  /** About neither a site nor a customer. */
  isInternal?: true
  records: (db: Database) => Stored[]
  /** The operations that the kind has; "GET " in front of a path, where it is not posted to. */
  paths: { page?: string; detail?: string; save?: string[]; remove?: string }
  /** What a form says about its document, which is `known` unless it is new; refuses forms that say too little. */
  toRecord?: (form: Form, call: { db: Database; user: Staff; known?: Stored }) => Partial<Stored>
  /** Approvers may correct it with their decision; what comes of that has to pass as a form does. */
  isCorrected?: true
  /** They save what they correct before they decide. */
  isSavedByApprovers?: true
  /** States in which it holds and can be changed all the same; left out, none. It is then approved anew … */
  changedWhen?: AuditStatus[]
  /** … unless the first approval covers that. */
  keepsApproval?: true
  /** Deleted only once it has been voided. */
  isVoidedFirst?: true
  /** How the service tells a document; left out, as it is stored. */
  show?: (record: Stored, db: Database) => unknown
  /** Whether a saved document still waits to be submitted. */
  isDraft?: (record: Stored) => boolean
  /**
   * Refuses what can't be any more, or not yet: when it is submitted, and again whenever somebody agrees to it, since
   * the world goes on meanwhile.
   */
  refuseOutdated?: (record: Stored, db: Database) => void
  /** What follows as soon as it is submitted; a correction of what has held does nothing again … */
  onSubmit?: (record: Stored, db: Database) => void
  /** … when an approver has corrected it, whoever is to decide next … */
  onCorrect?: (record: Stored, db: Database) => void
  /** … once its approval has passed, or none was needed … */
  onPass?: (record: Stored, db: Database) => void
  /** … when what followed from submitting it was refused or withdrawn … */
  onReturn?: (record: Stored, db: Database) => void
  /** … and when it is deleted. */
  onRemove?: (record: Stored, db: Database) => void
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

/** The site and the customer of a document that names one of them. */
function findSubject(db: Database, { projectId, customerId }: Subject): Subject {
  const site = projects(db).find((entry) => (projectId ? entry.id === projectId : entry.customerId === customerId))
  if (projectId && !site) throw new Refusal('工地不存在')
  if (!site && !customers(db).some(({ id }) => id === customerId)) throw new Refusal('客户不存在')
  return { projectId: site?.id, customerId: site?.customerId ?? customerId }
}

/** Why documents in these states can't be changed. */
const SETTLED: Partial<Record<string, string>> = {
  auditing: '该单据审核中，不能修改',
  pass: '该单据已审核通过，不能修改',
  auto_pass: '该单据已生效，不能修改',
  cancel: '该单据已作废，不能修改',
}

/** In an approval that has not come to its end. */
const isUnderway = ({ auditStatus, processInstanceId }: StoredDocument) =>
  !!processInstanceId && (auditStatus === 'auditing' || auditStatus === 'nopass')

/**
 * Answers the operations of one kind of document and takes it through its approval. Hands out how one is saved, for
 * operations that wrap their form in something else.
 */
export function serveDocuments<Stored extends StoredDocument, Form>(rest: Service, kind: DocumentKind<Stored, Form>) {
  const { records, paths, toRecord, show = (record) => record, isDraft, refuseOutdated, onPass } = kind
  const auditTypes = [kind.auditType ?? []].flat()
  const subjectOf = kind.isInternal ? () => ({}) : findSubject

  /** What is being approved, or holds, stays as it was read. */
  function refuseSettled(db: Database, user: Staff, record: Stored) {
    const { auditStatus = '' } = record
    const mayChange =
      auditStatus === 'auditing'
        ? !isUnderway(record) || (kind.isSavedByApprovers && waitsFor(db, record.processInstanceId!, user))
        : kind.changedWhen?.some((state) => state === auditStatus)
    if (SETTLED[auditStatus] && !mayChange) throw new Refusal(SETTLED[auditStatus])
  }

  /** What saving a document changes in how it stands. */
  function submit(
    db: Database,
    user: Staff,
    record: Stored,
    startInfo?: ProcessStartInfo | null,
  ): Pick<StoredDocument, 'auditStatus' | 'processInstanceId'> {
    if (isUnderway(record) || (kind.keepsApproval && isAgreed(record))) return {}
    if (isDraft?.(record)) return { auditStatus: '', processInstanceId: '' }
    const document = { businessKey: record.id, ...subjectOf(db, record) }
    const processInstanceId = startProcess(db, user, document, kind.approvals?.(record, db) ?? auditTypes, startInfo)
    return { auditStatus: processInstanceId ? 'auditing' : 'auto_pass', processInstanceId }
  }

  function save({ input, db, user }: Call<Form & DocumentForm>) {
    const known = input.id ? findIn(records(db), input.id) : undefined
    const fields = toRecord?.(input, { db, user, known })
    const frame = { id: db.newId(), ...authorOf(user), createTime: Date.now(), auditStatus: '', processInstanceId: '' }
    const next = { ...(known ?? { ...frame, ...subjectOf(db, input) }), ...fields } as Stored
    if (known) refuseSettled(db, user, next)
    // Only orders leave their approval to be drafts again.
    if (known && known.auditStatus !== 'auditing' && isDraft?.(next) && !isDraft(known))
      throw new Refusal('已提交的单据不能再存为草稿')
    if (!isDraft?.(next)) refuseOutdated?.(next, db)
    const state = submit(db, user, next, input.processStartInfo)
    // One that came back goes on in the approval that it is in, unless it has left it.
    if (known && isUnderway(known) && !isUnderway(next)) cancelProcess(db, known.processInstanceId!)
    if (known && isAgreed(known)) next.hasHeld = true
    const record = Object.assign(known ?? next, next, state)
    if (!known) records(db).push(record)
    // What came back counts again once it has been submitted anew.
    if (!isDraft?.(record) && record.auditStatus !== 'nopass' && !record.hasHeld) kind.onSubmit?.(record, db)
    if (state.auditStatus === 'auto_pass') onPass?.(record, db)
    return record.id
  }

  function remove({ input, db }: Call<{ id: string }>) {
    const record = findIn(records(db), input.id)
    if (record.auditStatus === 'auditing') throw new Refusal('审核中的记录不能删除')
    if (kind.isVoidedFirst && record.auditStatus !== 'cancel') throw new Refusal('请先作废该单据')
    if (isUnderway(record)) cancelProcess(db, record.processInstanceId!)
    records(db).splice(records(db).indexOf(record), 1)
    kind.onRemove?.(record, db)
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

  const detail = ({ input, db }: Call<{ id?: string }>) => (input.id ? show(findIn(records(db), input.id), db) : null)

  const serve = <Input>(path: string | undefined, handler: (call: Call<Input>) => unknown) => {
    if (path?.startsWith('GET ')) rest.get(path.slice('GET '.length), handler)
    else if (path) rest.post(path, handler)
  }
  serve(paths.page, page)
  serve(paths.detail, detail)
  serve(paths.remove, remove)
  paths.save?.forEach((path) => serve(path, save))

  for (const auditType of auditTypes) {
    onDecided(auditType, {
      correct(db, user, id, corrections) {
        const known = kind.isCorrected && records(db).find((entry) => entry.id === id)
        return known ? toRecord?.({ ...known, ...corrections } as unknown as Form, { db, user, known }) : undefined
      },
      refuseOutdated(db, id, changes) {
        const record = records(db).find((entry) => entry.id === id)
        try {
          if (record) refuseOutdated?.({ ...record, ...changes }, db)
        } catch (error) {
          const isApproved = record?.auditStatus === 'auditing' && error instanceof Refusal
          throw isApproved ? new Refusal(`${error.message}，请选择不通过`) : error
        }
      },
      follow(db, id, auditStatus, changes) {
        const record = records(db).find((entry) => entry.id === id)
        if (!record) return
        const before = record.auditStatus
        Object.assign(record, changes, { auditStatus })
        if (changes) kind.onCorrect?.(record, db)
        if (auditStatus === 'pass') onPass?.(record, db)
        if (record.hasHeld) return
        if (before === 'nopass' && auditStatus === 'auditing') kind.onSubmit?.(record, db)
        if (before === 'auditing' && (auditStatus === 'nopass' || auditStatus === 'cancel')) kind.onReturn?.(record, db)
      },
    })
  }
  return { save }
}
