import { projects } from '../data/customers.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { auxiliaryMaterials, showMaterial } from '../data/materials.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

/** Which categories of auxiliary materials a kind of home needs. */
const templates = Object.entries({
  整装标准下料表: ['水电辅材', '防水辅材', '泥瓦辅材', '木作辅材', '油漆辅材', '五金工具'],
  半包基础下料表: ['水电辅材', '防水辅材', '泥瓦辅材'],
  旧房翻新下料表: ['泥瓦辅材', '油漆辅材', '五金工具'],
}).map(([name, categories], index) => ({ id: `cutting_${index + 1}`, name, categories }))

const PACKAGE = templates[0]!

interface ItemQuery {
  templateId: string
  materialCategoryId?: string
  searchKeyWord?: string
  purchaseMethods?: string
  supplierName?: string
  pageNo: number
  pageSize: number
}

/** What sites are meant to be built with. */
export function cuttingTemplateArea(rest: Service) {
  rest.post('/material/cutting/template/list', () => templates.map(({ id, name }) => ({ id, name })))

  rest.get('/material/cutting/template/item/getMaterialCategory', ({ input }) => {
    const named = templates.find(({ id }) => id === input.cuttingTemplateId)?.categories ?? []
    return materialCategories
      .assistCategory!.filter(({ name }) => named.includes(name))
      .map(({ id, name }) => ({ materialCategoryId: id, materialCategoryName: name }))
  })

  rest.post<ItemQuery>('/material/cutting/template/item/page', ({ input }) => {
    const named = templates.find(({ id }) => id === input.templateId)?.categories ?? []
    const items = auxiliaryMaterials
      .filter(({ category, isOffered }) => isOffered && named.includes(category))
      .map((material) => ({ materialId: material.id, materialCO: showMaterial(material) }))
    const found = items.filter(
      ({ materialCO: { name, brand, model, no, categoryId, purchaseMethods, defaultSupplierName } }) =>
        mentions([name, brand, model, no], input.searchKeyWord) &&
        passes(categoryId, input.materialCategoryId) &&
        passes(purchaseMethods, input.purchaseMethods) &&
        passes(defaultSupplierName, input.supplierName),
    )
    return pageOf(found, input)
  })

  // Homes at a price for everything are quoted with what goes into them.
  rest.get('/quotation/scheme/getConfirmVersionQuotationTemplate', ({ input, db }) => {
    const site = projects(db).find(({ customerId }) => customerId === input.customerId)
    if (site?.constructionMode !== 'construction_package') return null
    return { materialCuttingTemplateId: PACKAGE.id, materialCuttingTemplateName: PACKAGE.name }
  })
}
