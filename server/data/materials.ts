import type { Material as ListedMaterial } from '../../src/api/material.ts'
import type { Random } from '../random.ts'
import { materialCategories } from './materialCategories.ts'
import { tileRange } from './tileRange.ts'

/** Those from whom materials are bought; they deliver to the site. */
export const suppliers = [
  '杭州筑邻建材有限公司 周明远 13757168820',
  '浙江沐川管业有限公司 沈佩兰 13857120163',
  '杭州匠禾家居有限公司 俞志强 13957143307',
  '宁波澜岳卫浴有限公司 方晓燕 13557498216',
  '绍兴越砂建材经营部 章伯荣 13657530942',
  '杭州启明电工器材有限公司 徐建平 13757155071',
  '湖州安吉竹木制品厂 潘国良 13857286634',
  '嘉兴恒固五金有限公司 陆文娟 13957371458',
  '杭州清禾涂料有限公司 蒋一鸣 13557109925',
  '金华双龙门业有限公司 郑海波 13657946703',
  '杭州云棉布艺有限公司 金玉洁 13757182396',
  '台州临海照明有限公司 王启东 13857665180',
].map((entry, index, { length }) => {
  const [supplierName, contactPersonName, supplierTel] = entry.split(' ') as [string, string, string]
  // Nothing is bought from the last one any more.
  return {
    id: `supplier_${index + 1}`,
    supplierName,
    contactPersonName,
    supplierTel,
    status: index < length - 1 ? 1 : 0,
  }
})

/**
 * After the letters that their numbers begin with: picture, name, brand, model, size, unit, price and supplier; the
 * company's own store when there is none. What it is made of and its colour follow where they matter. A "×" before the
 * name marks what is no longer on offer.
 */
