import { customers, moveOn } from '../data/customers.ts'
import { drawings, drawnBy, stageAfter, updatedBy } from '../data/drawings.ts'
import { importantFiles } from '../data/importantFiles.ts'
import { filedBy, selectionPapers } from '../data/selectionPapers.ts'
import type { Staff } from '../data/staff.ts'
import { tips, writtenBy } from '../data/tips.ts'
import type { Database } from '../database.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

interface Filed {
  id: string
  customerId: string
}

interface FiledKind<Stored> {
  records: (db: Database) => Stored[]
  /** What the service notes down itself on a new record … */
  signNew: (user: Staff) => object
  /** … and on one that was changed. */
  signChange?: (user: Staff) => object
  /** What follows once it has been saved. */
  onSave?: (record: Stored, db: Database) => void
}

/** Reads and writes the records of one kind, the newest first; answers how to find one. */
function serveFiled<Stored extends Filed>(rest: Service, path: string, kind: FiledKind<Stored>) {
  const { records, signNew, signChange, onSave } = kind
  const find = (db: Database, id?: string) => findIn(records(db), id)

  rest.get(`${path}/info`, ({ input, db }) => find(db, input.id))
  rest.post<Stored>(`${path}/save`, ({ input, db, user }) => {
    if (!customers(db).some(({ id }) => id === input.customerId)) throw new Refusal('客户不存在')
    const record = { ...input, ...signNew(user), id: db.newId() }
    records(db).unshift(record)
    onSave?.(record, db)
  })
  rest.post<Stored>(`${path}/update`, ({ input, db, user }) => {
    const record = Object.assign(find(db, input.id), input, signChange?.(user))
    onSave?.(record, db)
  })
  return find
}

/** The same for what each author changes and deletes themselves. */
function serveSigned<Stored extends Filed & { createTime: number }>(
  rest: Service,
  path: string,
  records: (db: Database) => Stored[],
) {
  const find = serveFiled<Stored>(rest, path, { records, signNew: writtenBy })
  rest.get(`${path}/page`, ({ input, db }) => {
    const ofCustomer = records(db).filter(({ customerId }) => customerId === input.customerId)
    return pageOf(
      ofCustomer.sort((one, other) => other.createTime - one.createTime),
      input,
    )
  })
  rest.post<{ id: string }>(`${path}/delete`, ({ input, db }) => {
    records(db).splice(records(db).indexOf(find(db, input.id)), 1)
  })
}

/** Papers for what the customer selects. The owner sees of them what is meant for owners. */
function selectionPaperArea(rest: Service) {
  const path = '/customer/material/information'
  const find = serveFiled(rest, path, { records: selectionPapers, signNew: filedBy })
  rest.post<{ customerId: string }>(`${path}/list`, ({ input, db, user }) => {
    const isOwner = customers(db).some(({ id, tel }) => id === input.customerId && tel === user.phone)
    return selectionPapers(db).filter(
      ({ customerId, customerCanLook }) => customerId === input.customerId && (customerCanLook || !isOwner),
    )
  })
  rest.post<{ id: string }>(`${path}/delete`, ({ input, db }) => {
    selectionPapers(db).splice(selectionPapers(db).indexOf(find(db, input.id)), 1)
  })
}

/** What is filed for a customer: notes, important files, drawings and papers for the selection. */
export function dossierArea(rest: Service) {
  selectionPaperArea(rest)
  serveSigned(rest, '/customer/tip', tips)
  serveSigned(rest, '/customer/file', importantFiles)

  const findDrawing = serveFiled(rest, '/customer/draw', {
    records: drawings,
    signNew: (user) => drawnBy(user),
    signChange: updatedBy,
    onSave: ({ customerId, type }, db) => moveOn(db, customerId, { serviceNode: stageAfter(type) }),
  })
  rest.get('/customer/draw/list', ({ input, db }) =>
    drawings(db).filter(({ customerId, deleted }) => customerId === input.customerId && !deleted),
  )
  rest.get('/customer/draw/delete', ({ input, db }) => {
    findDrawing(db, input.id).deleted = true
  })
}
