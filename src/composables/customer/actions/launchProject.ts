/*
 * Launches a project for a customer through a chain of checks and forms. mayLaunch asks the server
 * whether a launch is allowed and none has happened yet; then fileDemands, checkHouse and
 * fileNeeds run in turn. The customer record travels along the chain, each step handing on a copy
 * with what was just filed, and the page opened last reads its project and house from that copy. A
 * null or false from one of them ends the launch.
 */
import { apiCostConfigInfo, ENTERED_BY_DESIGNER } from '@/api/contract'
import type { Customer } from '@/api/customer'
import { apiProjectInfoCheckBeforeSave, apiProjectInfoPage } from '@/api/project'
import {
  apiQuotationSchemeGetRequirementType,
  apiQuotationSchemeList,
  apiQuotationSchemeSelectFinalProjectTemplate,
} from '@/api/quotation'
import { showNotice, showToast, wordsOf } from '@/core/feedback'
import { push } from '@/core/navigation'
import { ask } from '../../page/serverCalls'
import { waitHere } from '../../page/waitHere'
import { pick } from '../../pickers/pick'
import type { Tap } from '../../record/useRecordActions'
import { announceChange } from '../changes'
import { checkHouse } from './guards'
import type { CustomerAction } from './useCustomerActions'

/** Answers the customer as known from then on; null when the launch ends here, and the user knows why. */
type Step = (customer: Customer, tap: Tap) => Promise<Customer | null>

/** Where the final quotation estimates the building time, that depends on what the customer wants done. */
const fileDemands: Step = async (customer, { closeSheet }) => {
  const query = { customerId: customer.id }
  const templates = await ask(() => apiQuotationSchemeSelectFinalProjectTemplate(query))
  // A null reply ends the launch, while a reply without templates passes the customer on
  // unchanged. The requirement type below is handled alike.
  if (!templates?.data?.length) return templates && customer
  const requirement = await ask(() => apiQuotationSchemeGetRequirementType(query))
  if (!requirement?.data) return requirement && customer
  const schemes = await ask(() => apiQuotationSchemeList(query))
  if (!schemes) return null
  const final = schemes.data?.find(({ isConfirmVersion }) => isConfirmVersion)
  if (!final) {
    showNotice('不存在有工期预估的施工模板的预算报价设为终稿的数据', '确认')
    return null
  }
  closeSheet()
  const { id: quotationSchemeId, schemeName: quotationSchemeName } = final
  const params = { ...query, quotationSchemeId, quotationSchemeName, type: requirement.data }
  const saved = await pick('projectInit', 'customer-info-demand', params)
  // A form left without saving yields no matching id, which ends the launch.
  if (saved?.customerId !== customer.id) return null
  announceChange('customer')
  const { address, region, houseProjectName, houseNum } = saved
  // Only the house fields are taken over, so that checkHouse judges the address filed a moment
  // ago.
  return { ...customer, address, region, houseProjectName, houseNum }
}

/** Companies whose designers write the quotations have them file the customer's needs first. */
const fileNeeds: Step = async (customer, { closeSheet }) => {
  const config = await ask(apiCostConfigInfo)
  if (!config?.data?.quotationSchemeModes?.includes(ENTERED_BY_DESIGNER)) return config && customer
  closeSheet()
  const saved = await pick('projectInit2', 'customer-info-demandCustomerNeeds', { customerId: customer.id })
  if (saved?.id !== customer.id) return null
  announceChange('customer')
  // Here the saved record overrides every field it has in common with the customer, projectId
  // included.
  return { ...customer, ...saved }
}

async function mayLaunch({ id: customerId }: Customer, tap: Tap) {
  const query = { customerId }
  // A failed call becomes a refusal carrying its own words, so it ends in the notice below instead
  // of throwing.
  const checked = await waitHere(() =>
    apiProjectInfoCheckBeforeSave(query).catch((failure: unknown) => ({ status: false, message: wordsOf(failure) })),
  )
  if (!checked) return false
  if (!checked.status) {
    tap.closeSheet()
    showNotice(checked.message || '暂时无法发起项目，请稍后重试', '确定')
    return false
  }
  const sites = await ask(() => apiProjectInfoPage(query))
  const isLaunched = !!sites?.data?.records?.length
  if (isLaunched) showToast('该客户已发起过项目，请勿重复发起')
  // A failed query also forbids the launch, since an earlier project can't be ruled out then.
  return !!sites && !isLaunched
}

export const launchProject: CustomerAction['run'] = async (target, tap) => {
  if (!(await mayLaunch(target.customer, tap))) return
  const demanding = await fileDemands(target.customer, tap)
  // The house may have become known just now.
  if (!demanding || !(await checkHouse(demanding, tap))) return
  const customer = await fileNeeds(demanding, tap)
  if (!customer) return
  tap.closeSheet()
  const { projectId, houseProjectName, houseNum } = customer
  await push('launchProject', { ...target.params, projectId, houseProjectName, houseNum })
}
