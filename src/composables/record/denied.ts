import { apiTenantOwner } from '@/api/tenant'
import { callPhone } from '@/core/device'
import { askUser, withOverlay } from '@/core/feedback'

/** Tells that the user lacks a permission, and whom to call for it. */
export async function showDenied() {
  const reply = await withOverlay(apiTenantOwner).catch(() => null)
  const phone = (reply?.status && reply.data?.phone) || ''
  const call = await askUser({
    title: '温馨提示',
    content: `当前账号暂无此权限，如需开通，请联系系统管理员${phone}`,
    showCancel: !!phone,
    confirmText: phone ? '拨打电话' : '关闭',
  })
  if (call) await callPhone(phone)
}
