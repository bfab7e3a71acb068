import { articles } from '../data/articles.ts'
import type { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

interface ArticleQuery {
  pageNo: number
  pageSize: number
  catalogIdList?: string | string[]
  searchKeyword?: string
  wechatContent?: string
}

const articlePage = ({ input, db }: { input: ArticleQuery; db: Database }) =>
  pageOf(
    articles(db).filter(
      ({ title, catalogs }) =>
        passes(catalogs, input.catalogIdList) && mentions([title], input.searchKeyword || input.wechatContent),
    ),
    input,
  )

export function contentArea(rest: Service) {
  rest.post<ArticleQuery>('/proxy/mcs/article/selectArticlePage', articlePage)
  rest.get('/proxy/mcs/label/selectLabelGroupInfo', () => ({
    labelList: [
      { id: '1', labelCode: 'pano.home.example.com', labelName: '全景之家' },
      { id: '2', labelCode: 'vr.space.example.com', labelName: '空间漫游' },
    ],
  }))
}

/** The same for readers without a session. */
export function openContentArea(gateway: Service) {
  gateway.open.post<ArticleQuery>('/mcs/anonymous/selectOpenArticlePage', articlePage)
  gateway.open.get('/mcs/anonymous/selectOpenArticleInfo', ({ input, db }) => {
    const article = articles(db).find(({ id }) => id === input.id)
    if (!article) throw new Refusal('文章不存在或已下架')
    return article
  })
}
