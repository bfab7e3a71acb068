import { shallowRef } from 'vue'
import { apiProjectInfoInfo, type ProjectInfo } from '@/api/project'
import { apiSaleOrderDetail } from '@/api/saleOrder'
import { usePage } from '@/composables/page/usePage'

/** The order that the page was opened for, with its site if it has one. */
export function useBillSource() {
  const { id = '', projectId } = usePage().query
  const site = shallowRef<ProjectInfo>()

  async function load() {
    const reply = await apiSaleOrderDetail({ id })
    const siteId = reply.status && (projectId || reply.data?.projectId)
    if (!siteId || site.value) return reply
    const found = await apiProjectInfoInfo(siteId)
    if (!found.status) return found
    site.value = found.data
    return reply
  }

  return { id, site, load }
}
