/*
 * Builds the articles of the content service and the catalogue trees that lead to them. Stories
 * and guides are flattened into `PLACES` when the module loads; the collection then makes an
 * article of each place, its body built by the function in `CONTENTS` or else by `tale`, and adds
 * the fixed documents once per id. Trees and places derive the ids of subcatalogues from the same
 * positions with the same function, which is what ties an article to its node. Reordering guides
 * or stories therefore changes ids.
 */
import { readFileSync } from 'node:fs'
import { CATALOGS, type Catalog } from '../../src/api/catalogs.ts'
import type { ContentLabel } from '../../src/api/content.ts'
import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { contentLabels } from './contentLabels.ts'
import { ROOMS } from './countryCases.ts'
import { ENCYCLOPEDIA, INSTRUCTIONS, type SubCatalog } from './guides.ts'
import { STORIES, type Story } from './stories.ts'

/**
 * Read while the module loads, relative to this module and not to the working directory; a missing
 * file keeps the whole module from loading.
 */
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

/** The favourites tab that keeps the articles of a catalogue. */
const CATEGORIES: Partial<Record<Catalog, string>> = {
  shooting: 'INTERIOR_DECORATION_PHOTOGRAPHY',
  encyclopedia: 'HOME_RENOVATION_ENCYCLOPEDIA',
  inspiration: 'FIND_INSPIRATION',
  localCase: 'LOCAL_CITY_CASE',
  countryCase: 'FIND_INSPIRATION',
}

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

/** Where the labels of sizes part, in square metres, and with them those of how many bedrooms there are. */
const SIZES = [60, 90, 120, 160]

/** Sizes and kinds of homes both go from small to large: one tells the other. */
function labelOf(typeCode: string, words: string, random: Random) {
  const ofType = (type: string) => contentLabels.filter((label) => label.typeCode === type)
  const labels = ofType(typeCode)
  // Both types are chosen by position, so `contentLabels` must list each of them from small to
  // large and in step with `SIZES`.
  if (['mianji', 'huxing'].includes(typeCode)) {
    const size = /(\d+)㎡/.exec(words)?.[1]
    // 89㎡ reaches only the limit of 60 and gives place 1, the second label of either type; 160㎡
    // reaches all four and gives place 4. Without a size, the bedroom label found in the words
    // gives the place, also for 'mianji'.
    const place = size
      ? SIZES.filter((limit) => Number(size) >= limit).length
      : ofType('huxing').findIndex(({ labelName }) => words.includes(labelName))
    // A place of -1, or one past the last label, finds nothing and leaves the choice to the search
    // by name.
    if (labels[place]) return labels[place]
  }
  return labels.find(({ labelName }) => words.includes(labelName)) ?? random.pick(labels)
}

/**
 * The keys are subjects that stories name, the values parts of file names: 水电 leads to
 * node_plumbing.jpg and node_plumbing-2.jpg.
 */
const SITES = {
  开工: 'start',
  拆改: 'demolition',
  水电: 'plumbing',
  防水: 'waterproof',
  泥瓦: 'masonry',
  木作: 'carpentry',
  油漆: 'painting',
  安装: 'install',
  竣工: 'finish',
}

/** The files of what stories show; what is missing here is the name of a cover. */
const MEDIA: Partial<Record<string, string[]>> = Object.fromEntries([
  ...Object.keys(ROOMS).map((room, index) => [room, [`images/homes/home-${index + 1}.jpg`]]),
  ...Object.entries(SITES).map(([work, node]) => [
    work,
    ['', '-2'].map((detail) => `images/sites/node_${node}${detail}.jpg`),
  ]),
  ...Object.entries({
    客厅: 'living',
    厨房: 'kitchen',
    主卧: 'bedroom',
    水电: 'plumbing',
    油漆: 'painting',
    竣工: 'site-tour',
  }).map(([subject, film]) => [`▶${subject}`, [`videos/${film}.mp4`]]),
])
/**
 * A leading ▶ asks for the film: `水电` gives two pictures, `▶水电` gives videos/plumbing.mp4. A
 * subject without an entry is taken as the name of a brand image.
 */
const mediaOf = (subject: string) =>
  (MEDIA[subject] ?? [`images/brand/${subject}.jpg`]).map((path) => ({ ossKey: `VELK/${path}` }))
