import { computed, reactive } from 'vue'
import { apiCustomerInfo } from '@/api/customer'
import { apiProjectInfoInfo, apiProjectInfoInfoBycustomerid, type ProjectInfo } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import { useAppEvent } from '@/composables/page/appEvents'
import { editable, useLoad } from '@/composables/page/useLoad'
import { provideSiteContext, type SiteContext } from '@/composables/record/recordContext'
import { useSiteNodes } from '@/composables/site/useSiteNodes'
import type { ApiResponse } from '@/core/rest'

interface Entry {
  id?: string
  customerId?: string
  tableType?: string
  pageType?: string
}

/** A customer whose project hasn't been launched is shown as the site that it will be. */
async function siteOfCustomer(customerId: string): Promise<ApiResponse<ProjectInfo>> {
  const site = await apiProjectInfoInfoBycustomerid({ customerId })
  if (!site.status || site.data?.id) return site
  const customer = await apiCustomerInfo({ id: customerId })
  if (!customer.status || !customer.data) return { ...customer, data: undefined }
  const { name: customerName, tel: customerTel, houseProjectName = '', address = '', houseArea } = customer.data
  const name = houseProjectName + address
  const record = { customerId, customerName, customerTel, name, houseProjectName, customerAddress: address, houseArea }
  return { ...customer, data: { id: '', ...record } as ProjectInfo }
}

/** The site that the console asked for, provided to the panels to read, with its plan. */
export function useConsoleSite({ id = '', customerId = '', tableType = '', pageType }: Entry) {
  const nodes = useSiteNodes()

  async function find(): Promise<ApiResponse<ProjectInfo>> {
    if (id) void nodes.load(id)
    if (id) return editable(apiProjectInfoInfo(id))
    if (!customerId) return { status: true }
    const reply = await editable(siteOfCustomer(customerId))
    if (reply.status && reply.data?.id) void nodes.load(reply.data.id)
    return reply
  }
  const site = useLoad(find)

  const context: SiteContext = reactive({
    from: 'project' as const,
    // Whoever reads it is drawn only once there is one.
    project: computed(() => site.data!),
    house: computed(() => site.data ?? {}),
    projectId: computed(() => site.data?.id ?? ''),
    customerId: computed(() => site.data?.customerId || customerId),
    customerName: computed(() => site.data?.customerName ?? ''),
    customerTel: computed(() => site.data?.customerTel ?? ''),
    shopId: '',
    tableType: tableType as DataScope | '',
    platform: 'Z' as const,
    operable: false,
    inConsole: true,
    isPublic: pageType === 'constructionDataScreen',
    can: () => false,
    reload: site.load,
    reloadNodes: () => nodes.load(context.projectId),
  })
  provideSiteContext(context)
  useAppEvent('refreshTaskList', () => void (context.projectId && context.reloadNodes()))

  return { site, context, nodes }
}
