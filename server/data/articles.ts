import { readFileSync } from 'node:fs'
import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'

const document = (name: string) => ({
  contentTemplateType: 'tpl_common_text',
  richtextContent: readFileSync(new URL(`./documents/${name}.html`, import.meta.url), 'utf8'),
})

/** Articles that pages ask for by fixed ids: the first of the demonstration, the second of the productive environment. */
const DOCUMENTS: [ids: string[], title: string, content: object][] = [
  [['994960581352718338', '995049173052403836'], '用户使用服务协议', document('user-protocol')],
  [['994960581352718337', '995049173052403835'], '隐私协议', document('privacy-protocol')],
  [['1056282248242724867', '1056570767561896063'], '账号注销须知', document('write-off-notice')],
  [
    ['992772504538546177', '992876248895430672'],
    '联系我们',
    {
      contentTemplateType: 'tpl_common_module',
      moduleList: [
        {
          name: '联系我们',
          desc: '系统相关问题，可扫码咨询。',
          imageList: [{ ossKey: 'VELK/images/contact/wecom.png' }, { ossKey: 'VELK/images/contact/feishu.png' }],
        },
      ],
    },
  ],
]

/** What staff pass on to customers, by the favourites tab that it belongs to, with the catalogues it lies in. */
const TOPICS: Record<string, { catalogs: string[]; titles: string[] }> = {
  INTERIOR_DECORATION_PHOTOGRAPHY: {
    catalogs: ['994960581348524032', '987379424629727280'],
    titles: [
      '滨江89㎡奶油风实景，收纳比大平层还多',
      '翡翠城三居室完工实拍：一束光从早晨照到傍晚',
      '西溪老房翻新，保留了一面旧砖墙',
      '原木餐厨一体，周末一家人都在这里',
      '江景大平层的无主灯设计',
      '三代同堂的127㎡，动线这样分才不打架',
      '小户型也能有独立书房',
      '水电验收现场：横平竖直是底线',
    ],
  },
  HOME_RENOVATION_ENCYCLOPEDIA: {
    catalogs: ['1000455937184239619', '1002655974144995360'],
    titles: [
      '收房当天要带的七样工具',
      '水电改造前必须想清楚的十个点位',
      '瓷砖空鼓多少算合格',
      '防水要做多高，闭水试验要多久',
      '环保板材等级怎么看',
      '厨房台面材料对比',
      '开放漆和封闭漆的区别',
      '装修合同里最容易忽略的三条',
    ],
  },
  FIND_INSPIRATION: {
    catalogs: ['936976355118735361'],
    titles: ['现代简约三居', '奶油风小两居', '新中式大平层', '北欧原木复式', '法式轻奢四居', '日式侘寂一居'],
  },
  LOCAL_CITY_CASE: {
    catalogs: ['936976355118735363'],
    titles: ['桂花城137㎡', '钱塘帝景182㎡', '未来悦城98㎡', '白鹭郡211㎡', '运河宸园89㎡', '金色海岸260㎡'],
  },
}

const attachment = (name: string, ossKey: string) => ({ name, ossKey, fullPath: '' })

/** Documents that belong to an article, of every kind that phones know. */
const ATTACHMENTS = [
  attachment('施工工艺标准.pdf', 'VELK/files/sample.pdf'),
  attachment('验收节点说明.txt', 'VELK/files/sample.txt'),
  attachment('样板间照片.jpg', 'VELK/images/homes/home-1.jpg'),
  attachment('工地实拍.mp4', 'VELK/videos/site-tour.mp4'),
]

function article(db: Database, random: Random, id: string, title: string, content: object) {
  const coverImage = ''
  return {
    id,
    title,
    name: title,
    coverImage,
    coverImg: coverImage,
    content: JSON.stringify(content),
    labelList: [] as { id: string; labelCode: string; labelName: string }[],
    attachmentList: [] as typeof ATTACHMENTS,
    catalogs: [] as string[],
    /** The favourites tab that keeps it. */
    category: '',
    urlType: 'PICTURE',
    lastUpdateDt: db.day(-random.whole(1, 200), 10),
    viewNum: random.whole(60, 4200),
    collectNum: random.whole(3, 160),
    raw: { title, name: title, coverImage, attachmentList: [] as typeof ATTACHMENTS, content: '' },
  }
}

function topicArticle(db: Database, random: Random, category: string, index: number) {
  const { catalogs, titles } = TOPICS[category]!
  const title = titles[index]!
  const isVideo = catalogs.length > 1 && index % 4 === 3
  const pictures = [0, 1, 2].map((next) => `VELK/images/homes/home-${((index + next) % 8) + 1}.jpg`)
  const media = (isVideo ? ['VELK/videos/site-tour.mp4'] : pictures).map((ossKey) => ({ ossKey }))
  const id = `1002${Object.keys(TOPICS).indexOf(category)}000000000000${String(index + 1).padStart(2, '0')}`
  const content = {
    contentTemplateType: 'tpl_common_long_image',
    imageVideoList: media,
    loopImageList: media,
    materialContent: `${title}。\n设计师从一家人的生活习惯出发，先定动线与收纳，再定风格与材料。`,
  }
  const attachmentList = index ? [] : ATTACHMENTS
  const plain = article(db, random, id, title, content)
  return {
    ...plain,
    coverImage: pictures[0]!,
    coverImg: pictures[0]!,
    catalogs,
    category,
    attachmentList,
    urlType: isVideo ? 'VIDEO' : 'PICTURE',
    raw: { ...plain.raw, coverImage: pictures[0]!, attachmentList },
  }
}

/** The articles of the content service. */
export const articles = collection('articles', (db, random) => [
  ...DOCUMENTS.flatMap(([ids, title, content]) => ids.map((id) => article(db, random, id, title, content))),
  ...Object.entries(TOPICS).flatMap(([category, { titles }]) =>
    titles.map((_, index) => topicArticle(db, random, category, index)),
  ),
])
