/*
 * Builds tile materials as the product of series, sizes and colours, 8 × 6 × 21 = 1008 records.
 * Models and ids come from positions in these lists, so an entry inserted before the end renumbers
 * those after it.
 */
import { materialCategories } from './materialCategories.ts'
import type { Material } from './materials.ts'

const TILES = materialCategories.materialCategory![0]!

/** The whole range of one maker of tiles: every series in every size and colour. */
const RANGE = {
  brand: '朗砚',
  series: '云石通体 流沙柔光 山纹大理石 木纹 水磨石 素色防滑 洞石哑光 岩韵肌肤釉'.split(' '),
  sizes: '300×600 600×600 600×1200 750×1500 800×800 900×1800'.split(' '),
  colours:
    `雅士白 象牙白 珍珠白 暖白 米黄 浅驼 燕麦 奶咖 焦糖 浅灰 银灰 水泥灰 烟灰 深灰 石墨黑 雾蓝 黛蓝 豆绿 橄榄绿 陶土红
    胡桃棕`.split(/\s+/),
}

const TILE_PICTURES = ['tiles', 'tiles-sand', 'tiles-grey', 'tiles-slate', 'tiles-green']
/**
 * The first group that shares a character with the colour gives the index of the picture. A new
 * colour needs one of these characters, or no picture is found.
 */
const pictureOf = (colour: string) =>
  TILE_PICTURES[
    ['白', '黄驼麦咖糖红棕', '灰', '黑蓝', '绿'].findIndex((tones) => [...tones].some((tone) => colour.includes(tone)))
  ]

export const tileRange = RANGE.series.flatMap((series, line) =>
  RANGE.sizes.flatMap((size, format) =>
    RANGE.colours.map((colour, shade): Material => {
      // The price follows the area: 600×1200 in the first series is 0.72 × 88 = 63.36, rounded to
      // 63.4.
      const [width = 0, height = 0] = size.split('×').map(Number)
      // First series, second size, third colour gives LY1203.
      const model = `LY${line + 1}${format + 1}${String(shade + 1).padStart(2, '0')}`
      return {
        id: `${TILES.id}_${model}`,
        type: 'main',
        materialNo: `TI${model}`,
        name: `${series}瓷砖（${colour}）`,
        categoryId: TILES.id,
        category: TILES.name,
        brand: RANGE.brand,
        model,
        spec: `${size}mm`,
        unit: '片',
        price: Math.round(((width * height) / 1e6) * (88 + line * 12) * 10) / 10,
        substance: '瓷质',
        colour,
        supplierId: 'supplier_3',
        stock: 0,
        coverImage: `VELK/images/materials/${pictureOf(colour)}.png`,
        isOffered: true,
      }
    }),
  ),
)
