import { computed } from 'vue'
import { apiBehaviorCount, apiBehaviorSave, apiUserFavoritesCount, type BehaviorRecord } from '@/api/behavior'
import { apiMaterialGetDetailById } from '@/api/material'
import { useUserStore } from '@/stores/userState'
import { useAnswer } from '../page/useAnswer'
import { useLoad } from '../page/useLoad'
import { usePage } from '../page/usePage'

/** A material of the catalogue, and how often it has been looked at and kept: opening its page counts as well. */
export function useMaterialDetail(id: string) {
  const page = usePage()
  const view: BehaviorRecord = {
    businessType: 'material',
    businessId: id,
    actionType: 'view',
    appType: 'B',
    remark: '',
    relationId: '',
    creatorId: useUserStore().userInfo?.id,
  }
  void apiBehaviorSave(view).catch(() => {})

  const detail = useLoad(async () => {
    const reply = await apiMaterialGetDetailById({ id })
    if (reply.status) page.title = reply.data?.name || '物料详情'
    return reply
  })
  const favourites = useAnswer(() => detail.data && { businessIdList: [id] }, apiUserFavoritesCount)
  const views = useAnswer(() => detail.data && { businessId: id, businessType: 'material' }, apiBehaviorCount)

  return {
    detail,
    viewNum: computed(() => (views.data ?? 0) + 1),
    collectNum: computed(() => favourites.data?.[0]?.count ?? 0),
  }
}
