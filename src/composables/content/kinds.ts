import type { Catalog } from '@/api/catalogs'
import { push, type PageEntry, type PageParams } from '@/core/navigation'
import { routeByName, type RouteName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import type { ShareData, SharedObject } from '../share/useShare'

/** A kind of content that is shown to customers: where its articles open, how they are shared, who hears of changes. */
export interface ContentKind {
  catalog: Catalog
  /** The tab of the user's favourites that keeps its articles; without one they can't be marked. */
  category?: string
  detail: RouteName
  /** Plays its articles with videos. */
  video?: RouteName
  /** The parameter that names the article to its pages, where it isn't `articleId`. */
  idName?: 'articleId' | 'caseId'
  /** What its pages are told besides the article. */
  params?: () => PageParams
  /** What a shared article is counted as. */
  shared?: SharedObject
  /** Its lists load anew when an article was read or marked. */
  changed?: 'refresh_decoration_list' | 'refresh_decoration_encyclopedia_list' | 'fresh_global_list'
}

const BRAND: Omit<ContentKind, 'catalog'> = {
  detail: 'brand-strength-detail',
  video: 'brand-strength-video',
  params: () => ({ showImg: 'true', businessCategory: 'HOME_RENOVATION_ENCYCLOPEDIA' }),
}

const NO_SCOPE = { marketClassify: '', localCaseScope: '' }

const CASE = {
  category: 'FIND_INSPIRATION',
  detail: 'case-detail',
  idName: 'caseId',
  params: () => ({ ...NO_SCOPE, biType: 'group-case' }),
  shared: { businessType: 'case-detail', businessName: '案例详情' },
  changed: 'fresh_global_list',
} as const

export const CONTENT_KINDS = {
  shooting: {
    catalog: 'shooting',
    category: 'INTERIOR_DECORATION_PHOTOGRAPHY',
    detail: 'decoration-shooting-detail',
    video: 'decoration-shooting-video',
    params: () => ({ shareUserId: useUserStore().userInfo?.id }),
    shared: { businessType: 'decoration-shooting-detail', businessName: '装修实拍详情' },
    changed: 'refresh_decoration_list',
  },
  encyclopedia: {
    catalog: 'encyclopedia',
    category: 'HOME_RENOVATION_ENCYCLOPEDIA',
    detail: 'decoration-encyclopedia-detail',
    video: 'decoration-encyclopedia-video',
    changed: 'refresh_decoration_encyclopedia_list',
  },
  brand: { ...BRAND, catalog: 'brand' },
  showcase: { ...BRAND, catalog: 'showcase' },
  praise: { ...BRAND, catalog: 'praise', params: undefined },
  instructions: { catalog: 'instructions', detail: 'operating-instructions-detail' },
  inspiration: { ...CASE, catalog: 'inspiration' },
  localCase: { ...CASE, catalog: 'localCase', category: 'LOCAL_CITY_CASE', params: () => NO_SCOPE },
  countryCase: { ...CASE, catalog: 'countryCase' },
} satisfies Record<string, ContentKind>

const paramsOf = ({ idName = 'articleId', category, params }: ContentKind, id: string): PageParams => ({
  [idName]: id,
  ...(category && { businessCategory: category }),
  ...params?.(),
})

/** Articles with videos open where those are played, if the kind has such a page. */
export const openArticle = (kind: ContentKind, id: string, isVideo = false) =>
  push((isVideo && kind.video) || kind.detail, paramsOf(kind, id))

/** The card by which customers open an article on the same page, which is told the same. */
export const articleCard = (
  kind: ContentKind,
  { id, title }: { id: string; title?: string },
  page: RouteName = kind.detail,
): ShareData => ({ path: routeByName(page).path, title, id, sharerType: 'B', ...paramsOf(kind, id) })

/** The article that a page is to show. Older cards name it by nothing but `id`. */
export const askedArticle = ({ articleId, caseId, id = '' }: PageEntry['query']) => articleId || caseId || id
