import { apiMcsSelectOpenArticleInfo, type Article } from '@/api/content'
import { envConfig } from '@/core/config'

type ArticleIds = Partial<Record<'UAT' | 'PRO', string>>

/** Articles of the content service that belong to the app itself, by environment. */
export const PROTOCOL_ARTICLE_IDS: Partial<Record<string, ArticleIds>> = {
  'user-protocol': { UAT: '994960581352718338', PRO: '995049173052403836' },
  'privacy-protocol': { UAT: '994960581352718337', PRO: '995049173052403835' },
}
export const CONTACT_QR_ARTICLE_IDS: ArticleIds = { UAT: '992772504538546177', PRO: '992876248895430672' }
export const WRITE_OFF_NOTICE_ARTICLE_IDS: ArticleIds = { UAT: '1056282248242724867', PRO: '1056570767561896063' }

export const articleIdOf = (ids: ArticleIds = {}) => ids[envConfig.nodeEnvType]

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

/** Object keys of the codes by which the help desk is reached: WeCom first, then Feishu. */
export async function loadContactPictures(): Promise<string[]> {
  const id = articleIdOf(CONTACT_QR_ARTICLE_IDS)
  const reply = id ? await apiMcsSelectOpenArticleInfo(id) : null
  const images = reply?.status ? readArticleContent(reply.data).moduleList?.[0]?.imageList : []
  return images?.flatMap(({ ossKey }) => ossKey ?? []) ?? []
}
