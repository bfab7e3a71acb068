import {
  apiBehaviorCancel,
  apiBehaviorSave,
  apiUserFavoritesCancel,
  apiUserFavoritesCreate,
  type BehaviorRecord,
  type FavoriteRecord,
} from '@/api/behavior'
import { attempt } from '@/core/attempts'
import { emitAppEvent } from '../page/appEvents'
import type { ContentKind } from './kinds'

const traceOf = (businessId: string, actionType: BehaviorRecord['actionType']): BehaviorRecord => ({
  businessType: 'cms_article',
  businessId,
  actionType,
  appType: 'B',
  remark: '',
  relationId: '',
})

/** Counts that somebody has opened the article. */
export async function recordView({ changed }: Pick<ContentKind, 'changed'>, articleId?: string) {
  if (!articleId) return
  const reply = await apiBehaviorSave(traceOf(articleId, 'view')).catch(() => null)
  if (reply?.status && changed) emitAppEvent(changed)
}

/** Content as far as the user can mark it. */
export interface Markable {
  id: string
  title?: string
  coverImage?: string
  isCollect?: boolean
  collectCount?: number
}

interface Mark {
  /** The tab of the favourites that keeps it. Without one it is only counted. */
  category?: string
  /** How the favourites open it again. */
  urlType: FavoriteRecord['urlType']
  /** Its lists, where it is not marked in one of them. */
  changed?: ContentKind['changed']
}

async function store({ id, title, coverImage }: Markable, { category, urlType }: Mark, isMarked: boolean) {
  const counted = await (isMarked ? apiBehaviorSave : apiBehaviorCancel)(traceOf(id, 'collect'))
  if (!counted.status || category === undefined) return counted.status
  const favourite: FavoriteRecord = {
    businessType: 'MCS_ARTICLE',
    businessCategory: category,
    businessId: id,
    displayName: title,
    thumbnailUrl: coverImage,
    urlType,
    appType: 'B',
  }
  return (await (isMarked ? apiUserFavoritesCreate(favourite) : apiUserFavoritesCancel({ id }))).status
}

const busy = new Set<string>()

/** Marks an article for the user's favourites or takes the mark away; it is shown at once, unless it then fails. */
export async function toggleFavourite(article: Markable, mark: Mark) {
  if (busy.has(article.id)) return
  busy.add(article.id)
  const isMarked = !article.isCollect
  const show = (marked: boolean) =>
    Object.assign(article, {
      isCollect: marked,
      collectCount: Math.max((article.collectCount ?? 0) + (marked ? 1 : -1), 0),
    })
  show(isMarked)
  const isStored = await attempt(() => store(article, mark, isMarked)).catch(() => false)
  busy.delete(article.id)
  if (!isStored) return show(!isMarked)
  emitAppEvent('updateCollectLList')
  if (mark.changed) emitAppEvent(mark.changed)
}
