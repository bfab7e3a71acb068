import { readFileSync } from 'node:fs'
import { CATALOGS, type Catalog } from '../../src/api/catalogs.ts'
import type { ContentLabel } from '../../src/api/content.ts'
import { collection, type Database } from '../database.ts'
import { contentLabels } from './contentLabels.ts'
import { countryCases } from './countryCases.ts'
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

/** A catalogue below one of those that pages know, with what lies in it. */
interface SubCatalog {
  name: string
  titles?: string[]
  children?: SubCatalog[]
}

/** The encyclopedia goes with a home from its keys to the first night. */
const ENCYCLOPEDIA: SubCatalog[] = [
  {
    name: '准备',
    children: [
      { name: '收房', titles: ['收房当天要带的七样工具', '收房时要检查的 12 个地方', '精装房验收，先看这三处'] },
      { name: '合同与预算', titles: ['装修合同里最容易忽略的三条', '预算怎么分，才不会后半程没钱'] },
    ],
  },
  {
    name: '施工',
    children: [
      { name: '水电', titles: ['水电改造前必须想清楚的十个点位', '水电验收：横平竖直之外还要看什么'] },
      { name: '泥瓦与防水', titles: ['防水要做多高，闭水试验要多久', '瓷砖空鼓多少算合格'] },
      { name: '木作与油漆', titles: ['开放漆和封闭漆的区别', '吊顶开裂，多半是这一步省了'] },
    ],
  },
  {
    name: '材料',
    children: [
      { name: '板材与柜体', titles: ['环保板材等级怎么看', '衣柜背板为什么不能太薄'] },
      { name: '台面与瓷砖', titles: ['厨房台面材料对比', '柔光砖、亮光砖，客厅怎么选'] },
    ],
  },
  { name: '入住', titles: ['通风多久可以入住', '第一次开荒保洁的顺序'] },
]

const INSTRUCTIONS: SubCatalog[] = [
  { name: '客户', titles: ['怎样录入一位新客户', '客户转派给同事', '跟进记录写什么'] },
  { name: '工地', titles: ['排一份施工计划', '发起工地验收', '停工、延期与复工', '项目经理每日打卡'] },
  { name: '审批', titles: ['审批被退回后怎么办', '修改单据再同意'] },
]

const TITLES: Partial<Record<Catalog, string[]>> = {
  shooting: [
    '滨江89㎡奶油风实景，收纳比大平层还多',
    '翡翠城三居室完工实拍：一束光从早晨照到傍晚',
    '西溪老房翻新，保留了一面旧砖墙',
    '原木餐厨一体，周末一家人都在这里',
    '江景大平层的无主灯设计',
    '三代同堂的127㎡，动线这样分才不打架',
    '小户型也能有独立书房',
    '水电验收现场：横平竖直是底线',
    '阳台改成的洗衣房，动线只有三步',
    '一面木饰面，把三扇门藏起来',
    '厨房从L形改成U形，多出两米台面',
    '闭水试验第48小时，楼下一切干燥',
  ],
  brand: ['二十年只做一件事：把家装好', '自有工匠，统一培训上岗', '一站式材料仓，当天送达工地'],
  showcase: ['钱塘帝景182㎡ 水电样板', '桂花城137㎡ 泥瓦样板'],
  praise: [
    '王女士一家：比约定提前四天入住',
    '沈先生：每天都能看到工地进度',
    '老房翻新，爸妈说住得像新房',
    '异地装修，一次没跑工地',
  ],
  inspiration: ['现代简约三居', '奶油风小两居', '新中式大平层', '北欧原木复式', '法式轻奢四居', '日式侘寂一居'],
  videos: [
    '一分钟看完客厅改造',
    '水电师傅的一天',
    '厨房台面这样量',
    '乳胶漆第二遍，什么时候刷',
    '主卧衣帽间实拍',
    '验收日：业主第一次推开门，全家都笑了起来',
  ],
  localCase: ['桂花城137㎡', '钱塘帝景182㎡', '未来悦城98㎡', '白鹭郡211㎡', '运河宸园89㎡', '金色海岸260㎡'],
  countryCase: countryCases.map(({ title }) => title),
}

/** The favourites tab that keeps the articles of a catalogue. */
const CATEGORIES: Partial<Record<Catalog, string>> = {
  shooting: 'INTERIOR_DECORATION_PHOTOGRAPHY',
  encyclopedia: 'HOME_RENOVATION_ENCYCLOPEDIA',
  inspiration: 'FIND_INSPIRATION',
  localCase: 'LOCAL_CITY_CASE',
  countryCase: 'FIND_INSPIRATION',
}

/** Every fourth article of these plays a video, which the feed of videos shows too. */
const WITH_VIDEOS: Catalog[] = ['shooting', 'encyclopedia', 'praise']
const VIDEOS = ['living', 'plumbing', 'kitchen', 'painting', 'bedroom', 'site-tour'].map(
  (name) => `VELK/videos/${name}.mp4`,
)

const attachment = (name: string, ossKey: string) => ({ name, ossKey, fullPath: '' })

