import type { ContentLabel } from '../../src/api/content.ts'

/** What articles can be found by, type after type. */
const TYPES: [typeCode: string, typeName: string, labels: string][] = [
  ['brand', '品牌', '栖筑家装 栖筑整装'],
  ['fengge', '风格', '现代简约 奶油风 新中式 北欧 法式 日式'],
  ['huxing', '户型', '一居 两居 三居 四居 复式'],
  ['mianji', '面积', '60㎡以下 60-90㎡ 90-120㎡ 120-160㎡ 160㎡以上'],
  ['praise', '口碑', '准时完工 工艺精细 沟通及时 现场整洁'],
]

/** Hosts of panoramas whose addresses may be scanned: their codes are what counts. */
const PANORAMAS = [
  ['pano.home.example.com', '全景之家'],
  ['vr.space.example.com', '空间漫游'],
].map(([labelCode, labelName], index): ContentLabel => ({
  id: `7${index + 1}`,
  typeCode: '720dizhi',
  typeName: '全景地址',
  labelName: labelName!,
  labelCode: labelCode!,
}))

const named = TYPES.flatMap(([typeCode, typeName, labels], type) =>
  labels.split(' ').map((labelName, index) => ({
    id: `${type + 1}${index + 1}`,
    typeCode,
    typeName,
    labelName,
    labelCode: `${typeCode}_${index + 1}`,
  })),
)

export const contentLabels: ContentLabel[] = [...named, ...PANORAMAS]
