import { apiDataScopeBelong, type DataScope } from '@/api/tenant'
import { showToast } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import type { ListKey } from '../lists/listScopes'

/** Whether the user holds an action on the records of a list; nobody holds any while the scope is unknown. */
export const isAllowed = (list: ListKey, scope: DataScope | '', action = '') =>
  !!scope && (!action || useUserStore().checkPermissionBtn(`/project/${list}/${scope}/${action}`))

const PERMISSIONS = { customer: '/project/service/', project: '/project/project/' }

/** Whether the user may open that customer or project; a "no" is told to the user. */
export async function checkDataScope(type: keyof typeof PERMISSIONS, id: string) {
  if (!type || !id) return false
  const user = useUserStore()
  const [reply, isKnown] = await Promise.all([apiDataScopeBelong({ type, id }), user.learnRights()]).catch(() => [])
  if (!reply?.status || !isKnown) return false
  const allowed = user.checkPermissionBtn(PERMISSIONS[type] + reply.data)
  if (!allowed) showToast('您已无权限查看该用户信息')
  return allowed
}