/**
 * Takes the first subject shown, so a story needs at least one. Dropping the ▶ gives a film a
 * still picture as its cover: `▶水电` gets node_plumbing.jpg.
 */
const coverOf = ([, , subject]: Story) => mediaOf(subject!.replace('▶', ''))[0]!.ossKey

/** The ids below a known catalogue. Both environments of the demonstration hold the same ones. */
const subCatalogId = (catalog: Catalog, path: number[]) =>
  `${CATALOGS[catalog].UAT.slice(0, 13)}${path.map((index) => index + 1).join('0')}`.padEnd(19, '0')

interface Node {
  id: string
  name: string
  picture: string
  children: Node[]
}

/** The first story that a catalogue or those below it hold. */
const firstOf = ({ stories = [], children = [] }: SubCatalog): Story => stories[0] ?? firstOf(children[0]!)

const treeOf = (catalog: Catalog, entries: SubCatalog[], above: number[] = []): Node[] =>
  entries.map((entry, index) => {
    // An id depends on all positions from the root down: the third entry below the first has the
    // path 0, 2, which puts 103 after the root's thirteen digits, and zeros fill up to nineteen.
    const path = [...above, index]
    return {
      id: subCatalogId(catalog, path),
      name: entry.name,
      picture: coverOf(firstOf(entry)),
      children: treeOf(catalog, entry.children ?? [], path),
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
      { id, name, picture: 'VELK/images/homes/home-1.jpg', children: treeOf(catalog, entries) },
    ]),
  ),
)

interface Place {
  catalog: Catalog
  story: Story
  /** The article's catalogue with all above it. */
  catalogs: string[]
}

/**
 * Goes depth first and takes stories at every level, those of an entry before those of the entries
 * below it.
 */
const placesIn = (catalog: Catalog, entries: SubCatalog[], above: string[], steps: number[] = []): Place[] =>
  entries.flatMap(({ stories = [], children = [] }, index) => {
    const path = [...steps, index]
    // Has to follow the same steps as `treeOf`, or articles would name catalogues that no tree
    // contains.
    const catalogs = [...above, subCatalogId(catalog, path)]
    return [...stories.map((story) => ({ catalog, story, catalogs })), ...placesIn(catalog, children, catalogs, path)]
  })

const idsOf = (catalog: Catalog) => [...new Set(Object.values(CATALOGS[catalog]))]

/**
 * The order counts: an article's id holds its place within its catalogue, so a story inserted in
 * the middle renumbers those after it.
 */
const PLACES: Place[] = [
  ...Object.entries(STORIES).flatMap(([name, stories]) => {
    const catalog = name as Catalog
    return stories.map((story) => ({ catalog, story, catalogs: idsOf(catalog) }))
  }),
  ...placesIn('encyclopedia', ENCYCLOPEDIA, idsOf('encyclopedia')),
  ...placesIn('instructions', INSTRUCTIONS, idsOf('instructions')),
]

/**
 * Sets what all articles share. The fixed documents keep the empty cover, labels and catalogues,
 * while `placedArticle` overwrites them. The body is stored as JSON text, not as an object.
 */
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

/** Help in the other forms that its authors use. */
const HELP: Partial<Record<string, object>> = {
  排一份施工计划: {
    contentTemplateType: 'tpl_common_text',
    richtextContent: `<section style="width: 661px;"><p>在工地详情里打开“施工计划”，先选计划模板，再填开工日期，每个节点的日期会自己排好。</p><img src="/bucket/VELK/images/sites/node_start.svg" alt="开工"></section><section style="display: inline-block;vertical-align: middle;width: 50%;"><p>节假日不施工的，会自动顺延。</p></section><table><tbody><tr><td width="240">节点</td><td width="240">工期</td><td width="240">谁来验收</td></tr><tr><td>水电</td><td>12 天</td><td>项目经理、业主</td></tr></tbody></table>`,
  },
  修改单据再同意: {
    contentTemplateType: 'tpl_common_pdf',
    fileList: [
      { name: '哪些单据可以由审批人修改.pdf', size: 1_572_864, ossKey: 'VELK/files/sample.pdf' },
      { name: '审批流程说明.pdf', size: 24_576, ossKey: 'VELK/files/sample.pdf' },
    ],
  },
}

