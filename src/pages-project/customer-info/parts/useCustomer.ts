import { computed, reactive } from 'vue'
import { apiCustomerInfo, CUSTOMER_HIDDEN, type Customer } from '@/api/customer'
import { apiProjectInfoInfoBycustomerid } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import { useAppEvent } from '@/composables/page/appEvents'
import { useLeave } from '@/composables/page/useLeave'
import { useLoad } from '@/composables/page/useLoad'
import { CUSTOMER_DICTIONARIES } from '@/composables/record/customerLabels'
import { provideCustomerContext, type CustomerContext } from '@/composables/record/recordContext'
import { useRecordRights } from '@/composables/record/useRecordRights'
import { showModalDialog, withOverlay } from '@/core/feedback'
import { pushTab, type PageEntry } from '@/core/navigation'
import { useAppStore } from '@/stores/appState'

const showCustomers = () => void pushTab('project', { currentTab: 'service' })

function tellHidden() {
  const content = '暂无权限查看该用户。'
  showModalDialog({ title: '温馨提示', content, showCancel: false, complete: showCustomers })
}

/** The customer's record and the user's rights on it, provided to everything on the page. */
export function useCustomer({ id = '', departmentId = '', isCheckTenant, tableType = '' }: PageEntry['query']) {
  const app = useAppStore()
  const leave = useLeave()
  const rights = useRecordRights('service', tableType as DataScope | '')
  const isStrict = !!isCheckTenant

  const file = useLoad(async () => {
    const reply = await apiCustomerInfo({ id, isCheckTenant: isStrict, isCheckBelong: isStrict })
    if (reply.code === CUSTOMER_HIDDEN) tellHidden()
    else if (reply.status && !reply.data) leave('暂无详情数据')
    return reply
  })
  // What the list of customers knows will do until the whole file is here.
  const known = app.getPageParams<Customer>('customer')
  if (known?.id === id) file.data = known

  const site = useLoad(() => apiProjectInfoInfoBycustomerid({ customerId: id }))
  void app.getDecorDictMap(CUSTOMER_DICTIONARIES).catch(() => null)
  void rights.learn(id)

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
    tableType: rights.tableType,
    platform: 'B' as const,
    operable: true,
    can: rights.can,
    reload: file.load,
  })
  provideCustomerContext(context)

  useAppEvent('updateCustomerInfo', () => {
    void file.load()
    void site.load()
  })
  useAppEvent('updatePayRecordsList', file.load)

  const retryRights = () => withOverlay(() => rights.learn(id))

  return { file, context, areRightsUnknown: rights.isLost, retryRights }
}