/** Documents that belong to an article, of every kind that phones know. */
const ATTACHMENTS = [
  attachment('施工工艺标准.pdf', 'VELK/files/sample.pdf'),
  attachment('验收节点说明.txt', 'VELK/files/sample.txt'),
  attachment('样板间照片.jpg', 'VELK/images/homes/home-1.jpg'),
  attachment('工地实拍.mp4', 'VELK/videos/site-tour.mp4'),
]

/** The labels that articles of a catalogue carry, one of each type. */
const LABELS: Partial<Record<Catalog, string[]>> = {
  praise: ['praise'],
  inspiration: ['brand', 'fengge', 'huxing', 'mianji'],
  localCase: ['brand', 'fengge', 'huxing', 'mianji'],
  countryCase: ['brand', 'fengge', 'huxing', 'mianji'],
}

/** Where the labels of sizes part, in square metres. */
const SIZES = [60, 90, 120, 160]

function labelOf(typeCode: string, title: string, random: Random) {
  const labels = contentLabels.filter((label) => label.typeCode === typeCode)
  const size = typeCode === 'mianji' && /(\d+)㎡/.exec(title)?.[1]
  if (size) return labels[SIZES.filter((limit) => Number(size) >= limit).length]!
  return labels.find(({ labelName }) => title.includes(labelName)) ?? random.pick(labels)
}

/** The rooms that the pictures show, and what is said of each. */
const ROOMS: [name: string, words: RegExp][] = [
  ['客厅', /客厅/],
  ['厨房', /厨|台面/],
  ['主卧', /卧/],
  ['卫生间', /卫|水/],
  ['书房', /书/],
  ['餐厅', /餐/],
  ['儿童房', /儿童|孩子/],
  ['阳台', /阳台/],
]
const roomIn = (picture: string) => ROOMS[Number(/\d+/.exec(picture)) - 1]![0]

const pictureOf = (index: number) => `VELK/images/homes/home-${(index % ROOMS.length) + 1}.jpg`

/** The ids below a known catalogue. Both environments of the demonstration hold the same ones. */
const subCatalogId = (catalog: Catalog, path: number[]) =>
  `${CATALOGS[catalog].UAT.slice(0, 13)}${path.map((index) => index + 1).join('0')}`.padEnd(19, '0')

interface Node {
  id: string
  name: string
  picture: string
  children: Node[]
}

const treeOf = (catalog: Catalog, entries: SubCatalog[], above: number[] = []): Node[] =>
  entries.map(({ name, children = [] }, index) => {
    const path = [...above, index]
    return {
      id: subCatalogId(catalog, path),
      name,
      picture: pictureOf(path.reduce((sum, step) => sum * 3 + step, 1)),
      children: treeOf(catalog, children, path),
    }
  })

/** The catalogues that have others below them, by the ids of their roots. */
export const catalogTrees = new Map(
  (
    [
      ['encyclopedia', '装修百科', ENCYCLOPEDIA],
      ['instructions', '操作指引', INSTRUCTIONS],
    ] as const
  ).flatMap(([catalog, name, entries]) =>
    Object.values(CATALOGS[catalog]).map((id): [string, Node] => [
      id,
      { id, name, picture: pictureOf(0), children: treeOf(catalog, entries) },
    ]),
  ),
)

interface Place {
  catalog: Catalog
  title: string
  /** The article's catalogue with all above it. */
  catalogs: string[]
}

const placesIn = (catalog: Catalog, entries: SubCatalog[], above: string[], steps: number[] = []): Place[] =>
  entries.flatMap(({ titles = [], children = [] }, index) => {
    const path = [...steps, index]
    const catalogs = [...above, subCatalogId(catalog, path)]
    return [...titles.map((title) => ({ catalog, title, catalogs })), ...placesIn(catalog, children, catalogs, path)]
  })

const idsOf = (catalog: Catalog) => [...new Set(Object.values(CATALOGS[catalog]))]

