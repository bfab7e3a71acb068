import { collection, type Database } from '../database.ts'
import type { Company } from './companies.ts'

export interface Department {
  id: string
  parentId: string
  name: string
  address: string
  /** Position of a store; empty texts for other departments. */
  lng: string
  lat: string
  store: boolean
}

/** All departments of a company, parents first; the first is the company itself. */
export const departments = collection('departments', ({ company }) => {
  const all: Department[] = []
  const add = (parentId: string, part: Company['departments'][number]) => {
    const { address = company.address, lng = '', lat = '' } = part.store ?? {}
    const id = `${company.id}${String(all.length + 1).padStart(3, '0')}`
    all.push({ id, parentId, name: part.name, address, lng: String(lng), lat: String(lat), store: !!part.store })
    part.parts?.forEach((child) => add(id, child))
  }
  add('0', { name: company.corpName, parts: company.departments })
  return all
})

/** The ids of these departments and of all that belong to them. */
export function withSubdepartments(db: Database, ids: string[]) {
  const inside = new Set(ids)
  for (const { id, parentId } of departments(db)) if (inside.has(parentId)) inside.add(id)
  return [...inside]
}
