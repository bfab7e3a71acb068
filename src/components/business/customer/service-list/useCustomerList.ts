import { apiCustomerPage, type Customer, type CustomerPageQuery } from '@/api/customer'
import { useListPage } from '@/composables/lists/useListPage'
import { getStorageJson, removeStorage } from '@/core/storage'
import { customerFilters } from './customerFilters'

/** A notice of follow-ups that are due has led here: it marks the way in the phone's storage, for one visit. */
const FOLLOW_UPS_DUE = 'followUpTime'

function followUpsDue() {
  const isAsked = getStorageJson(FOLLOW_UPS_DUE) === 'query'
  removeStorage(FOLLOW_UPS_DUE)
  const now = String(Date.now())
  return isAsked ? { tableType: 'myServe', nextFollowupDtStart: now, nextFollowupDtEnd: now } : undefined
}

/** What the server could search by as well. */
const OPEN_FIELDS = { sortList: [], customerSearchType: 'erp_app', no: '', name: '', tel: '' }

/** The customers that the user may see. */
export const useCustomerList = () =>
  useListPage<Customer, CustomerPageQuery>({
    fetch: apiCustomerPage,
    query: () => OPEN_FIELDS,
    pageSize: 20,
    scopes: 'service',
    search: { field: 'searchKeyword', hint: '客户姓名/电话/地址/导购' },
    stores: { field: 'shopIdList' },
    filters: customerFilters,
    refreshOn: ['updateServiceList'],
    preset: followUpsDue(),
  })
