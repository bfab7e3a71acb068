import { computed, reactive, type MaybeRef } from 'vue'
import { apiCustomerInfo, type Customer } from '@/api/customer'
import { apiProjectInfoInfoBycustomerid } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import type { ApiResponse } from '@/core/rest'
import { useFresh } from '../page/useFresh'
import { useLoad } from '../page/useLoad'
import { CUSTOMER_DICTIONARIES } from '../record/customerLabels'
import { provideCustomerContext, type CustomerContext } from '../record/recordContext'
import type { RecordRights } from '../record/useRecordRights'
import { withNames } from '../record/withNames'

/** What the user may do with the customer on this page. */
interface Access extends Pick<CustomerContext, 'platform' | 'operable' | 'inConsole' | 'can'> {
  tableType: MaybeRef<DataScope | ''>
  rights?: RecordRights
}

interface CustomerPage {
  id: string
  departmentId?: string
  access: Access
  fetch?: () => Promise<ApiResponse<Customer>>
}

/** A customer's file and site, provided to everything on the page. */
export function useCustomerFile({ id, departmentId = '', access, fetch }: CustomerPage) {
  const site = useLoad(() => apiProjectInfoInfoBycustomerid({ customerId: id }))
  const file = useLoad(
    withNames(CUSTOMER_DICTIONARIES, () => {
      // What stands beside it and could not be had gets another chance.
      if (site.state === 'error') void site.load()
      return fetch?.() ?? apiCustomerInfo({ id })
    }),
  )

  const context: CustomerContext = reactive({
    from: 'service' as const,
    // Whoever reads it is drawn only once there is one.
    customer: computed(() => file.data!),
    project: computed(() => (site.data?.id ? site.data : undefined)),
    house: computed(() => file.data ?? {}),
    customerId: id,
    customerName: computed(() => file.data?.name ?? ''),
    customerTel: computed(() => file.data?.tel ?? ''),
    projectId: '',
    shopId: computed(() => file.data?.shopId ?? departmentId),
    reload: file.load,
    ...access,
  })
  provideCustomerContext(context)

  useFresh(file, 'updateCustomerInfo')
  useFresh(site, 'updateCustomerInfo')

  return { file, site, context }
}
