import { apiCustomerLeadsPage, type CustomerLead, type CustomerLeadPageQuery } from '@/api/lead'
import { useAppStore } from '@/stores/appState'
import { useListPage } from '../lists/useListPage'
import { withNames } from '../record/withNames'

export const LEAD_STATUS = 'root_erp_customer_leads_status'

const OPEN_FIELDS = { orderDescs: [{ col: 'active_time', desc: true }], name: '', tel: '' }

const statusTabs = () => [
  { name: '', title: '全部' },
  ...(useAppStore().decorDictMap?.[LEAD_STATUS] ?? []).map(({ label, value }) => ({ name: value, title: label })),
]

type LeadListOptions = Pick<
  Parameters<typeof useListPage<CustomerLead, CustomerLeadPageQuery>>[0],
  'scopes' | 'refreshOn'
>

/** Leads, those first with whom something happened last. At first they are of one status. */
export function useLeadList(status: string, options: LeadListOptions = {}) {
  return useListPage<CustomerLead, CustomerLeadPageQuery>({
    // The service has read the words under either name.
    fetch: withNames([LEAD_STATUS], (query) => apiCustomerLeadsPage({ ...query, searchKeyWord: query.searchKeyword })),
    query: () => OPEN_FIELDS,
    pageSize: 20,
    strips: [{ field: 'status', tabs: statusTabs, initial: status }],
    search: { field: 'searchKeyword' },
    stores: { field: 'shopIdList' },
    ...options,
  })
}