const PLACES: Place[] = [
  ...Object.entries(TITLES).flatMap(([name, titles]) => {
    const catalog = name as Catalog
    return titles.map((title) => ({ catalog, title, catalogs: idsOf(catalog) }))
  }),
  ...placesIn('encyclopedia', ENCYCLOPEDIA, idsOf('encyclopedia')),
  ...placesIn('instructions', INSTRUCTIONS, idsOf('instructions')),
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
    labelList: [] as ContentLabel[],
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

const sitePictures = (...nodes: string[]) => nodes.map((node) => ({ ossKey: `VELK/images/sites/node_${node}.jpg` }))

const STEPS = ['打开工作台，进入对应的功能。', '按提示填写，带红色星号的是必填项。', '提交后可以在列表里看到它的状态。']

/** Help that needs more than a few steps, in each form that its authors use. */
const HELP: Partial<Record<string, object>> = {
  排一份施工计划: {
    contentTemplateType: 'tpl_common_text',
    richtextContent: `<section style="width: 661px;"><p>在工地详情里打开“施工计划”，先选计划模板，再填开工日期，每个节点的日期会自己排好。</p><img src="/bucket/VELK/images/sites/node_start.svg" alt="开工"></section><section style="display: inline-block;vertical-align: middle;width: 50%;"><p>节假日不施工的，会自动顺延。</p></section><table><tbody><tr><td width="240">节点</td><td width="240">工期</td><td width="240">谁来验收</td></tr><tr><td>水电</td><td>12 天</td><td>项目经理、业主</td></tr></tbody></table>`,
  },
  发起工地验收: {
    contentTemplateType: 'tpl_common_module',
    moduleList: [
      {
        name: '拍照',
        desc: '站在门口拍一张全景，再拍每个要验收的细部。',
        imageList: sitePictures('masonry', 'waterproof'),
      },
      {
        name: '提交',
        desc: '勾选验收项，不合格的写明怎样整改。业主会收到签字提醒。',
        imageList: sitePictures('finish'),
      },
    ],
  },
  修改单据再同意: {
    contentTemplateType: 'tpl_common_pdf',
    fileList: [
      { name: '哪些单据可以由审批人修改.pdf', size: 1_572_864, ossKey: 'VELK/files/sample.pdf' },
      { name: '审批流程说明.pdf', size: 24_576, ossKey: 'VELK/files/sample.pdf' },
    ],
  },
}

const instruction = (title: string) => ({
  contentTemplateType: 'tpl_common_module',
  moduleList: STEPS.map((desc, index) => ({
    name: index ? `第${index + 1}步` : title,
    desc,
    imageList: [],
  })),
})

const story = (title: string, media: { ossKey: string }[]) => ({
  contentTemplateType: 'tpl_common_long_image',
  imageVideoList: media,
  loopImageList: media,
  materialContent: `${title}。\n设计师从一家人的生活习惯出发，先定动线与收纳，再定风格与材料。`,
})

/** A home as designed: what it looks like, room after room, and one in three from within. */
const designCase = (title: string, pictures: string[], place: number) => ({
  contentTemplateType: 'tpl_case',
  videoCoverImage: [{ ossKey: pictures[1] }],
  loopImageList: [...pictures, ...(place % 2 ? [VIDEOS[place % VIDEOS.length]!] : [])].map((ossKey) => ({ ossKey })),
  fullViewUrl: place % 3 ? '' : 'https://pano.home.example.com/tour/1',
  moduleList: [
    {
      caseModuleTypeCode: 'DesignEffect',
      caseIntroduction: `${title}：业主一家四口，喜欢在餐桌边工作和聊天。设计把餐厅放在家的中心，动线从玄关开始就通向光。`,
      caseIntroductionList: [],
      spaceList: pictures.map((ossKey) => ({
        spaceName: roomIn(ossKey),
        spaceImageList: [{ coverImage: { ossKey } }],
        spaceImageDescList: [{ imageList: [], desc: '墙面留白，木色收边，灯光只照需要的地方。' }],
      })),
    },
  ],
})

function placedArticle(db: Database, random: Random, { catalog, title, catalogs }: Place, index: number) {
  const place = PLACES.filter((other) => other.catalog === catalog).findIndex((other) => other.title === title)
  const isVideo = catalog === 'videos' || (WITH_VIDEOS.includes(catalog) && place % 4 === 3)
  const room = ROOMS.findIndex(([, words]) => words.test(title))
  const pictures = [0, 1, 2].map((next) => pictureOf((room < 0 ? index : room) + next))
  const media = (isVideo ? [VIDEOS[place % VIDEOS.length]!] : pictures).map((ossKey) => ({ ossKey }))
  const id = `1002${Object.keys(CATALOGS).indexOf(catalog)}000000000000${String(place + 1).padStart(2, '0')}`
  const attachmentList = place ? [] : ATTACHMENTS
  const contentOf: Partial<Record<Catalog, () => object>> = {
    instructions: () => HELP[title] ?? instruction(title),
    inspiration: () => designCase(title, pictures, place),
    localCase: () => designCase(title, pictures, place),
    countryCase: () => designCase(title, pictures, place),
  }
  const content = contentOf[catalog]?.() ?? story(title, media)
  const plain = article(db, random, id, title, content)
  return {
    ...plain,
    coverImage: pictures[0]!,
    coverImg: pictures[0]!,
    catalogs: isVideo ? [...new Set([...catalogs, ...idsOf('videos')])] : catalogs,
    category: CATEGORIES[catalog] ?? '',
    attachmentList,
    labelList: (LABELS[catalog] ?? []).map((type) => labelOf(type, title, random)),
    urlType: isVideo ? 'VIDEO' : 'PICTURE',
    raw: { ...plain.raw, coverImage: pictures[0]!, attachmentList },
  }
}

/** The articles of the content service. */
export const articles = collection('articles', (db, random) => [
  ...DOCUMENTS.flatMap(([ids, title, content]) => ids.map((id) => article(db, random, id, title, content))),
  ...PLACES.map((place, index) => placedArticle(db, random, place, index)),
])
