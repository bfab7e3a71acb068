import { apiCustomerInfo } from '@/api/customer'
import { apiProjectInfoInfo, apiProjectInfoInfoBycustomerid, type ProjectInfo } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import { useAppEvent } from '@/composables/page/appEvents'
import { editable, useLoad } from '@/composables/page/useLoad'
import { provideSite } from '@/composables/site/provideSite'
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
  // A failed reply is returned as it is; only a successful one without a project id leads on to
  // the customer's own data.
  if (!site.status || site.data?.id) return site
  const customer = await apiCustomerInfo({ id: customerId })
  // Keeps the status of the customer's reply but drops its data, which is no ProjectInfo.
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
    // Not awaited, so plan and site load side by side.
    if (id) void nodes.load(id)
    if (id) return editable(apiProjectInfoInfo(id))
    // With neither id there is nothing to ask for, which counts as success without data.
    if (!customerId) return { status: true }
    const reply = await editable(siteOfCustomer(customerId))
    // Here the project id comes out of the reply, so the plan has to wait for it.
    if (reply.status && reply.data?.id) void nodes.load(reply.data.id)
    return reply
  }
  const site = useLoad(find)

  const context = provideSite(() => site.data, nodes, {
    shopId: '',
    tableType: tableType as DataScope | '',
    platform: 'Z',
    operable: false,
    inConsole: true,
    isPublic: pageType === 'constructionDataScreen',
    can: () => false,
    reload: site.load,
  })
  // Without a project there is no plan to reload, so the event is ignored.
  useAppEvent('refreshTaskList', () => void (context.projectId && context.reloadNodes()))

  return { site, context, nodes }
}
