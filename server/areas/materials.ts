import { materialCategories } from '../data/materialCategories.ts'
import { pageOf, type Service } from '../service.ts'

export function materialArea(rest: Service) {
  rest.get('/material/baseData/selectPage', ({ input }) =>
    pageOf(materialCategories[input.type ?? ''] ?? [], { ...input, pageNo: input.pageNo ?? input.pageNum }),
  )
}
