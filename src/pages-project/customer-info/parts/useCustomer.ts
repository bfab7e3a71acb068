/*
 * Sets up a customer's file for the page that shows it: the user's rights, the request for the
 * record, and what happens when there is nothing to show. A record already known from the list
 * fills the gap until the request is answered.
 */
import { apiCustomerInfo, CUSTOMER_HIDDEN, type Customer } from '@/api/customer'
import type { DataScope } from '@/api/tenant'
import { useCustomerFile } from '@/composables/customer/useCustomerFile'
import { useLeave } from '@/composables/page/useLeave'
import { useRecordRights } from '@/composables/record/useRecordRights'
import { showModalDialog } from '@/core/feedback'
import { pushTab, type PageEntry } from '@/core/navigation'
import { hasCode } from '@/core/reply'
import { useAppStore } from '@/stores/appState'

const showCustomers = () => void pushTab('project', { currentTab: 'service' })

function tellHidden() {
  const content = '暂无权限查看该用户。'
  showModalDialog({ title: '温馨提示', content, showCancel: false, complete: showCustomers })
}

/** The customer's record and the user's rights on it. */
export function useCustomer({ id = '', departmentId, isCheckTenant, tableType = '' }: PageEntry['query']) {
  const leave = useLeave()
  const rights = useRecordRights('service', tableType as DataScope | '')
  const isStrict = !!isCheckTenant

  const { file, site, context } = useCustomerFile({
    id,
    departmentId,
    access: { tableType: rights.tableType, platform: 'B', operable: true, can: rights.can, rights },
    async fetch() {
      const reply = await apiCustomerInfo({ id, isCheckTenant: isStrict, isCheckBelong: isStrict })
      // A hidden customer gets a dialog that leads back to the list. The page is left only on a
      // successful reply without data; the reply is passed on in every case.
      if (hasCode(reply, CUSTOMER_HIDDEN)) tellHidden()
      else if (reply.status && !reply.data) leave('暂无详情数据')
      return reply
    },
  })
  // What the list of customers knows will do until the whole file is here.
  const known = useAppStore().getPageParams<Customer>('customer')
  // The stored parameters may belong to another customer, hence the comparison of ids.
  if (known?.id === id) file.data = known
  void rights.learn(id)

  return { file, site, context }
}
