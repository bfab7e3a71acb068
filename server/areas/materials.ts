/*
 * Answers requests for the material catalogue, for the choices its filters offer, and for the
 * templates from which owners pick. The lists, the tree and the base data are built once when the
 * module loads, and the routes filter those shared arrays; the package route alone looks into the
 * database. A list request passes through the text search and the field filters, then through
 * ordering, and is cut into a page last. The template routes reuse the same search and filter
 * helpers on the material held by each template item, so both kinds of list treat a filter alike.
 */
import type {
  Material,
  MaterialAttributes,
  MaterialBaseData,
  MaterialFilter,
  MaterialPageQuery,
} from '../../src/api/material.ts'
import { requirementOf } from '../data/demands.ts'
import { customers } from '../data/customers.ts'
import { gifts } from '../data/gifts.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { catalogue, showMaterial } from '../data/materials.ts'
import { materialTemplates, packages } from '../data/materialTemplates.ts'
import { mentions, passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, type Service } from '../service.ts'

/**
 * Catalogue entries are converted by showMaterial while gifts join as they are. The base data
 * below is derived from this array, so it has to be built first.
 */
const materials = [...catalogue.map(showMaterial), ...gifts]

/**
 * The name also forms the key into materialCategories: assist reads assistCategory, but main reads
 * materialCategory. A kind without such a key gets an empty list of children.
 */
const TYPES = [
  { name: 'main', desc: '主材' },
  { name: 'assist', desc: '辅材' },
  { name: 'gift', desc: '礼品' },
]

/** Where everything lies: the kinds of materials, below them their categories. */
const catalogTree = TYPES.map(({ name, desc }) => ({
  id: `catalog_${name}`,
  namePath: desc,
  children: (materialCategories[`${name === 'main' ? 'material' : name}Category`] ?? []).map((category) => ({
    id: `catalog_${category.id}`,
    namePath: `${desc}/${category.name}`,
  })),
}))

/**
 * Drops undefined and empty strings, then keeps the first occurrence of each value in order: 'a',
 * '', 'b', 'a' becomes 'a', 'b'.
 */
const distinct = (values: (string | undefined)[]) => [...new Set(values.filter((value) => value))] as string[]

/**
 * Brands and units have no records of their own, so their ids come from the order in which they
 * first occur among the materials: the second distinct brand is materialBrand_2. Reordering the
 * materials therefore changes these ids.
 */
const baseData: MaterialBaseData[] = [
  ...(['materialCategory', 'assistCategory'] as const).flatMap((type) =>
    materialCategories[type]!.map((category) => ({ ...category, type })),
  ),
  ...distinct(materials.map(({ brand }) => brand)).map((name, index) => ({
    id: `materialBrand_${index + 1}`,
    name,
    type: 'materialBrand' as const,
    status: 'ENABLE',
  })),
  ...distinct(materials.map(({ unit }) => unit)).map((name, index) => ({
    id: `materialUnit_${index + 1}`,
    name,
    type: 'materialUnit' as const,
    status: 'ENABLE',
  })),
]

/**
 * Each list holds values that really occur among the given materials, so a choice offered on its
 * own matches at least one of them.
 */
const attributesOf = (among: Material[]): MaterialAttributes => ({
  specList: distinct(among.map(({ spec }) => spec)),
  colorList: distinct(among.map(({ color }) => color)),
  producerList: distinct(among.map(({ producer }) => producer)),
  materialList: distinct(among.map(({ material }) => material)),
  brandList: distinct(among.map(({ brand }) => brand)),
})

const isFound = (words: string | undefined, { name, brand, model }: Material) =>
  mentions([name, brand, model], words ?? '')

/** Whether a material is what the filter of a list lets through. */
const matches = (filter: MaterialFilter) => (material: Material) =>
  (['type', 'categoryId', 'purchaseMethods', 'material', 'producer', 'unit', 'color'] as const).every((field) =>
    passes(material[field], filter[field]),
  ) &&
  (['brand', 'spec', 'no', 'model'] as const).every((field) => mentions([material[field]], filter[field] ?? '')) &&
  passes(material.defaultSupplierName, filter.supplierName) &&
  passes(material.type === 'gift' ? '1' : '0', filter.isGift)

/** What a list may be ordered by. */
const FIGURES: Partial<Record<string, (material: Material) => number>> = {
  'm.sales_price': ({ salesPrice = 0 }) => salesPrice,
  'm.stock_num': ({ stockNum = 0 }) => stockNum,
}

/**
 * Orders by the first entry of orderDescs and ignores further ones.
 */
