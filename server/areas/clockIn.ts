import { projects } from '../data/customers.ts'
import { FINISHED } from '../data/projects.ts'
import { Refusal, type Service } from '../service.ts'

/** Presence on the work sites. */
export function clockInArea(rest: Service) {
  rest.get('/clockIn/validate', ({ input, db }) => {
    const project = projects(db).find(({ id }) => id === input.projectId)
    if (!project) throw new Refusal('工地不存在，请重新扫描工地的打卡码')
    if (project.constructionStatus === FINISHED) throw new Refusal('该工地已竣工，无需打卡')
    return true
  })
}
