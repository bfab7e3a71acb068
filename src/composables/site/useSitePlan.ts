/*
 * Loads a site and its plan separately, and loads both again on the same event, so neither waits
 * for the other.
 */
import { apiProjectTaskList } from '@/api/plan'
import { apiProjectInfoInfo, type ProjectInfo } from '@/api/project'
import { useFresh } from '../page/useFresh'
import { useLeave } from '../page/useLeave'
import { useLoad, type Loaded } from '../page/useLoad'

/** A site with its construction plan, on a page that shows the two. */
export function useSitePlan(id: string) {
  const leave = useLeave()
  const site: Loaded<ProjectInfo> = useLoad(async () => {
    const reply = await apiProjectInfoInfo(id)
    // Leaves only while no site has been loaded; a later refusal keeps the page open with what it
    // has.
    if (!site.data && !(reply.status && reply.data)) leave('获取项目详情失败')
    return reply
  })
  const plan = useLoad(() => apiProjectTaskList({ projectId: id }))
  useFresh(plan, 'refreshTaskList')
  useFresh(site, 'refreshTaskList')
  return { site, plan }
}