const CATALOGUE: Record<string, [letters: string, ...materials: string[]]> = {
  水电辅材: [
    'PL',
    'plumbing PPR冷热水管 沐川 S3.2 25×3.5mm×4米 根 32.8 2 PPR 白色',
    'drain-pipe PVC排水管 沐川 PS110 110×3.2mm×4米 根 58.5 2 PVC 白色',
    'wire 铜芯电线 筑邻 BV2.5 2.5平方×100米 卷 218 1 铜 红色',
    'network-cable 网线 筑邻 CAT6 六类×305米 箱 465 1 铜 蓝色',
    'junction-box 86型暗盒 筑邻 H50 86×86×50mm 个 1.65 - PVC 白色',
    'wire 铜芯电线 筑邻 BV4 4平方×100米 卷 346 1 铜 蓝色',
    'conduit PVC穿线管 沐川 DG20 20×1.8mm×3米 根 6.4 2 PVC 红色',
    'plumbing PPR等径弯头 沐川 L25 25mm×90° 个 3.2 - PPR 白色',
  ],
  防水辅材: [
    'WA',
    'waterproof 柔性防水涂料 澜岳 K11 18kg/桶 桶 236 - 聚合物水泥 绿色',
    'masonry 堵漏王 澜岳 D2 2kg/袋 袋 18.5 -',
    'roll 丙纶防水布 澜岳 B300 1.2×50米 卷 168 - 丙纶 灰色',
    'waterproof 通用防水浆料 澜岳 K15 20kg/桶 桶 198 - 聚合物水泥 蓝色',
  ],
  泥瓦辅材: [
    'MA',
    'masonry 普通硅酸盐水泥 筑邻 P.O42.5 50kg/袋 袋 27.5 1',
    'masonry 中砂 筑邻 ZS 40kg/袋 袋 6.8 1',
    'masonry 瓷砖胶 匠禾 C1 20kg/袋 袋 36 -',
    'sealant 美缝剂 匠禾 M400 400ml/支 支 42.9 - 环氧树脂 银灰',
    'blocks 轻质砖 筑邻 QZ100 600×200×100mm 块 5.6 1',
    'waterproof 瓷砖背胶 匠禾 BJ5 5kg/桶 桶 68 -',
  ],
  木作辅材: [
    'CA',
    'carpentry 石膏板 匠禾 G9.5 2400×1200×9.5mm 张 31.5 - 石膏 白色',
    'profiles 轻钢龙骨 匠禾 L50 50×0.6mm×3米 根 12.8 3 镀锌钢',
    'carpentry 阻燃板 匠禾 Z9 2440×1220×9mm 张 96 3 多层板',
    'carpentry 细木工板 匠禾 XM17 2440×1220×17mm 张 158 3 杉木',
  ],
  油漆辅材: [
    'PA',
    'masonry 内墙腻子 匠禾 N20 20kg/袋 袋 38 -',
    'painting 净味内墙乳胶漆 匠禾 R18 18L/桶 桶 496 - 丙烯酸 白色',
    'painting ×抗碱底漆 匠禾 D15 15L/桶 桶 318 -',
    'profiles 护角条 匠禾 HJ25 25×25mm×2.4米 根 2.8 - PVC 白色',
    'sandpaper 耐水砂纸 匠禾 S240 240目×100张 包 46 -',
  ],
  五金工具: [
    'HA',
    'screws 自攻螺丝 筑邻 M3.5 3.5×25mm×1000枚 盒 26.4 -',
    'roll 地面保护膜 筑邻 F1 1.2×50米 卷 88 -',
    'gloves 丁腈保洁手套 筑邻 S10 10双/包 包 15.9 -',
    'screws 膨胀螺栓 筑邻 M8 8×80mm×50套 盒 38.5 -',
    'sealant 玻璃胶 匠禾 B300 300ml/支 支 16.8 - 硅酮 透明',
  ],
  瓷砖: [
    'TI',
    'tiles 通体大理石瓷砖 匠禾 TD8801 800×800mm 片 68 3 通体瓷质 雅士白',
    'tiles-grey 防滑地砖 匠禾 FH3302 300×300mm 片 12.5 3 瓷质 浅灰',
    'tiles-sand ×仿古砖 匠禾 FG6605 600×600mm 片 39.8 3 瓷质 米黄',
    'tiles 厨卫墙砖 匠禾 CQ3601 300×600mm 片 15.8 3 釉面 象牙白',
  ],
  地板: [
    'FL',
    'flooring 三层实木复合地板 匠禾 SM1503 1900×190×15mm 平方米 268 3 橡木 原木色',
    'skirting 踢脚线 匠禾 TJ80 80mm×2.4米 根 36 3 密度板 白色',
    'flooring 强化复合地板 栖林 QH1201 1215×195×12mm 平方米 128 3 高密度板 浅胡桃',
    'flooring 新三层实木地板 栖林 XS1508 1210×165×15mm 平方米 318 3 白蜡木 烟熏灰',
    'flooring 石塑锁扣地板 栖林 SPC606 1220×180×6mm 平方米 88 - 石塑 暖橡',
    'flooring 人字拼地板 栖林 RZ1502 610×91×15mm 平方米 356 3 橡木 焦糖',
  ],
  橱柜: [
    'CA',
    'cabinets 整体橱柜地柜 匠禾 CG-A1 深550mm 米 1680 3 多层实木 暖白',
    'countertop 石英石台面 匠禾 SY15 厚15mm 米 690 3 石英石 雪花白',
    'cabinets 整体橱柜吊柜 匠禾 CG-B1 深350mm 米 980 3 多层实木 暖白',
    'basket 调味拉篮 匠禾 LL300 适用300mm柜体 套 420 3 不锈钢',
    'countertop 岩板台面 匠禾 YB12 厚12mm 米 1180 3 岩板 鱼肚白',
  ],
  木门: [
    'DO',
    'doors 静音室内门 匠禾 MM208 2100×850mm 樘 1580 3 实木复合 暖白',
    'sliding-door 极窄边推拉门 匠禾 TL12 定制 平方米 760 3 铝合金 黑色',
    'doors 隐形门 匠禾 YX210 2100×850mm 樘 2180 3 实木复合 同墙色',
    'doors 卫生间平开门 匠禾 WS200 2000×750mm 樘 1260 3 铝合金 深灰',
  ],
  卫浴洁具: [
    'BA',
    'toilet 智能坐便器 澜岳 ZN608 坑距305mm 台 2980 4 陶瓷 白色',
    'shower 恒温淋浴花洒 澜岳 HS302 三出水 套 1280 4 铜 枪灰',
    'vanity 浴室柜 澜岳 YG80 800mm 套 1960 4 多层实木 胡桃',
    'toilet 虹吸式坐便器 澜岳 HX206 坑距305mm 台 1180 4 陶瓷 白色',
    'faucet 台盆龙头 澜岳 LT18 单孔 只 368 4 铜 枪灰',
    'sliding-door 淋浴隔断 澜岳 GD100 一字形×8mm玻璃 平方米 680 4 钢化玻璃 黑框',
  ],
  灯具: [
    'LI',
    'ceiling-lamp 客厅吸顶灯 筑邻 XD90 900×600mm 盏 860 1 亚克力 白色',
    'downlight 筒灯 筑邻 TD75 开孔75mm 只 28.5 1 铝材 白色',
    'lighting 餐厅吊灯 映庭 DD45 直径450mm 盏 580 1 铁艺 黑色',
    'track-light 磁吸轨道灯 映庭 CX20 2米含6灯 套 720 1 铝材 黑色',
    'mirror-lamp 镜前灯 映庭 JQ60 600mm 盏 198 1 铝材 银色',
  ],
  窗帘: [
    'CU',
    'curtains 遮光窗帘 匠禾 ZG280 高2.8米 米 118 3 涤纶 燕麦',
    'curtain-track 电动窗帘轨道 匠禾 DD1 定制 米 198 3 铝合金 白色',
    'curtains 亚麻窗纱 织屿 YM280 高2.8米 米 76 3 亚麻 米白',
    'curtains 百折帘 织屿 BZ60 定制 平方米 168 3 涤纶 浅灰',
  ],
}

