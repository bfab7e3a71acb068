import { materialCategories } from './materialCategories.ts'

/** Those from whom materials are bought; they deliver to the site. */
export const suppliers = [
  '杭州筑邻建材有限公司',
  '浙江沐川管业有限公司',
  '杭州匠禾家居有限公司',
  '宁波澜岳卫浴有限公司',
].map((supplierName, index) => ({ id: `supplier_${index + 1}`, supplierName }))

/**
 * Name, brand, model, size, unit, price and supplier; the company's own store when there is none. A "×" in front marks
 * what is no longer on offer.
 */
const CATALOGUE: Record<string, [picture: string, ...materials: string[]]> = {
  水电辅材: [
    'plumbing',
    'PPR冷热水管 沐川 S3.2 25×3.5mm×4米 根 32.8 2',
    'PVC排水管 沐川 PS110 110×3.2mm×4米 根 58.5 2',
    '铜芯电线 筑邻 BV2.5 2.5平方×100米 卷 218 1',
    '网线 筑邻 CAT6 六类×305米 箱 465 1',
    '86型暗盒 筑邻 H50 86×86×50mm 个 1.65 -',
  ],
  防水辅材: [
    'waterproof',
    '柔性防水涂料 澜岳 K11 18kg/桶 桶 236 -',
    '堵漏王 澜岳 D2 2kg/袋 袋 18.5 -',
    '丙纶防水布 澜岳 B300 1.2×50米 卷 168 -',
  ],
  泥瓦辅材: [
    'masonry',
    '普通硅酸盐水泥 筑邻 P.O42.5 50kg/袋 袋 27.5 1',
    '中砂 筑邻 ZS 40kg/袋 袋 6.8 1',
    '瓷砖胶 匠禾 C1 20kg/袋 袋 36 -',
    '美缝剂 匠禾 M400 400ml/支 支 42.9 -',
  ],
  木作辅材: [
    'carpentry',
    '石膏板 匠禾 G9.5 2400×1200×9.5mm 张 31.5 -',
    '轻钢龙骨 匠禾 L50 50×0.6mm×3米 根 12.8 3',
    '阻燃板 匠禾 Z9 2440×1220×9mm 张 96 3',
  ],
  油漆辅材: [
    'painting',
    '内墙腻子 匠禾 N20 20kg/袋 袋 38 -',
    '净味内墙乳胶漆 匠禾 R18 18L/桶 桶 496 -',
    '×抗碱底漆 匠禾 D15 15L/桶 桶 318 -',
  ],
  五金工具: [
    'hardware',
    '自攻螺丝 筑邻 M3.5 3.5×25mm×1000枚 盒 26.4 -',
    '地面保护膜 筑邻 F1 1.2×50米 卷 88 -',
    '全瓷保洁手套 筑邻 S10 10双/包 包 15.9 -',
  ],
  瓷砖: [
    'tiles',
    '通体大理石瓷砖 匠禾 TD8801 800×800mm 片 68 3',
    '防滑地砖 匠禾 FH3302 300×300mm 片 12.5 3',
    '×仿古砖 匠禾 FG6605 600×600mm 片 39.8 3',
  ],
  地板: ['flooring', '三层实木复合地板 匠禾 SM1503 1900×190×15mm 平方米 268 3', '踢脚线 匠禾 TJ80 80mm×2.4米 根 36 3'],
  橱柜: ['cabinets', '整体橱柜地柜 匠禾 CG-A1 深550mm 米 1680 3', '石英石台面 匠禾 SY15 厚15mm 米 690 3'],
  木门: ['doors', '静音室内门 匠禾 MM208 2100×850mm 樘 1580 3', '极窄边推拉门 匠禾 TL12 定制 平方米 760 3'],
  卫浴洁具: [
    'bathroom',
    '智能坐便器 澜岳 ZN608 坑距305mm 台 2980 4',
    '恒温淋浴花洒 澜岳 HS302 三出水 套 1280 4',
    '浴室柜 澜岳 YG80 800mm 套 1960 4',
  ],
  灯具: ['lighting', '客厅吸顶灯 筑邻 XD90 900×600mm 盏 860 1', '筒灯 筑邻 TD75 开孔75mm 只 28.5 1'],
  窗帘: ['curtains', '遮光窗帘 匠禾 ZG280 高2.8米 米 118 3', '电动窗帘轨道 匠禾 DD1 定制 米 198 3'],
}

export interface Material {
  id: string
  materialNo: string
  name: string
  categoryId: string
  category: string
  brand: string
  model: string
  spec: string
  unit: string
  price: number
  /** Empty for what lies in the company's store. */
  supplierId: string
  coverImage: string
  isOffered: boolean
}

const materialsOf = (type: 'assistCategory' | 'materialCategory') =>
  materialCategories[type]!.flatMap(({ id: categoryId, name: category }): Material[] => {
    const [picture, ...entries] = CATALOGUE[category]!
    return entries.map((entry, index) => {
      const [name = '', brand = '', model = '', spec = '', unit = '', price, supplier] = entry.split(' ')
      return {
        id: `${categoryId}_${index + 1}`,
        materialNo: `${picture.slice(0, 2).toUpperCase()}${model}`,
        name: name.replace('×', ''),
        categoryId,
        category,
        brand,
        model,
        spec,
        unit,
        price: Number(price),
        supplierId: supplier === '-' ? '' : `supplier_${supplier}`,
        coverImage: `VELK/images/materials/${picture}.png`,
        isOffered: !name.startsWith('×'),
      }
    })
  })

/** What sites are built with, and what owners choose. */
export const auxiliaryMaterials = materialsOf('assistCategory')
export const mainMaterials = materialsOf('materialCategory')

const all = new Map([...auxiliaryMaterials, ...mainMaterials].map((material) => [material.id, material]))
export const findMaterial = (id: string) => all.get(id)!
