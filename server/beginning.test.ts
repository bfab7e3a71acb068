// @vitest-environment node
import { expect, it } from 'vitest'
import { findFile } from './areas/bucket.ts'
import { households, houseNumOf } from './data/canvassing.ts'
import { customers, projects } from './data/customers.ts'
import { contracts } from './data/contracts.ts'
import { receipts } from './data/receipts.ts'
import { Group } from './database.ts'
import './index.ts'

const group = new Group('')
const companies = group.databases

it('names only pictures, films and papers that are there', () => {
  companies.forEach((db) => db.begin())
  const records = JSON.stringify(companies.flatMap((db) => [...db.records.values()]))
  const files = new Set(records.match(/VELK\/[\w./-]+\.\w+/g))
  expect(files.size).toBeGreaterThan(100)
  expect([...files].filter((file) => !findFile(group, file))).toEqual([])
})

it('begins with nothing from the future or the night, and with one site at each entrance', () => {
  for (const db of companies) {
    const hours = [...contracts(db), ...receipts(db)].map(({ createTime }) => new Date(createTime).getHours())
    expect(Math.min(...hours)).toBeGreaterThanOrEqual(9)
    expect(Math.max(...hours)).toBeLessThanOrEqual(20)
    const written = [...db.records.values()]
      .flat()
      .map((record) => Number((record as { createTime?: number }).createTime))
    expect(written.filter((at) => at > Date.now())).toEqual([])
    const names = projects(db).map(({ name }) => name)
    expect(new Set(names).size).toBe(names.length)
  }
})

it('knows every customer at the door of the home that is on file', () => {
  for (const db of companies) {
    const doors = households(db).filter(({ ccustomerId }) => ccustomerId)
    const homes = doors.map((door) => [door.ccustomerId, door.realEstateName + houseNumOf(door)])
    expect(Object.fromEntries(homes)).toEqual(
      Object.fromEntries(customers(db).map(({ id, houseProjectName, houseNum }) => [id, houseProjectName + houseNum])),
    )
  }
})
