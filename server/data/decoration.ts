/*
 * Lays out the content page of a company as a list of blocks, each of which names a component and
 * carries its own settings, pictures and jumps. contentPage picks the articles of two categories,
 * turns them into blocks through siteCube and caseTile, and sets them between fixed banners,
 * entries and pictures. The small helpers below give pictures and jumps the same shape wherever
 * they occur. Nothing is kept between calls: the blocks are put together anew from the articles of
 * that moment, while the fixed entries are built once, on loading, and shared by all companies.
 */
import type { DecorationEntry, DecorationItem, DecorationJump } from '../../src/api/decoration.ts'
import type { Database } from '../database.ts'
import { articles } from './articles.ts'

/**
 * Derived from what the articles really return, so a field renamed there shows up here as a type
 * error.
 */
type StoredArticle = ReturnType<typeof articles>[number]

/** Blocks say in which apps they are shown: the staff's and the customers'. */
const EVERYWHERE = { clientMode: ['B', 'C'] }
/**
 * Both picture lists of the page use this, so a change moves the entries and the inspiration tiles
 * alike.
 */
const SIDES = { marginX: { marginXValue: 24 }, radius: true }

/**
 * A list even for a single picture, the same shape as the loopImageList that siteCube puts in its
 * place for a video.
 */
const picture = (ossKey: string) => [{ ossKey }]
const jumpTo = (path: string): DecorationJump => ({ router: { VELK: { navigateType: 'push', path } } })

/**
 * Each row holds a title, the name of a picture file and the path of a page. The row with "map",
 * for example, shows VELK/images/decoration/map.png and pushes pages-case/map-case/index.
 */
const ENTRIES = [
  ['装修实拍', 'shooting', 'pages-material/decoration-shooting/index'],
  ['装修百科', 'encyclopedia', 'pages-material/decoration-encyclopedia/index'],
  ['装修灵感', 'inspiration', 'pages-case/decoration-inspiration/index'],
  ['品牌实力', 'brand', 'pages-material/brand-strength/index'],
  ['同城案例', 'map', 'pages-case/map-case/index'],
  ['找户型', 'plans', 'pages-case/house-case/index'],
  ['物料库', 'materials', 'pages-material/material-store/index'],
  ['透明工厂', 'factory', 'pages-video/transparent-factory/index'],
].map(([title, name, path]): DecorationEntry => ({
  ...EVERYWHERE,
  title,
  image: picture(`VELK/images/decoration/${name}.png`),
  jump: jumpTo(path!),
}))

/**
 * Shown in this order; "install-2" becomes VELK/images/sites/node_install-2.png.
 */
const SITES = ['finish', 'install-2', 'painting', 'carpentry-2', 'masonry-3', 'waterproof', 'plumbing']
const MATERIALS = [
  ['橱柜', 'cabinets'],
  ['瓷砖', 'tiles-sand'],
  ['地板', 'flooring'],
  ['木门', 'doors'],
]

/**
 * Gives two blocks, the gap and the title, so callers have to spread the result into their list.
 */
const heading = (title: string): DecorationItem[] => [
  { component: 'DecorationEmpty', setting: { ...EVERYWHERE, height: 24 } },
  { component: 'DecorationTitle', styles: { marginX: true }, align: { model: 'left' }, value: { title } },
]

/**
 * The name of the id differs by page: cases are opened with caseId, articles with articleId. An
 * article with id 7 opened as a case ends in "?caseId=7&businessCategory=" and its category.
 */
const opens = (page: string, { id, category }: StoredArticle, name: 'caseId' | 'articleId') =>
  jumpTo(`${page}?${name}=${id}&businessCategory=${category}`)

const caseTile = (article: StoredArticle): DecorationEntry => ({
  ...EVERYWHERE,
  title: article.title,
  image: picture(article.coverImage),
  jump: opens('pages-case/case-detail/index', article, 'caseId'),
})

/** A picture in a cell of a cube. */
const cell = (title: string, model: string, { coverImage }: StoredArticle, jump: DecorationJump) => ({
  children: [
    {
      ...EVERYWHERE,
      component: 'DecorationImg',
      styles: { radius: true },
      title: { value: title, model },
      image: { value: picture(coverImage), jump },
    },
  ],
})