const PLACES: Partial<Record<string, string>> = {
  筑邻: '浙江杭州',
  沐川: '浙江台州',
  匠禾: '广东佛山',
  澜岳: '福建泉州',
  栖林: '浙江湖州',
  映庭: '广东中山',
  织屿: '浙江绍兴',
  朗砚: '山东淄博',
}

const TYPES = { assistCategory: 'assist', materialCategory: 'main' } as const

export interface Material {
  id: string
  type: 'main' | 'assist'
  materialNo: string
  name: string
  categoryId: string
  category: string
  brand: string
  model: string
  spec: string
  unit: string
  price: number
  /** What it is made of. */
  substance: string
  colour: string
  /** Empty for what lies in the company's store. */
  supplierId: string
  /** How many lie in the store. */
  stock: number
  coverImage: string
  isOffered: boolean
}

/** Of cheap things more is kept; now and then something has run out. */
const stockOf = (price: number, index: number) =>
  index % 5 === 4 ? 0 : Math.max(6, Math.round(4000 / price) * (1 + (index % 3)))

const materialsOf = (type: keyof typeof TYPES) =>
  materialCategories[type]!.flatMap(({ id: categoryId, name: category }): Material[] => {
    const [letters, ...entries] = CATALOGUE[category]!
    return entries.map((entry, index) => {
      const [picture, name = '', brand = '', model = '', spec = '', unit = '', price, supplier, ...made] =
        entry.split(' ')
      const [substance = '', colour = ''] = made
      return {
        id: `${categoryId}_${index + 1}`,
        type: TYPES[type],
        materialNo: `${letters}${model}`,
        name: name.replace('×', ''),
        categoryId,
        category,
        brand,
        model,
        spec,
        unit,
        price: Number(price),
        substance,
        colour,
        supplierId: supplier === '-' ? '' : `supplier_${supplier}`,
        stock: supplier === '-' ? stockOf(Number(price), index) : 0,
        coverImage: `VELK/images/materials/${picture}.png`,
        isOffered: !name.startsWith('×'),
      }
    })
  })

/** What sites are built with, and what owners choose. */
export const auxiliaryMaterials = materialsOf('assistCategory')
export const mainMaterials = materialsOf('materialCategory')

/** Everything that can be looked up. */
export const catalogue = [...auxiliaryMaterials, ...mainMaterials, ...tileRange]

const all = new Map(catalogue.map((material) => [material.id, material]))
export const findMaterial = (id: string) => all.get(id)!

/** How much a room takes at most of what is counted in that unit: many tiles, but one door. */
const MOST: Record<string, number> = {
  ...{ 片: 90, 块: 200, 个: 40, 根: 24, 张: 20, 袋: 20, 平方米: 16, 米: 8 },
  ...{ 支: 6, 只: 4, 桶: 4, 卷: 3, 盒: 3, 包: 3, 箱: 2 },
}
export function usualQuantity(random: Random, { unit }: Material) {
  const most = MOST[unit] ?? 1
  return random.whole(Math.ceil(most / 3), most)
}

/** What the company pays for main materials, as a share of what its customers pay; auxiliary ones go on at cost. */
const COST = { main: 0.72, assist: 1 }
const inCents = (amount: number) => Math.round(amount * 100) / 100

const HOMES = 8
const homePicture = (at: number) => ({ path: `VELK/images/homes/home-${(at % HOMES) + 1}.png` })

/** The material itself, and homes in which it was used; some are shown in a video. */
function picturesOf({ id, coverImage, type }: Material) {
  if (type === 'assist') return { carouselList: [{ path: coverImage }] }
  const at = [...id].reduce((sum, letter) => sum + letter.charCodeAt(0), 0)
  return {
    carouselList: [{ path: coverImage }, homePicture(at)],
    detailImages: [homePicture(at + 1), homePicture(at + 2)],
    videoList: at % 4 ? [] : [{ path: 'VELK/videos/site-tour.mp4' }],
  }
}

/** What an owner pays on top for something finer than the package holds. */
const UPGRADE = { main: 0.2, assist: 0 }

/** An entry of the catalogue as the app knows it. */
export function showMaterial(material: Material): ListedMaterial {
  const { id, type, name, brand, model, spec, unit, price, supplierId, stock } = material
  return {
    id,
    type,
    no: material.materialNo,
    name,
    categoryId: material.categoryId,
    categoryName: material.category,
    catalogIdList: [`catalog_${material.categoryId}`],
    brand,
    model,
    spec,
    unit,
    color: material.colour,
    material: material.substance,
    producer: PLACES[brand],
    status: material.isOffered ? 'ENABLE' : 'DISABLED',
    salesPrice: price,
    makeUpPrice: Math.round(price * UPGRADE[type]),
    costPrice: inCents(price * COST[type]),
    packagePrice: price,
    purchaseMethods: supplierId ? 'SUPPLIER_DIRECT_PROCUREMENT' : 'WAREHOUSE_DIRECT',
    defaultSupplierId: supplierId,
    defaultSupplierName: suppliers.find((supplier) => supplier.id === supplierId)?.supplierName,
    availableInventory: stock,
    stockNum: stock,
    imageUrl: material.coverImage,
    ...picturesOf(material),
  }
}
