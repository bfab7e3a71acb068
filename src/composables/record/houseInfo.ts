import type { ProjectInfo } from '@/api/project'
import { askUser } from '@/core/feedback'
import { push } from '@/core/navigation'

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
