import { apiTenantOwner } from '@/api/tenant'
import { callPhone } from '@/core/device'
import { askUser, withOverlay } from '@/core/feedback'
import { dataOf } from '@/core/reply'

/** Tells that the user lacks a permission, and whom to call for it. */
export async function showDenied(right = '此') {
  const { phone = '' } = (await dataOf(withOverlay(apiTenantOwner))) ?? {}
  const call = await askUser({
    title: '温馨提示',
    content: `当前账号暂无${right}权限，如需开通，请联系系统管理员${phone}`,
    showCancel: !!phone,
    confirmText: phone ? '拨打电话' : '关闭',
  })
  if (call) await callPhone(phone)
}
