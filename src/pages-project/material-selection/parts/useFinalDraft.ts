/*
 * Switches a customer's selection between draft and final and supplies the footer buttons for it.
 * Finishing first checks the loaded list for gaps; reopening first finds out whether a signature
 * would be lost and asks the user. Both end in the same switch, which changes the local state only
 * after the server has agreed, and the buttons follow that state.
 */
import { computed, reactive } from 'vue'
import { apiCustomerMaterialUpdateFinalDraft, OWNER_BUYS, type CustomerMaterial } from '@/api/selection'
import { announceChange } from '@/composables/customer/changes'
import { selectionSignature } from '@/composables/materials/selection'
import { ask, callAndTell } from '@/composables/page/serverCalls'
import { askUser, showNotice, showToast } from '@/core/feedback'
import type { FooterAction } from '@/core/kit'
import type { Selection } from './useSelection'

const MOST_MATERIALS = 100

/** Why a list can't be final yet. */
export function gapIn(spaces: CustomerMaterial[]) {
  // Gives the text to show, or an empty one when nothing stands in the way. A list without
  // categories passes both checks.
  const categories = spaces.flatMap(({ children = [] }) => children)
  // A category without materials is settled only if its remark says that the owner buys them.
  const isSettled = ({ children, remark }: CustomerMaterial) => !!children?.length || remark === OWNER_BUYS
  if (!categories.every(isSettled)) return '当前客户没有完成全部业主选材，请检查后再提交选材终稿。'
  const count = categories.reduce((sum, { children = [] }) => sum + children.length, 0)
  // Exactly 100 materials still pass; 101 do not.
  return count > MOST_MATERIALS ? `选材数据上限为${MOST_MATERIALS}条。` : ''
}

/** A list is a draft until it is final, and then locked: the owner signs it, and the materials are ordered. */
export function useFinalDraft(selection: Selection) {
  const { customerId, list } = selection

  async function turn() {
    // The target is the opposite of the present state, so both directions share this call.
    const materialSelectFinalDraft = selection.isFinal ? 'DRAFT' : 'FINAL_DRAFT'
    const call = () => apiCustomerMaterialUpdateFinalDraft({ customerId, materialSelectFinalDraft })
    // Without success the local state stays as it was and no change is announced.
    if (!(await callAndTell({ call, okText: '设置成功' }))) return
    selection.setFinal(!selection.isFinal)
    announceChange('customer')
  }

  async function finish() {
    const gap = gapIn(list.data ?? [])
    if (gap) return showNotice(gap, '确认')
    await turn()
  }

  async function reopen() {
    const signature = await ask(() => selectionSignature(customerId))
    // Without an answer it is unknown whether a signature would be lost, so nothing is asked or
    // changed.
    if (!signature) return
    const loss = signature.data?.path ? '业主已签字，取消终稿后需重新签字。' : ''
    const content = `${loss}确认是否取消终稿？`
    if (await askUser({ title: '温馨提示', content, confirmText: '确认' })) await turn()
  }

  const actions = computed((): (FooterAction & { run: () => unknown })[] =>
    selection.isFinal
      ? [{ text: '取消终稿', run: reopen }]
      : [
          // Every change is stored when it is made.
          { text: '暂存草稿', run: () => showToast('保存成功') },
          { text: '设为终稿', type: 'primary', run: finish },
        ],
  )

  return reactive({ actions })
}
