/*
 * Defines the places a search looks in and the article filters for them. SEARCHED has one entry
 * per place, whose filter is built when called, and everywhere joins their catalogs into a single
 * filter.
 */
import { ENCYCLOPEDIA_PATH } from '@/api/catalogs'
import { catalogId, type ArticleFilter } from '@/composables/content/articles'
import { CONTENT_KINDS, type ContentKind } from '@/composables/content/kinds'
import { envConfig } from '@/core/config'

/** The best match first, not the latest. */
const byMatch: ArticleFilter = { sortList: undefined }

/**
 * An environment without a path of its own yields a list with one empty string, not an empty list.
 */
const encyclopediaPath = () => [(ENCYCLOPEDIA_PATH as Record<string, string>)[envConfig.nodeEnvType] ?? '']

/** Where the search looks. */
export const SEARCHED: { title: string; kind: ContentKind; filter: () => ArticleFilter }[] = [
  { title: '找灵感', kind: CONTENT_KINDS.inspiration, filter: () => byMatch },
  { title: '同城案例', kind: CONTENT_KINDS.localCase, filter: () => byMatch },
  { title: '装修实拍', kind: CONTENT_KINDS.shooting, filter: () => byMatch },
  {
    title: '装修百科',
    // Who looks something up wants to read.
    kind: { ...CONTENT_KINDS.encyclopedia, video: undefined },
    // The empty id list leaves the path to select the articles.
    filter: () => ({ ...byMatch, catalogIdList: [], catalogIdPathList: encyclopediaPath() }),
  },
]

/** All of it at once. */
export const everywhere = (): ArticleFilter => ({
  ...byMatch,
  catalogIdList: SEARCHED.map(({ kind }) => catalogId(kind.catalog)!),
  catalogIdPathList: encyclopediaPath(),
  catalogIdListAndPathListUseOrder: true,
})
