import type { ProjectInfo } from '@/api/project'
import { envConfig } from '@/core/config'
import { askUser } from '@/core/feedback'
import { push } from '@/core/navigation'
import { useAppStore } from '@/stores/appState'

/** In the order in which contracts are listed. */
export const contractTypeNames: Record<string, string> = {
  contract_decoration: '装修合同',
  contract_custom: '定制合同',
  contract_package: '整装合同',
}

/** The company may have a name of its own for a type of contract. */
export async function getContractTypeName(type?: string | null) {
  const code = type || 'contract_decoration'
  const item = await useAppStore()
    .getDictItemByCode('root_erp_customer_contract_type', code)
    .catch(() => undefined)
  return item?.label || contractTypeNames[code] || code
}

/** Behind shared records that have no picture of their own. */
export const defaultThemeImage = `${envConfig.ossUrl}/VELK/images/share/broadcastDefaultBg.png`

/** Where a customer's house is; the site's record has the same fields. */
export type HouseInfo = Pick<ProjectInfo, 'address' | 'region' | 'houseProjectName' | 'houseNum'>

/** Whether the house is known well enough to draw and build for it. */
export const houseInfoGuard = (detail: HouseInfo) =>
  !!(detail.address && detail.region && detail.houseProjectName && detail.houseNum)

/** Leads to the customer's form when the user agrees to complete it, and answers whether they do. */
export async function askForHouseInfo(customerId: string) {
  const agreed = await askUser({
    title: '温馨提示',
    content: '温馨提示：客户房屋信息（位置信息/所在地区/楼盘名称/楼栋门牌号）需必填，请补充完整后再操作',
    confirmText: '确认',
    cancelText: '取消',
  })
  if (agreed) void push('customer-info-add', { operateType: 'edit', id: customerId })
  return agreed
}
