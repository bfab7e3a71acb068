import { computed, reactive } from 'vue'
import { apiVarnelOrgGetCurrentUserVarnelOrg } from '@/api/account'
import { apiReCustomerTrovoQualified } from '@/api/canvassing'
import { chooseFrom, showToast, withOverlay } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import type { OwnerForm } from '../documents/household'
import { useLoad } from '../page/useLoad'
import { pick } from '../pickers/pick'

async function chooseMall() {
  const reply = await withOverlay(apiVarnelOrgGetCurrentUserVarnelOrg).catch(() => null)
  if (!reply) showToast('获取关联商场失败，请稍后重试')
  if (!reply?.status) return
  const malls = reply.data ?? []
  if (!malls.length) showToast('本装企尚未关联商场，请联系管理员')
  const titles = malls.map(({ orgName }) => orgName)
  return malls[(malls.length > 1 ? await chooseFrom(titles, { title: '选择同步商场' }) : 0) ?? -1]
}

/** The picker begins with the user's own entry in the mall. */
async function chooseGuide() {
  const mall = await chooseMall()
  const keyword = useUserStore().userInfo?.phone
  return mall && (await pick('refresh_select_guide', 'chooseMember', { orgId: mall.orgId, keyword }))?.[0]
}

/** Lets a guide of one of the malls to which the company belongs hear of an owner who is filed as a customer. */
export function useTrovoSync() {
  const qualified = useLoad(() => apiReCustomerTrovoQualified())
  return reactive({
    showSyncTrovo: computed(() => Object.values(qualified.data ?? {}).some(Boolean)),
    /** Who hears of it is asked as soon as somebody is to; only those who are filed can be passed on. */
    async follow(owner: OwnerForm, edited: string) {
      if (edited === 'whetherFiling') owner.syncTrovo = false
      if (edited !== 'syncTrovo') return
      owner.guide = owner.syncTrovo ? await chooseGuide() : undefined
      owner.syncTrovo = !!owner.guide
    },
  })
}