/** A video that plays by itself beside two articles about sites. */
function siteCube(shots: StoredArticle[]): DecorationItem {
  // Takes the first two picture articles in list order. The category must hold at least two of
  // them and one video, since the cells read fields of all three and would throw on a missing one.
  const [first, second] = shots.filter(({ urlType }) => urlType === 'PICTURE')
  // The latest one shows work on a site.
  const film = shots.findLast(({ urlType }) => urlType === 'VIDEO')!
  const read = (article: StoredArticle) => opens('pages-material/decoration-shooting/detail', article, 'articleId')
  const video = cell(
    '工艺现场',
    'style2',
    film,
    opens('pages-material/decoration-shooting/videoDetail', film, 'articleId'),
  )
  // The content of a video article is JSON text. Its loopImageList replaces the cover that cell
  // has just set, while the jump to the video page stays as it was.
  video.children[0]!.image.value = (JSON.parse(film.content) as { loopImageList: { ossKey: string }[] }).loopImageList
  return {
    component: 'DecorationLayout',
    styles: { marginX: true },
    cube: {
      row: 6,
      containerHeight: 626,
      list: [
        { top: 0, left: 0, width: 3, height: 6, right: 3, bottom: 6 },
        { top: 0, left: 3, width: 3, height: 3, right: 6, bottom: 3 },
        { top: 3, left: 3, width: 3, height: 3, right: 6, bottom: 6 },
      ],
    },
    children: [
      video,
      cell('完工实景', 'style2', first!, read(first!)),
      cell('设计师讲解', 'style2', second!, read(second!)),
    ],
  }
}

/** The page that the company has laid out for its content tab. */
export function contentPage(db: Database): DecorationItem[] {
  // Keeps the order of the articles, so the slice further down takes the first four of their
  // category.
  const of = (category: string) => articles(db).filter((article) => article.category === category)
  const blocks: DecorationItem[] = [
    { component: 'DecorationTitle', styles: { model: 'style1' }, value: { title: db.company.corpName } },
    { component: 'DecorationSearch', styles: { marginX: true }, setting: EVERYWHERE },
    { component: 'DecorationEmpty', setting: { ...EVERYWHERE, height: 24 } },
    {
      component: 'DecorationSwiper',
      styles: { marginX: true, radius: true },
      setting: { autoplay: true, loop: true },
      list: [1, 2, 3].map((number) => ({ image: picture(`VELK/images/decoration/banner-${number}.png`) })),
    },
    { component: 'DecorationEmpty', setting: { ...EVERYWHERE, height: 24 } },
    { component: 'DecorationImgList', styles: SIDES, setting: { listModel: 4, showTitle: true }, dataList: ENTRIES },
    { component: 'DecorationEmpty', setting: { ...EVERYWHERE, height: 24 } },
    { component: 'DecorationCallingCard', styles: { marginX: true }, setting: EVERYWHERE },
    ...heading('装修现场'),
    siteCube(of('INTERIOR_DECORATION_PHOTOGRAPHY')),
    ...heading('设计师的灵感'),
    {
      component: 'DecorationImgList',
      styles: SIDES,
      setting: { listModel: 2, showTitle: true },
      dataList: of('FIND_INSPIRATION').slice(0, 4).map(caseTile),
    },
    ...heading('本周工地'),
    {
      component: 'DecorationScrollX',
      styles: { marginX: true, radius: true },
      list: SITES.map((stage) => ({ image: picture(`VELK/images/sites/node_${stage}.png`) })),
    },
    ...heading('我们用的材料'),
    {
      component: 'DecorationMenu',
      styles: { marginX: true, radius: true },
      setting: { listModel: 4, showTitle: true },
      dataList: MATERIALS.map(([title, name]) => ({ title, image: picture(`VELK/images/materials/${name}.png`) })),
    },
  ]
  // Ids are positions counted from 1, so they shift when a block is put in before others. The id
  // is written first, and a block that brought its own would keep that one.
  return blocks.map((block, index) => ({ id: String(index + 1), ...block }))
}
