import { dictionaries } from '../data/dictionaries.ts'
import { enumerations } from '../data/enumerations.ts'
import type { Service } from '../service.ts'

const byType = (types: string[] = []) => Object.fromEntries(types.map((type) => [type, dictionaries[type] ?? []]))

export function dictionaryArea(rest: Service) {
  rest.open.post<{ typeList?: string[] }>('/dict/selectDictTreeByType', ({ input }) =>
    Object.entries(byType(input.typeList)).map(([code, children]) => ({ code, children })),
  )
  rest.open.get('/dict/enums', () => enumerations)

  for (const path of [
    '/foreigntrade/anonymous/dict/selectDictMapByCon',
    '/ucenterapi/internal/dict/selectDictMapByCon',
  ]) {
    rest.open.post<{ dictTypeList?: string[] }>(path, ({ input }) => byType(input.dictTypeList))
  }
  rest.open.get(
    '/kovabase/internal/dictHierarchy/getDictHierarchyCacheList',
    ({ input }) => dictionaries[input.type!] ?? [],
  )
}
