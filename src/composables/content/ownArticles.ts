import { apiMcsSelectOpenArticleInfo } from '@/api/content'
import { envConfig } from '@/core/config'
import { readArticleContent } from './articles'

type ArticleIds = Partial<Record<'UAT' | 'PRO', string>>

/** Articles of the content service that belong to the app itself, by environment. */
export const PROTOCOL_ARTICLE_IDS: Partial<Record<string, ArticleIds>> = {
  'user-protocol': { UAT: '994960581352718338', PRO: '995049173052403836' },
  'privacy-protocol': { UAT: '994960581352718337', PRO: '995049173052403835' },
}
export const CONTACT_QR_ARTICLE_IDS: ArticleIds = { UAT: '992772504538546177', PRO: '992876248895430672' }
export const WRITE_OFF_NOTICE_ARTICLE_IDS: ArticleIds = { UAT: '1056282248242724867', PRO: '1056570767561896063' }

export const articleIdOf = (ids: ArticleIds = {}) => ids[envConfig.nodeEnvType]

/** Object keys of the codes by which the help desk is reached: WeCom first, then Feishu. */
export async function loadContactPictures(): Promise<string[]> {
  const id = articleIdOf(CONTACT_QR_ARTICLE_IDS)
  const reply = id ? await apiMcsSelectOpenArticleInfo(id) : null
  const images = reply?.status ? readArticleContent(reply.data).moduleList?.[0]?.imageList : []
  return images?.flatMap(({ ossKey }) => ossKey ?? []) ?? []
}
