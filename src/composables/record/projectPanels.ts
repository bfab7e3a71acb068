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

/** Colours of the panels that are also shown in the dark frame of the console. */
export const pcStyle = {
  pageBg: 'background: #0d1828;min-height: 100vh',
  detailCardStyle: 'background: linear-gradient(180deg, #57aef51c 0%, #258ee529 17%, #2a97f138 100%);color:#fff',
  mainBgColor: '#0d1828',
  mainColor: '#00DCFF',
  color1: 'rgba(255,255,255)',
  color2: 'rgba(255,255,255,0.6)',
  titleColor: 'color: #00DCFF',
  fontColor1: 'color: rgba(255,255,255)',
  fontColor2: 'color: rgba(255,255,255,0.6)',
  fontColor3: 'color: rgba(239, 208, 150, 1)',
  btnDefault: 'background: rgba(255,255,255,0.2);color: rgba(255,255,255,0.6)',
  btnActive: 'background: #143142; box-shadow: inset 0 0 5px 0 #FFFFFF, inset 0 0 5px 0 #FFFFFF;',
}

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
