/*
 * Turns a compact table of works into the price list that quotations draw on. While the module
 * loads, each line of text becomes a record with its labels, numbers and cost shares, and the
 * records are indexed by id. The ways of working belong to the trade, not to the single work: from
 * them follow the attributes on offer, the factor on the price and the materials needed. A
 * quotation finds a work by its id and multiplies its unit price by that factor.
 */
import type { QuotaMaterial, QuotaWork, TechnologyAttribute } from '../../src/api/quota.ts'
import { dictionaries } from './dictionaries.ts'
import { auxiliaryMaterials, type Material } from './materials.ts'

/**
 * What the price of a work goes by: a surface of the room, or so many of something in each room. What is only done
 * on request has none.
 */
type Basis = 'floor' | 'ceiling' | 'wall' | number | undefined

export interface LibraryWork extends QuotaWork {
  /**
   * The key of the trade, by which its ways of working are found.
   */
  category: string
  /**
   * Undefined where the table has a dash; a figure there becomes a number, and a word stays the
   * name of a surface.
   */
  basis: Basis
  spaceTypes: string[]
}

/** By trades: name, unit, price, hours for one, basis and the types of rooms. */
const WORKS: Record<string, string[]> = {
  demolition: ['墙体拆除 ㎡ 75 0.5 - livingroom,bedroom,kitchen,restroom,study'],
  plumbing: [
    '强弱电布线 m 42 0.12 floor livingroom,bedroom,study,kitchen',
    '给排水管路 m 68 0.25 8 kitchen,restroom',
    '防水涂刷 ㎡ 85 0.2 floor kitchen,restroom,balcony',
    '灯带安装 m 35 0.2 - livingroom,bedroom,study,cloakroom,balcony',
    '增加插座点位 个 95 0.4 - livingroom,bedroom,study,kitchen,restroom,balcony,cloakroom',
  ],
  masonry: [
    '地砖铺贴 ㎡ 128 0.6 floor livingroom,kitchen,restroom,balcony',
    '墙砖铺贴 ㎡ 138 0.7 wall kitchen,restroom',
    '大理石窗台板 m 260 0.8 - bedroom,livingroom,study',
  ],
  carpentry: [
    '石膏板吊顶 ㎡ 145 0.5 ceiling livingroom',
    '集成吊顶 ㎡ 168 0.3 ceiling kitchen,restroom',
    '背景墙造型 ㎡ 460 2 - livingroom,bedroom,study',
    '窗帘盒 m 88 0.3 - livingroom,bedroom,study',
  ],
  painting: [
    '墙面找平 ㎡ 28 0.15 wall livingroom,bedroom,study,cloakroom',
    '乳胶漆涂刷 ㎡ 36 0.12 wall livingroom,bedroom,study,cloakroom',
    '艺术漆 ㎡ 158 0.4 - livingroom,bedroom',
  ],
  install: [
    '木地板铺装 ㎡ 45 0.25 floor bedroom,study,cloakroom',
    '室内门安装 樘 180 1.5 1 bedroom,study,kitchen,restroom',
    '洁具安装 套 380 3 1 restroom',
  ],
}

/** Ways to do the work of a trade, each with the materials it takes. The first one is the usual, the others cost more. */
const TECHNOLOGIES: Partial<Record<string, Record<string, Record<string, string[]>>>> = {
  plumbing: { 布管方式: { 地面走管: ['PPR冷热水管', '铜芯电线'], 吊顶走管: ['PPR冷热水管', '铜芯电线', '86型暗盒'] } },
  masonry: {
    铺贴工艺: { 水泥砂浆: ['普通硅酸盐水泥', '中砂'], 瓷砖胶薄贴: ['瓷砖胶'] },
    勾缝: { 普通勾缝: [], 美缝: ['美缝剂'] },
  },
  carpentry: { 基层: { 轻钢龙骨: ['石膏板', '轻钢龙骨'], 阻燃板: ['石膏板', '阻燃板'] } },
  painting: {
    面漆: { 净味漆: ['内墙腻子', '净味内墙乳胶漆'], 抗碱底漆加净味漆: ['内墙腻子', '抗碱底漆', '净味内墙乳胶漆'] },
  },
}
/**
 * For each place after the first, and added up rather than multiplied: a third way would cost 0.3
 * more.
 */
const SURCHARGE = 0.15
/** When the company began to list its materials. */
const LISTED_AT = new Date(2025, 2, 3, 9, 30).getTime()
/**
 * For trades without ways to choose from, such as demolition and install.
 */
const OTHER_MATERIALS = ['自攻螺丝', '地面保护膜']

/**
 * Throws for a code that the dictionary lacks. As the list below is built on loading, a new trade
 * or type of room needs its dictionary entry first, or the module doesn't load.
 */
const labelOf = (type: string, code: string) =>
  dictionaries[`root_erp_${type}`]!.find(({ value }) => value === code)!.label
const spaceTypeName = (spaceType = '') => labelOf('quotation_space_type', spaceType)
const tradeName = (category = '') => labelOf('quotation_work_category', category)

