/*
 * Opens the page for requesting funds once the server has returned a project with an id. A failed
 * call ends it silently here, a customer without a project with a notice, both before this code
 * closes the sheet.
 */
import { apiProjectInfoInfoBycustomerid } from '@/api/project'
import { showNotice } from '@/core/feedback'
import { push } from '@/core/navigation'
import { ask } from '../../page/serverCalls'
import type { CustomerAction } from './useCustomerActions'

/** Funds are requested for the customer's project. */
export const requestFunds: CustomerAction['run'] = async ({ customerId, params }, { closeSheet }) => {
  const project = await ask(() => apiProjectInfoInfoBycustomerid({ customerId }))
  if (!project) return
  if (!project.data?.id) return showNotice('当前客户未发起项目，无法请款', '确认')
  closeSheet()
  await push('request-funds', { ...params, customerId, tab: 'PaymentRecords', tagsChecked: 'requestFunds' })
}
