/*
 * Loads, extends and clears a user's search history on the server. After a save the list is loaded
 * again, whereas clearing empties it locally once the server has confirmed.
 */
import { apiUserSearchRecordDelete, apiUserSearchRecordPage, apiUserSearchRecordSave } from '@/api/searchRecord'
import { useLoad } from '@/composables/page/useLoad'
import { askUser, showToast } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'

/** What the user has searched for, each word once. */
export function useSearchHistory() {
  // Read once during setup, so a later change of user doesn't reach this history.
  const owner = { userId: useUserStore().userInfo?.id ?? '', businessType: 'global-search' } as const

  const history = useLoad(async () => {
    const reply = await apiUserSearchRecordPage({ ...owner, pageNo: 1, pageSize: 30 })
    if (!reply.status) return reply
    const keywords = (reply.data?.records ?? []).flatMap(({ keyword }) => keyword || [])
    // A Set keeps the first occurrence, so the order of the reply survives.
    return { ...reply, data: [...new Set(keywords)] }
  })

  async function remember(keyword: string) {
    if (!keyword || history.data?.includes(keyword) || !owner.userId) return
    // A failed save is swallowed: remembering a word must not disturb the search.
    await apiUserSearchRecordSave({ ...owner, keyword }).catch(() => null)
    await history.load()
  }

  async function clear() {
    const isSure = await askUser({
      title: '温馨提示',
      content: '确认删除历史搜索词吗',
      confirmText: '确认删除',
      cancelText: '取消',
    })
    if (!isSure || !(await apiUserSearchRecordDelete(owner).catch(() => null))?.status) return
    showToast('操作成功')
    history.data = []
  }

  return { history, remember, clear }
}
