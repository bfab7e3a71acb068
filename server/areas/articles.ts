/*
 * Answers one route that looks an article up by its id and refuses when none matches.
 */
import { articles } from '../data/articles.ts'
import { Refusal, type Service } from '../service.ts'

export function articleArea(rest: Service) {
  rest.get('/proxy/mcs/article/selectArticleInfo', ({ input, db }) => {
    const article = articles(db).find(({ id }) => id === input.id)
    if (!article) throw new Refusal('文章不存在或已下架')
    return article
  })
}
