import { estates } from './estates.ts'
import { regions } from './regions.ts'

/** Estates in other cities whose homes the group shows. */
const ELSEWHERE: Record<string, string> = {
  宁波市: '东海名邸 甬江府',
  温州市: '瓯江公馆',
  嘉兴市: '南湖名邸',
  绍兴市: '镜湖花园',
  福州市: '闽江公馆 白马名邸',
  厦门市: '鹭江花园',
  武汉市: '东湖名邸 江汉里',
  广州市: '珠江花园 越秀里',
  深圳市: '湾区公馆',
  成都市: '锦江府 浣花里',
  西安市: '曲江名邸',
}
/** In square metres, with who lives there. */
const HOMES: [size: number, text: string][] = [
  [89, '一家三口，客厅一角是孩子的书桌。'],
  [127, '三代同堂，老人房挨着卫生间，夜里不用穿过客厅。'],
  [143, '两个孩子各有一间，餐桌也是写作业的地方。'],
  [98, '夫妻俩和一只猫，电视墙换成了一整面书柜。'],
  [76, '新婚小家，主卧让出一米做衣帽间。'],
  [182, '周末亲戚常来，餐厅放得下十个人的圆桌。'],
  [112, '女主人在家上课，书房做了隔音。'],
  [54, '一个人住，床和客厅之间只隔一道帘子。'],
  [165, '退休的两位老师，阳台一半种花，一半喝茶。'],
]
const STYLES = [
  ['现代简约', '柜门不装拉手，灯光藏在吊顶里。'],
  ['奶油风', '米白的墙配圆角的柜子，光线很柔。'],
  ['新中式', '胡桃木色配白墙，格栅代替隔断。'],
  ['北欧', '浅木地板一铺到底，家具都有腿，好打扫。'],
  ['法式', '墙面走一圈石膏线，门洞做成拱形。'],
  ['日式', '家具低矮，收纳都在看不见的地方。'],
]
/** What is said of each room, in the order of their pictures. */
export const ROOMS: Record<string, string> = {
  客厅: '沙发靠墙，走道留够 1.1 米，扫地机能从茶几下面过去。',
  厨房: '台面高 88 厘米，按做饭的人的身高定，水槽旁留出切菜的位置。',
  主卧: '床头两边都有插座和开关，夜里不用下床关灯。',
  卫生间: '干湿分开，镜柜里有插座，台面上不放瓶瓶罐罐。',
  书房: '书桌侧对着窗，白天不反光，背后的书柜到顶。',
  餐厅: '吊灯离桌面 75 厘米，菜色好看，也不晃眼。',
  儿童房: '家具没有尖角，床和书桌以后可以换成大人的尺寸。',
  阳台: '地面找坡朝向地漏，留了洗衣机和晾衣架的位置。',
}
const names = Object.keys(ROOMS)

const shown = [
  ...estates.map(({ name, region }) => ({ estate: name, region: region.parentId })),
  ...Object.entries(ELSEWHERE).flatMap(([city, names]) =>
    names.split(' ').map((estate) => ({ estate, region: regions.find(({ name }) => name === city)!.id })),
  ),
]

/** Homes all over the country, each with its estate and the district or city that it lies in. */
export const countryCases = shown.flatMap(({ estate, region }, index) =>
  Array.from({ length: 1 + (index % 3) }, (_, home) => {
    const [size, family] = HOMES[(index * 2 + home) % HOMES.length]!
    const [style, look] = STYLES[(index + home) % STYLES.length]!
    const rooms = [0, 1, 2].map((next) => names[(index + 3 * home + next) % names.length]!)
    return { title: `${estate}${size}㎡${style}`, text: `${family}${look}`, rooms, estate, region }
  }),
)
