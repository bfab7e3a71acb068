import type { PageResult } from '@/core/rest'
import { gatewayBaseOptions, get, post, read } from './define'

export interface ContentLabel {
  id: string
  typeCode: string
  typeName: string
  labelName: string
  labelCode: string
}

export interface ArticleAttachment {
  name: string
  /** A whole address; may be empty. */
  fullPath?: string
  ossKey: string
}

export interface Article {
  id: string
  title: string
  /** Object keys or whole addresses. */
  coverImage?: string
  coverImg?: string
  /** JSON text whose form depends on the article's template; may be empty. */
  content?: string
  labelList?: ContentLabel[]
  collectCount?: number
  isCollect?: boolean
  counterInfo?: { viewNum?: number; viewCount?: number; collectCount?: number; praiseCount?: number }
  lastUpdateDt?: number | string
  attachmentList?: ArticleAttachment[]
  viewNum?: number
  viewCount?: number
  collectNum?: number
  /** The article as its author's system keeps it. */
  raw?: {
    title?: string
    name?: string
    coverImage?: string
    attachmentList?: ArticleAttachment[]
    /** JSON text. */
    content?: string
  }
}

interface ArticleQuery {
  id: string
  searchType?: string
}

const openArticle = get<Article, ArticleQuery>('/mcs/anonymous/selectOpenArticleInfo', gatewayBaseOptions)

/** Articles for everybody, also without a session. */
export const apiMcsSelectOpenArticleInfo = (query: string | ArticleQuery) =>
  openArticle(typeof query === 'string' ? { id: query } : query)
export const apiMcsSelectOpenArticlePage = read<PageResult<Article>>(
  '/mcs/anonymous/selectOpenArticlePage',
  gatewayBaseOptions,
)
export const apiMcsArticleSelectArticleInfo = get<Article, ArticleQuery>('/proxy/mcs/article/selectArticleInfo')
export const apiMcsArticleSelectArticlePage = read<PageResult<Article>>('/proxy/mcs/article/selectArticlePage')

export interface CatalogNode {
  id: string
  name: string
  /** Object key. */
  picture?: string
  children?: CatalogNode[]
}

export const apiMcsCatalogGetTreeByRootId = get<CatalogNode, { id: string }>('/proxy/mcs/catalog/getTreeByRootId')
export const apiMcsLabelSelectLabelGroupInfo = get<
  { labelList: ContentLabel[] },
  { groupCode: string; typeCode: string }
>('/proxy/mcs/label/selectLabelGroupInfo')

interface VideoChannel {
  refChannelId?: string
  finderUserName?: string
  avatarUrl?: string
}

/** The gateway answers a plain list, or one inside a record. */
export const apiBrightleadVideochannelAll = get<
  VideoChannel[] | { records?: VideoChannel[]; list?: VideoChannel[] },
  { type: number }
>('/brightlead/videochannel/all', { ...gatewayBaseOptions, unifiedToken: true, toast: false })

/** A case of the guides' own service. */
export interface GuideCase extends Article {
  type?: string
  description?: string
  caseIntroduction?: string
  remark?: string
}

export const apiBrightleadCaseDetail = get<GuideCase, { id: string }>('/proxy/brightlead/case/v2/detail/{id}')
export const apiBrightleadBehaviorCreate = post<
  unknown,
  { businessName: string; businessType?: string; businessId: string; actionType: 'VIEW' }
>('/proxy/brightlead/behavior/create', { toast: false })
