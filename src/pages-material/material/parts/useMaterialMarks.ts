/*
 * Holds whether the user has praised a material and whether it is a favourite, and flips either
 * mark through the server. Neither question is put before the detail has data. The praise is
 * looked up and sent with the same trace, so both concern the same user and action. Each submit
 * chooses between setting and cancelling by the present mark, which `done` then flips.
 */
import {
  apiBehaviorCancel,
  apiBehaviorList,
  apiBehaviorSave,
  apiUserFavoritesCancel,
  apiUserFavoritesCreate,
  apiUserFavoritesIsFavorites,
} from '@/api/behavior'
import { useSubmit } from '@/composables/forms/useSubmit'
import { materialTrace, type useMaterialDetail } from '@/composables/materials/useMaterialDetail'
import { emitAppEvent } from '@/composables/page/appEvents'
import { useAnswer } from '@/composables/page/useAnswer'
import { buildOssUrl } from '@/core/oss'
import { asList } from '@/core/reply'

/** What the user thinks of a material; a mark shows once the server has it. */
export function useMaterialMarks(id: string, { detail, countKept }: ReturnType<typeof useMaterialDetail>) {
  const praiseTrace = materialTrace(id, 'praise')
  const { businessType, actionType, appType, creatorId } = praiseTrace

  const praised = useAnswer(
    () => detail.data && { businessId: id, businessType, actionType, appType, creatorId },
    async (question) => {
      const reply = await apiBehaviorList(question)
      // A refused reply is passed on as it is, so that it does not turn into "not praised".
      if (!reply.status) return reply
      // A trace by another user does not count as the user's own praise.
      const isOwn = asList(reply.data).some((trace) => trace.businessId === id && trace.creatorId === creatorId)
      return { ...reply, data: isOwn }
    },
  )
  const kept = useAnswer(() => detail.data && { id }, apiUserFavoritesIsFavorites)

  const { submit: praise } = useSubmit({
    send: () => (praised.data ? apiBehaviorCancel : apiBehaviorSave)(praiseTrace),
    done: () => (praised.data = !praised.data),
  })

  function favourite() {
    // Needs the loaded detail. The default covers a missing list, and an empty one also leaves
    // `cover` undefined.
    const { name, carouselList: [cover] = [] } = detail.data!
    return {
      businessType: 'MATERIAL',
      businessCategory: 'MATERIAL_INFO',
      businessId: id,
      displayName: name || '物料详情',
      thumbnailUrl: buildOssUrl({ path: cover?.path }),
      urlType: 'PICTURE' as const,
      appType: 'B',
    }
  }

  const { submit: keep } = useSubmit({
    send: () => (kept.data ? apiUserFavoritesCancel({ id }) : apiUserFavoritesCreate(favourite())),
    done() {
      // The mark must flip before the count, which reads the new value: a favourite counted 5
      // times turns false, and -1 makes it 4.
      kept.data = !kept.data
      countKept(kept.data ? 1 : -1)
      emitAppEvent('updateCollectLList')
    },
  })

  return { praised, praise, kept, keep }
}
