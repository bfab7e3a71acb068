/*
 * Serves the library of works for quotations: room templates with their usual works, a work's
 * procedure, technology and materials, and the catalogues to pick other materials from. Routes
 * about a single work go through find, which turns an unknown id into a Refusal. The catalogue ids
 * that catalogListById hands out come back to materialList as catalogId.
 */
import type { MaterialQuery } from '../../src/api/quota.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { auxiliaryMaterials } from '../data/materials.ts'
import { asQuotaMaterial, findQuota, materialsOf, technologyOf, tradesOf } from '../data/quotaLibrary.ts'
import { roomTemplates, usualQuotas } from '../data/roomTemplates.ts'
import { findIn } from '../records.ts'
import { Refusal, type Service } from '../service.ts'

/**
 * Throws instead of returning undefined, so callers can pass the result on without a check.
 */
function find(id?: string) {
  const work = findQuota(id)
  if (!work) throw new Refusal('定额项不存在或已删除')
  return work
}

/** The works that quotations are made of, with the materials that they take. */
export function quotaArea(rest: Service) {
  // The trades are derived from the categories of the very works listed, so the two lists in the
  // answer agree.
  rest.get('/quotation/space/info', ({ input }) => {
    const template = findIn(roomTemplates, input.id, '空间模板不存在或已删除')
    const workList = usualQuotas(template.spaceType)
    return { ...template, workList, workProjectList: tradesOf(workList.map(({ category }) => category)) }
  })
  rest.get('/quotation/work/getProcedureWork', ({ input }) => find(input.quotationWorkId))
  rest.get('/quotation/work/procedureMaterialList', ({ input }) =>
    materialsOf(find(input.quotationWorkId), {}).map(asQuotaMaterial),
  )
  rest.get('/technology/dict/list', ({ input }) => technologyOf(find(input.businessId)))
  rest.get('/quotation/work/catalogListById', ({ input }) => {
    // A set, as several materials can share a category. The catalogues keep the order of
    // materialCategories, not that of the materials.
    const used = new Set(materialsOf(find(input.quotationWorkId), {}).map(({ categoryId }) => categoryId))
    return materialCategories
      .assistCategory!.filter(({ id }) => used.has(id))
      .map(({ id, name }) => ({ relationId: id, catalogNamePath: `辅材/${name}` }))
  })
  rest.post<MaterialQuery>('/quotation/work/materialList', ({ input }) => {
    const { quotationWorkId, labelList, relationType, catalogId } = input
    // Turns labels into a lookup: [{ name: 'a', valueName: 'b' }] becomes { a: 'b' }. Of a
    // repeated name the last value stays.
    const chosen = Object.fromEntries(labelList.map(({ name, valueName }) => [name, valueName]))
    // By catalogue, the work and its labels play no part and the id is not looked up; otherwise
    // the chosen labels decide among the work's materials.
    const materials =
      relationType === 'material_catalog'
        ? auxiliaryMaterials.filter(({ categoryId }) => categoryId === catalogId)
        : materialsOf(find(quotationWorkId), chosen)
    return materials.map(asQuotaMaterial)
  })
}