/** Each trade once. */
export const tradesOf = (categories: string[]) =>
  [...new Set(categories)].map((workCategory) => ({ workCategory, workCategoryName: tradeName(workCategory) }))

const inCents = (amount: number) => Math.round(amount * 100) / 100

/**
 * Ids and numbers come from the place in the table: the second work of plumbing is
 * quota_plumbing_2, DE2002 and 2-2. Quotations keep these ids, so new works belong at the end of
 * their trade, and new trades at the end of the table; otherwise a kept id would mean another
 * work.
 */
export const quotaLibrary = Object.entries(WORKS).flatMap(([category, works], trade) =>
  works.map((work, index): LibraryWork => {
    // The fields are parted by single spaces, so none may contain one.
    const [name = '', unit = '', price, hours, basis = '', types = ''] = work.split(' ')
    // The other prices are shares of this one. From 68 come a cost of 42.16, made up of 18.36 for
    // material and 23.8 for labour, and a package price of 47.6.
    const salesPrice = Number(price)
    const spaceTypes = types.split(',')
    return {
      id: `quota_${category}_${index + 1}`,
      name,
      category,
      categoryName: tradeName(category),
      spaceName: spaceTypes.map(spaceTypeName).join('、'),
      no: `DE${trade + 1}${String(index + 1).padStart(3, '0')}`,
      procedureNo: `${trade + 1}-${index + 1}`,
      unit,
      unitPrice: salesPrice,
      materialSalesPrice: salesPrice,
      materialPackagePrice: inCents(salesPrice * 0.7),
      costPrice: inCents(salesPrice * 0.62),
      materialCostPrice: inCents(salesPrice * 0.27),
      manualCostPrice: inCents(salesPrice * 0.35),
      standardWorkHours: Number(hours),
      standardQuantity: 1,
      remark: `含${name}的人工与辅料`,
      attributeList: Object.entries(TECHNOLOGIES[category] ?? {}).map(([attributeName, ways]) => {
        // The first way is preset, the one that adds nothing to the price.
        return { attributeName, attributeValue: Object.keys(ways)[0] }
      }),
      basis: basis === '-' ? undefined : Number(basis) || (basis as Basis),
      spaceTypes,
    }
  }),
)

const byId = new Map(quotaLibrary.map((work) => [work.id, work]))
/**
 * Undefined for an id that isn't in the library, and for none at all.
 */
export const findQuota = (id = '') => byId.get(id)

const waysOf = ({ category }: LibraryWork) => TECHNOLOGIES[category] ?? {}

/**
 * The ways are joined by commas, as in 水泥砂浆,瓷砖胶薄贴, so the name of a way may not contain one.
 */
export const technologyOf = (work: LibraryWork): TechnologyAttribute[] =>
  Object.entries(waysOf(work)).map(([attributeName, ways]) => {
    return { attributeName, attributeValues: Object.keys(ways).join(), businessId: work.id }
  })

/** What each way of doing the work adds to its price. */
export const priceFactor = (work: LibraryWork, chosen: Partial<Record<string, string>>) =>
  Object.entries(waysOf(work)).reduce((factor, [attributeName, ways]) => {
    // An attribute without a choice, or with an unknown one, gives -1 and is raised to 0 below,
    // which costs nothing extra. Masonry with 瓷砖胶薄贴 and 美缝 has place 1 twice and comes to 1 + 0.15
    // + 0.15 = 1.3.
    const place = Object.keys(ways).indexOf(chosen[attributeName] ?? '')
    return factor + Math.max(place, 0) * SURCHARGE
  }, 1)

/** What the work takes when it is done in that way, or in the usual one. */
export function materialsOf(work: LibraryWork, chosen: Partial<Record<string, string>>) {
  const ways = Object.entries(waysOf(work))
  // An unknown choice falls back to the first way. The empty list of 普通勾缝 is a valid answer and
  // stays empty.
  const names = ways.flatMap(([name, offered]) => offered[chosen[name] ?? ''] ?? Object.values(offered)[0]!)
  // Asks whether the trade has ways, not whether names were found, so that a way without materials
  // doesn't bring in the general ones. Filtering the stock list also names a material once, even
  // if two ways need it.
  return auxiliaryMaterials.filter(({ name }) => (ways.length ? names : OTHER_MATERIALS).includes(name))
}

/**
 * The trade of the material fills both the catalogue and the category; creator and times are the
 * same for all.
 */
export const asQuotaMaterial = (material: Material): QuotaMaterial => ({
  id: material.id,
  name: material.name,
  model: material.model,
  spec: material.spec,
  no: material.materialNo,
  imageUrl: material.coverImage,
  brand: material.brand,
  typeName: '辅材',
  catalogName: material.category,
  categoryName: material.category,
  salesPrice: material.price,
  unit: material.unit,
  creator: '材料部',
  createTime: LISTED_AT,
  updater: '材料部',
  updateTime: LISTED_AT,
})
