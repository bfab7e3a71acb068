import { dictionariesOf } from '../data/dictionaries.ts'
import { enumerations } from '../data/enumerations.ts'
import type { Database } from '../database.ts'
import type { Service } from '../service.ts'

function byType(db: Database, types: string[] = []) {
  const dictionaries = dictionariesOf(db)
  return Object.fromEntries(types.map((type) => [type, dictionaries[type] ?? []]))
}

export function dictionaryArea(rest: Service) {
  rest.open.post<{ typeList?: string[] }>('/dict/selectDictTreeByType', ({ input, db }) =>
    Object.entries(byType(db, input.typeList)).map(([code, children]) => ({ code, children })),
  )
  rest.open.get('/dict/enums', () => enumerations)

  for (const path of [
    '/foreigntrade/anonymous/dict/selectDictMapByCon',
    '/ucenterapi/internal/dict/selectDictMapByCon',
  ]) {
    rest.open.post<{ dictTypeList?: string[] }>(path, ({ input, db }) => byType(db, input.dictTypeList))
  }
  rest.open.get(
    '/kovabase/internal/dictHierarchy/getDictHierarchyCacheList',
    ({ input, db }) => dictionariesOf(db)[input.type!] ?? [],
  )
}
