import type { Catalog } from '@/api/catalogs'
import { push, type PageParams } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'

/** A kind of content that is shown to customers: where its articles open, and who hears of changes. */
export interface ContentKind {
  catalog: Catalog
  /** The tab of the user's favourites that keeps its articles; without one they can't be marked. */
  category?: string
  detail: RouteName
  /** Plays its articles with videos. */
  video?: RouteName
  /** What its pages are told besides the article. */
  params?: () => PageParams
  /** Its lists load anew when an article was read or marked. */
  changed?: 'refresh_decoration_list' | 'refresh_decoration_encyclopedia_list' | 'fresh_global_list'
}

const BRAND: Omit<ContentKind, 'catalog'> = {
  detail: 'brand-strength-detail',
  video: 'brand-strength-video',
  params: () => ({ showImg: 'true', businessCategory: 'HOME_RENOVATION_ENCYCLOPEDIA' }),
}

const CASE = { detail: 'case-detail', changed: 'fresh_global_list' } as const
const NO_SCOPE = { marketClassify: '', localCaseScope: '' }

export const CONTENT_KINDS = {
  shooting: {
    catalog: 'shooting',
    category: 'INTERIOR_DECORATION_PHOTOGRAPHY',
    detail: 'decoration-shooting-detail',
    video: 'decoration-shooting-video',
    params: () => ({ shareUserId: useUserStore().userInfo?.id }),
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
  inspiration: {
    ...CASE,
    catalog: 'inspiration',
    category: 'FIND_INSPIRATION',
    params: () => ({ ...NO_SCOPE, biType: 'group-case' }),
  },
  localCase: { ...CASE, catalog: 'localCase', category: 'LOCAL_CITY_CASE', params: () => NO_SCOPE },
  countryCase: {
    ...CASE,
    catalog: 'countryCase',
    category: 'FIND_INSPIRATION',
    params: () => ({ ...NO_SCOPE, biType: 'group-case' }),
  },
} satisfies Record<string, ContentKind>

/** Opens the videos of an article where it has some. */
export function openArticle(kind: ContentKind, { id, videoList = [] }: { id: string; videoList?: string[] }) {
  const { detail, video, category, params } = kind
  const named = detail === 'case-detail' ? { caseId: id } : { articleId: id }
  return push(video && videoList.length ? video : detail, {
    ...named,
    ...(category && { businessCategory: category }),
    ...params?.(),
  })
}
