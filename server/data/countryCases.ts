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
const SIZES = [89, 127, 143, 98, 76, 182, 112, 54, 165]
const STYLES = ['现代简约', '奶油风', '新中式', '北欧', '法式', '日式']

const shown = [
  ...estates.map(({ name, region }) => ({ estate: name, region: region.parentId })),
  ...Object.entries(ELSEWHERE).flatMap(([city, names]) =>
    names.split(' ').map((estate) => ({ estate, region: regions.find(({ name }) => name === city)!.id })),
  ),
]

/** Homes all over the country, each with its estate and the district or city that it lies in. */
export const countryCases = shown.flatMap(({ estate, region }, index) =>
  Array.from({ length: 1 + (index % 3) }, (_, home) => {
    const size = SIZES[(index * 2 + home) % SIZES.length]
    return { title: `${estate}${size}㎡${STYLES[(index + home) % STYLES.length]}`, estate, region }
  }),
)
