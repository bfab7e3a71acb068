/*
 * Serves articles, their catalog trees and their labels, to sessions and to readers without one.
 * The page and the single article are each built by one function that several routes share, so a
 * change there shows on all of them. Counts are never written back to an article: they are its
 * stored numbers plus the views and marks recorded elsewhere, added up whenever it is read.
 */
import { articles, catalogTrees } from '../data/articles.ts'
import { behaviors } from '../data/behaviors.ts'
import { contentLabels } from '../data/contentLabels.ts'
import { favourites } from '../data/favourites.ts'
import type { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, type Service } from '../service.ts'

interface ArticleQuery {
  pageNo: number
  pageSize: number
  catalogIdList?: string | string[]
  /** Whole trees, each by the ids from the top down. */
  catalogIdPathList?: string[]
  searchKeyword?: string
  wechatContent?: string
  /** "ShiPin" for those with videos. */
  tagList?: string
  labelList?: string[]
  sortField?: string
  /** Whoever says for whom they ask learns what that person has marked. */
  operatorId?: string
}

type StoredArticle = ReturnType<typeof articles>[number]

const marksOn = (db: Database, { id }: StoredArticle) => favourites(db).filter(({ businessId }) => businessId === id)

/** How often people have read and marked an article. */
export function countsOf(db: Database, article: StoredArticle) {
  const { id, viewNum, collectNum } = article
  const views = behaviors(db).filter(({ businessId, actionType }) => businessId === id && actionType === 'view')
  // An article stored with 120 views and viewed 3 times since shows 123. Marks are added in the
  // same way, whoever made them.
  return { viewNum: viewNum + views.length, collectCount: collectNum + marksOn(db, article).length }
}

/**
 * Each entry gives the number to sort by, highest first. A sortField that isn't listed leaves the
 * stored order.
 */
const ORDERS: Partial<Record<string, (article: StoredArticle) => number>> = {
  create_dt: ({ lastUpdateDt }) => lastUpdateDt,
  praise_count: ({ collectNum }) => collectNum,
}

/**
 * Needs just the input and the database, not a user, which lets the open routes use it too.
 */
function articlePage({ input, db }: { input: ArticleQuery; db: Database }) {
  // Of a path only the last id counts, the deepest catalog: "1,4,9" asks for 9. Both kinds of
  // input are then merged into one list.
  const wanted = [input.catalogIdList ?? [], (input.catalogIdPathList ?? []).map((path) => path.split(',').at(-1)!)]
  // Articles in no catalog are never listed. An article must carry all the labels asked for, and
  // an empty label list excludes nothing.
  const found = articles(db).filter(
    ({ title, catalogs, urlType, labelList }) =>
      catalogs.length &&
      passes(catalogs, wanted.flat()) &&
      (input.tagList !== 'ShiPin' || urlType === 'VIDEO') &&
      (input.labelList || []).every((code) => labelList.some(({ labelCode }) => labelCode === code)) &&
      mentions([title], input.searchKeyword || input.wechatContent),
  )
  const order = ORDERS[input.sortField ?? '']
  const sorted = order ? found.toSorted((one, other) => order(other) - order(one)) : found
  // Counts and marks are worked out after paging, so just for the articles that are returned.
  const { records, ...page } = pageOf(sorted, input)
  // Without an operatorId there is nothing to spread, and isCollect is absent rather than false.
  const markOn = (article: StoredArticle) =>
    input.operatorId && { isCollect: marksOn(db, article).some(({ userId }) => userId === input.operatorId) }
  return {
    ...page,
    records: records.map((article) => ({ ...article, ...countsOf(db, article), ...markOn(article) })),
  }
}

function articleInfo(db: Database, id: string) {
  const article = findIn(articles(db), id, '文章不存在或已下架')
  const { viewNum, collectCount } = countsOf(db, article)
  // The same view count goes out under two names, and praise is a fixed 0.
  return { ...article, counterInfo: { viewNum, viewCount: viewNum, collectCount, praiseCount: 0 } }
}

export function contentArea(rest: Service) {
  rest.post<ArticleQuery>('/proxy/mcs/article/selectArticlePage', articlePage)
  rest.get('/proxy/mcs/article/selectArticleInfo', ({ input, db }) => articleInfo(db, input.id ?? ''))
  // The guides' own service knows the same cases.
  rest.get('/proxy/brightlead/case/v2/detail/:id', ({ input, db }) => articleInfo(db, input.id ?? ''))
  // Accepts the report and answers null without recording anything, so it doesn't raise the view
  // counts.
  rest.post('/proxy/brightlead/behavior/create', () => null)
  rest.get('/proxy/mcs/catalog/getTreeByRootId', ({ input }) => catalogTrees.get(input.id ?? ''))
  rest.get('/proxy/mcs/label/selectLabelGroupInfo', ({ input }) => ({
    labelList: contentLabels.filter(({ typeCode }) => typeCode === input.typeCode),
  }))
}

/** The same for readers without a session. */
export function openContentArea(gateway: Service) {
  // An operatorId in the input is honoured here as well, so marks can be shown without a session.
  gateway.open.post<ArticleQuery>('/mcs/anonymous/selectOpenArticlePage', articlePage)
  gateway.open.get('/mcs/anonymous/selectOpenArticleInfo', ({ input, db }) => articleInfo(db, input.id ?? ''))
}