/**
 * A title found in `HELP` replaces the steps altogether, and the story's text is then ignored. The
 * skipped third item is the cover, so pictures of steps begin with the fourth.
 */
const instruction = ([title, text, , ...shown]: Story) =>
  HELP[title] ?? {
    contentTemplateType: 'tpl_common_module',
    moduleList: text.split('\n').map((step, index) => {
      // Each line of the text is one step, split at the full-width colon. Without a colon `desc`
      // is undefined, and `JSON.stringify` leaves it out.
      const [name, desc] = step.split('：')
      return { name, desc, imageList: shown[index] ? mediaOf(shown[index]) : [] }
    }),
  }

function tale([, materialContent, ...shown]: Story) {
  // One subject can add several files, as 水电 adds two, so there may be more media than subjects.
  const media = shown.flatMap(mediaOf)
  return {
    contentTemplateType: 'tpl_common_long_image',
    imageVideoList: media,
    loopImageList: media,
    materialContent,
  }
}

/** A home as designed: what it looks like, room after room, every second one in a film, and one in three from within. */
function designCase([, caseIntroduction, ...rooms]: Story, place: number) {
  const pictures = rooms.flatMap(mediaOf)
  // Rooms without a film drop out here, and at most the first film left is shown, at odd places.
  // Place 0 has the full view but no film, place 1 can have a film but no full view, and place 3
  // can have both.
  const films = rooms.map((room) => `▶${room}`).filter((film) => MEDIA[film])
  return {
    contentTemplateType: 'tpl_case',
    videoCoverImage: [pictures[0]],
    loopImageList: [...pictures, ...(place % 2 ? films.slice(0, 1).flatMap(mediaOf) : [])],
    fullViewUrl: place % 3 ? '' : 'https://pano.home.example.com/tour/1',
    moduleList: [
      {
        caseModuleTypeCode: 'DesignEffect',
        caseIntroduction,
        caseIntroductionList: [],
        spaceList: rooms.map((spaceName) => ({
          spaceName,
          spaceImageList: mediaOf(spaceName).map((coverImage) => ({ coverImage })),
          spaceImageDescList: [{ imageList: [], desc: ROOMS[spaceName] }],
        })),
      },
    ],
  }
}

const CONTENTS: Partial<Record<Catalog, (story: Story, place: number) => object>> = {
  instructions: instruction,
  inspiration: designCase,
  localCase: designCase,
  countryCase: designCase,
}

function placedArticle(db: Database, random: Random, { catalog, story, catalogs }: Place) {
  const [title, text, shown] = story
  // Compares story objects by identity, so `PLACES` must hold the very object passed in; a copy
  // would give -1.
  const place = PLACES.filter((other) => other.catalog === catalog).findIndex((other) => other.story === story)
  // A film as the first subject makes the whole article a video, which is then listed under the
  // videos catalogue besides its own. The set there keeps an id from appearing twice.
  const isVideo = shown!.startsWith('▶')
  // The second story of the catalogue at index 4 gets 1002, 4, twelve zeros and 02, nineteen
  // digits in all. Moving a key within `CATALOGS` changes these ids.
  const id = `1002${Object.keys(CATALOGS).indexOf(catalog)}000000000000${String(place + 1).padStart(2, '0')}`
  // Place 0 is falsy, so just the first article of a catalogue has attachments.
  const attachmentList = place ? [] : ATTACHMENTS
  const plain = article(db, random, id, title, (CONTENTS[catalog] ?? tale)(story, place))
  const coverImage = coverOf(story)
  return {
    ...plain,
    coverImage,
    coverImg: coverImage,
    catalogs: isVideo ? [...new Set([...catalogs, ...idsOf('videos')])] : catalogs,
    category: CATEGORIES[catalog] ?? '',
    attachmentList,
    labelList: (LABELS[catalog] ?? []).map((type) => labelOf(type, `${title} ${text}`, random)),
    urlType: isVideo ? 'VIDEO' : 'PICTURE',
    raw: { ...plain.raw, coverImage, attachmentList },
  }
}

/** The articles of the content service. */
export const articles = collection('articles', (db, random) => [
  ...DOCUMENTS.flatMap(([ids, title, content]) => ids.map((id) => article(db, random, id, title, content))),
  ...PLACES.map((place) => placedArticle(db, random, place)),
])