function inOrder(found: Material[], [first]: NonNullable<MaterialPageQuery['orderDescs']> = []) {
  const figure = first && FIGURES[first.col]
  // An omitted order or a column that FIGURES doesn't know leaves the found order untouched.
  if (!figure) return found
  // toSorted is stable and returns a new array, so equal figures keep their order. For prices 30
  // and 50 the difference is -20; desc turns it into 20, which puts 50 first.
  return found.toSorted((one, other) => (figure(one) - figure(other)) * (first.desc ? -1 : 1))
}

interface LibraryQuery extends MaterialFilter {
  keyword?: string
  status?: string
  /**
   * A number used as a flag: anything but 0 narrows the list to main materials.
   */
  allowOwnerSelect?: number
  typeList?: string[]
  orderDescs?: MaterialPageQuery['orderDescs']
  pageNo: number
  pageSize: number
}

/** The catalogue, and the templates of what owners choose from. */
export function materialArea(rest: Service) {
  // The page number may come as pageNo or pageNum, and pageNo wins if both are given. An unknown
  // type pages through an empty list.
  rest.get('/material/baseData/selectPage', ({ input }) =>
    pageOf(materialCategories[input.type ?? ''] ?? [], { ...input, pageNo: input.pageNo ?? input.pageNum }),
  )
  // type and typeList apply together. typeList is one comma-separated string here, so
  // 'materialBrand,materialUnit' lets both types through, whereas the library query takes an
  // array.
  rest.get('/material/baseData/listAndGroup', ({ input }) =>
    baseData.filter(
      ({ type, status }) =>
        passes(type, input.type) && passes(type, input.typeList?.split(',')) && passes(status, input.status),
    ),
  )
  rest.get('/material/getDictData', () => ({ materialTypeList: TYPES }))
  rest.get('/material/catalog/getListTree', () => catalogTree)
  rest.post<{ categoryId: string }>('/material/getMaterialAttrByCategory', ({ input }) =>
    attributesOf(materials.filter(({ categoryId, status }) => categoryId === input.categoryId && status === 'ENABLE')),
  )

  // Everything is filtered and ordered before pageOf cuts the page, as ordering a single page
  // would give wrong neighbours across pages. matches also tests type, which narrows the list in
  // addition to typeList.
  rest.post<LibraryQuery>('/material/selectPage', ({ input }) =>
    pageOf(
      inOrder(
        materials
          .filter(({ type }) => passes(type, input.typeList) && (!input.allowOwnerSelect || type === 'main'))
          .filter(({ status }) => passes(status, input.status))
          .filter((material) => isFound(input.keyword, material))
          .filter(matches(input)),
        input.orderDescs,
      ),
      input,
    ),
  )
  rest.get('/material/getDetailById', ({ input }) => findIn(materials, input.id, '物料不存在或已删除'))

  // An unknown template has no spaces, so the two item routes answer with empty lists instead of
  // refusing.
  const spacesOf = (templateId: string) => materialTemplates.find(({ id }) => id === templateId)?.spaces ?? []
  rest.get('/material/template/getLocalTemplate', () => materialTemplates.map(({ id, name }) => ({ id, name })))
  // categoryId is taken out of the input before matches sees the rest, because here it is compared
  // with the base data id of the template's category and not with the material's own categoryId.
  rest.post<MaterialFilter & { templateId: string; searchKeyWord?: string }>(
    '/material/template/item/list',
    ({ input: { categoryId, ...input } }) =>
      spacesOf(input.templateId).flatMap((space) => {
        // Categories are copied with their filtered children, which leaves the shared template
        // data as it is for the next request. A category that keeps no item is dropped.
        const children = (space.children ?? [])
          .filter((category) => passes(category.materialCategory, input.materialCategory))
          .filter((category) => passes(category.materialCategoryBaseDataId, categoryId))
          .map((category) => ({
            ...category,
            children: category.children!.filter(
              ({ materialCO }) => isFound(input.searchKeyWord, materialCO!) && matches(input)(materialCO!),
            ),
          }))
          .filter((category) => category.children.length)
        // The empty array makes flatMap leave out a space in which nothing was found.
        return children.length ? [{ ...space, children }] : []
      }),
  )
  rest.post<{ templateId: string; materialCategory: string }>(
    '/material/template/item/getMaterialAttrByCategory',
    ({ input }) =>
      attributesOf(
        spacesOf(input.templateId)
          .flatMap(({ children = [] }) => children)
          .filter(({ materialCategory }) => materialCategory === input.materialCategory)
          .flatMap(({ children = [] }) => children.map(({ materialCO }) => materialCO!)),
      ),
  )

  // Those who have bought a package choose from what belongs to it.
  rest.get('/quotation/scheme/selectCustomerSchemeComboList', ({ input, db }) => {
    const customer = customers(db).find(({ id }) => id === input.customerId)
    // An unknown customer gets an empty list, just like one whose requirement is another.
    return customer && requirementOf(customer) === 'overall' ? packages : []
  })
}
