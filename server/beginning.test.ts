// @vitest-environment node
import { expect, it } from 'vitest'
import { addAmounts } from '../src/core/money.ts'
import { findFile } from './areas/bucket.ts'
import { households, houseNumOf } from './data/canvassing.ts'
import { customers, projects } from './data/customers.ts'
import { contracts } from './data/contracts.ts'
import { buildingContracts, paidFor, receipts } from './data/receipts.ts'
import { Group } from './database.ts'
import './index.ts'
import { isAgreed } from './processes.ts'

/**
 * The tests share these database instances: the first one calls begin() on them, and the later
 * ones read the same records without calling it again.
 */
const group = new Group('')
const companies = group.databases

it('names only pictures, films and papers that are there', () => {
  companies.forEach((db) => db.begin())
  const records = JSON.stringify(companies.flatMap((db) => [...db.records.values()]))
  // Searching the serialised text finds a path however deep in a record it sits. A match such as
  // VELK/images/homes/home-1.jpg runs up to its extension, and the Set keeps repeated paths once.
  const files = new Set(records.match(/VELK\/[\w./-]+\.\w+/g))
  // Without this, a pattern that matches nothing would let the next check pass on an empty list.
  expect(files.size).toBeGreaterThan(100)
  expect([...files].filter((file) => !findFile(group, file))).toEqual([])
})

it('begins with nothing from the future or the night, and with one site at each entrance', () => {
  for (const db of companies) {
    // getHours() answers in the time zone of the running process. Both bounds are inclusive, so
    // 9:00 and 20:59 pass, while 8:59 and 21:00 fail.
    const hours = [...contracts(db), ...receipts(db)].map(({ createTime }) => new Date(createTime).getHours())
    expect(Math.min(...hours)).toBeGreaterThanOrEqual(9)
    expect(Math.max(...hours)).toBeLessThanOrEqual(20)
    const written = [...db.records.values()]
      .flat()
      .map((record) => Number((record as { createTime?: number }).createTime))
    // A record without a createTime turns into NaN here, which is not greater than anything and so
    // drops out.
    expect(written.filter((at) => at > Date.now())).toEqual([])
    const names = projects(db).map(({ name }) => name)
    expect(new Set(names).size).toBe(names.length)
  }
})

it('knows every customer at the door of the home that is on file', () => {
  for (const db of companies) {
    const doors = households(db).filter(({ ccustomerId }) => ccustomerId)
    const homes = doors.map((door) => [door.ccustomerId, door.realEstateName + houseNumOf(door)])
    // Keyed by customer id, the comparison ignores order but fails for a customer without a door
    // as well as for a door whose customer is not on file.
    expect(Object.fromEntries(homes)).toEqual(
      Object.fromEntries(customers(db).map(({ id, houseProjectName, houseNum }) => [id, houseProjectName + houseNum])),
    )
  }
})

it('has everybody sign before they pay and before the work begins, and pay what they owe', () => {
  for (const db of companies) {
    const faults = customers(db).flatMap(({ id, customerStatus, isReceiptCompleted, projectId }) => {
      const own = <Entry extends { customerId?: string }>(entries: Entry[]) =>
        entries.filter(({ customerId }) => customerId === id)
      // Without a building contract the signing lies at Infinity, so any receipt or start of work
      // counts as too early.
      const signedAt = buildingContracts(db, id)[0]?.createTime ?? Infinity
      const owed = addAmounts(own(contracts(db).filter(isAgreed)).map(({ receivableAmount }) => receivableAmount))
      const paid = paidFor(db, id)
      const startDt = projects(db).find((site) => site.id === projectId)?.startDt
      // Customers with only a deposit are exempt from the first two rules. The flag must be true
      // for 1000 owed and 1000 paid, but false for 0 and 0.
      return Object.entries({
        'paid before signing':
          customerStatus !== 'customer_deposit' && own(receipts(db)).some(({ createTime }) => createTime < signedAt),
        'paid too much': customerStatus !== 'customer_deposit' && paid > owed,
        'counts as paid': isReceiptCompleted !== (owed > 0 && paid === owed),
        'built before signing': !!startDt && startDt < signedAt,
      }).flatMap(([fault, isSo]) => (isSo ? `${id} ${fault}` : []))
    })
    expect(faults).toEqual([])
  }
})
