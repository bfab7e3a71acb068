import { gifts } from '../data/gifts.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { mentions } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

export function materialArea(rest: Service) {
  rest.get('/material/baseData/selectPage', ({ input }) =>
    pageOf(materialCategories[input.type ?? ''] ?? [], { ...input, pageNo: input.pageNo ?? input.pageNum }),
  )
  rest.post<{ keyword: string; pageNo: number; pageSize: number; typeList: string[] }>(
    '/material/selectPage',
    ({ input }) => {
      const offered = input.typeList.includes('gift') ? gifts : []
      return pageOf(
        offered.filter(({ name, brand, model }) => mentions([name, brand, model], input.keyword)),
        input,
      )
    },
  )
}
