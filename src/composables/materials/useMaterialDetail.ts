/*
 * Loads a material for its page, titles the page with its name, and adds how often it was viewed
 * and kept. Both counts are asked for only once the material itself is there.
 */
import { computed } from 'vue'
import { apiBehaviorCount, apiBehaviorSave, apiUserFavoritesCount, type BehaviorRecord } from '@/api/behavior'
import { apiMaterialGetDetailById } from '@/api/material'
import { useUserStore } from '@/stores/userState'
import { useAnswer } from '../page/useAnswer'
import { usePage } from '../page/usePage'

export const materialTrace = (id: string, actionType: BehaviorRecord['actionType']): BehaviorRecord => ({
  businessType: 'material',
  businessId: id,
  actionType,
  appType: 'B',
  remark: '',
  relationId: '',
  creatorId: useUserStore().userInfo?.id,
})

/** A material of the catalogue, and how often it has been looked at and kept: opening its page counts as well. */
export function useMaterialDetail(id: string) {
  const page = usePage()
  // Nobody waits for this, and a failure is swallowed, so the page opens without it.
  if (id) void apiBehaviorSave(materialTrace(id, 'view')).catch(() => {})

  const detail = useAnswer(
    () => id && { id },
    async (question) => {
      const reply = await apiMaterialGetDetailById(question)
      if (reply.status) page.title = reply.data?.name || '物料详情'
      return reply
    },
  )
  const favourites = useAnswer(() => detail.data && { businessIdList: [id] }, apiUserFavoritesCount)
  const views = useAnswer(() => detail.data && { businessId: id, businessType: 'material' }, apiBehaviorCount)
  // Undefined while the count is unknown; an empty list means 0.
  const collectNum = computed(() => favourites.data && (favourites.data[0]?.count ?? 0))

  // The view count gets one on top, so 12 becomes 13, and an answer that is no number gives 1.
  return {
    detail,
    viewNum: computed(() => (views.data === undefined ? undefined : (Number(views.data) || 0) + 1)),
    collectNum,
    /** One more keeps it, or one less. */
    countKept(by: 1 | -1) {
      // Changes only the count held here, never below 0, and does nothing until it is known.
      if (collectNum.value !== undefined) favourites.data = [{ count: Math.max(collectNum.value + by, 0) }]
    },
  }
}
