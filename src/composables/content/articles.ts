import { CATALOGS, type Catalog } from '@/api/catalogs'
import { apiMcsArticleSelectArticlePage, type Article } from '@/api/content'
import { envConfig } from '@/core/config'
import { isImageUrl, isVideoUrl } from '@/core/oss'
import type { ApiResponse, PageResult } from '@/core/rest'
import { useUserStore } from '@/stores/userState'
import { usePagedList } from '../lists/usePagedList'

export const catalogId = (catalog: Catalog) => (CATALOGS[catalog] as Record<string, string>)[envConfig.nodeEnvType]

export interface ArticleItem {
  image?: { ossKey?: string }
  text?: { content?: string }
}

/** What an article's `content` holds; the template type says which fields are filled. */
export interface ArticleContent {
  contentTemplateType?: string
  productChannel?: string
  productPrice?: string | number
  imageVideoList?: { ossKey?: string }[]
  loopImageList?: { ossKey?: string }[]
  /** The article's plain text. */
  materialContent?: string
  /** By the name of the module that draws the items. */
  imageTextList?: Record<string, ArticleItem[]>
  moduleList?: { desc?: string; imageList?: { ossKey?: string }[] }[]
  richtextContent?: string
}

export function readArticleContent(article: Pick<Article, 'content'> | null | undefined): ArticleContent {
  try {
    return (JSON.parse(article?.content || '{}') as ArticleContent | null) ?? {}
  } catch {
    return {}
  }
}

export interface ParsedArticle extends Omit<Article, 'content'> {
  content: ArticleContent
  /** Object keys of what the article shows. */
  imageList: string[]
  videoList: string[]
}

/** An article whose content can't be read is shown without any. */
export function parseArticle(article: Article): ParsedArticle {
  const content = readArticleContent(article)
  const keys = (content.imageVideoList ?? []).flatMap(({ ossKey }) => ossKey ?? [])
  return { ...article, content, imageList: keys.filter(isImageUrl), videoList: keys.filter(isVideoUrl) }
}

const TITLE_LENGTH = 24

/** As much of a title as fits on a card. */
export const shortTitle = (title = '') => (title.length > TITLE_LENGTH ? `${title.slice(0, TITLE_LENGTH)} ...` : title)

/** What lists and searches of articles may ask for. */
export interface ArticleFilter {
  catalogIdList?: string | string[]
  catalogIdPathList?: string[]
  catalogIdListAndPathListUseOrder?: boolean
  sortList?: { col: string; desc: boolean }[]
  wechatContent?: string
  searchKeyword?: string
  tagBrandList?: string[]
  tagList?: string
  labelList?: string[]
  /** Whose marks the articles are to carry. */
  operatorId?: string
  sortField?: string
}

export const latestFirst = ['is_top', 'sort', 'publish_dt'].map((col) => ({ col, desc: true }))

export const articleQuery = (filter: ArticleFilter) => ({
  articleStatus: 'published',
  searchType: 'erp_decoration',
  sortList: latestFirst,
  ...filter,
})

/** A page of articles, ready to be shown. */
export async function parsedPage(call: Promise<ApiResponse<Partial<PageResult<Article>>>>) {
  const reply = await call
  if (!reply.status) return reply
  return { ...reply, data: { ...reply.data, records: reply.data?.records?.map(parseArticle) } }
}

interface ArticleListOptions {
  filter?: () => ArticleFilter
  pageSize?: number
  /** They can be marked in the list, which has to know for that what the user has marked already. */
  stars?: boolean
}

/** The articles of a catalogue, ready to be shown. */
export function useArticleList(
  catalog: Catalog | undefined,
  { filter = () => ({}), pageSize = 10, stars = false }: ArticleListOptions = {},
) {
  const list = usePagedList<ParsedArticle, ReturnType<typeof articleQuery>>({
    pageSize,
    query: () =>
      articleQuery({
        ...(catalog && { catalogIdList: catalogId(catalog) }),
        ...(stars && { operatorId: useUserStore().userInfo?.id }),
        ...filter(),
      }),
    fetch: (request) => parsedPage(apiMcsArticleSelectArticlePage(request)),
  })
  return Object.assign(list, { stars })
}
