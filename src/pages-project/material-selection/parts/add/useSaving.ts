/*
 * Saves what has been chosen for a category, or the remark that its owner buys elsewhere. The
 * function returned picks one of two submits: marking writes the remark alone, while adding clears
 * it and goes on to save. There the selection is read, sorted into what has arrived, what is a
 * duplicate and what is still to be sent, and send picks the request for the rest. The ids in
 * unanswered outlive a failed tap, so that the next one can tell its own materials from
 * duplicates.
 */
import type { ComputedRef, Ref } from 'vue'
import {
  apiCustomerMaterialBatchSave,
  apiCustomerMaterialList,
  apiCustomerMaterialReplaceMaterial,
  apiCustomerMaterialSaveMaterial,
  apiCustomerMaterialUpdateMaterialCategoryRemark,
  OWNER_BUYS,
  selectionOf,
  type CustomerMaterial,
  type NewMaterial,
} from '@/api/selection'
import { useSubmit } from '@/composables/forms/useSubmit'
import { spacesIn } from '@/composables/materials/selection'
import { showNotice, showToast } from '@/core/feedback'
import { back } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'
import type { ChosenMaterial } from './materialChoice'
import { findNode, newMaterial, withMaterials, type Place } from './newMaterials'

/** The user has been told why. */
const refused = { status: false as const }

interface SavingOptions {
  place: Place
  chosen: ComputedRef<ChosenMaterial[]>
  isOwnerBuying: Ref<boolean>
  /** The entry of the selection that another material takes. */
  replacedId?: string
}

/** Puts what has been chosen into a category of the selection, or in the place of one of its materials. */
export function useSaving({ place, chosen, isOwnerBuying, replacedId }: SavingOptions) {
  const { customerId, personalizedType, parentId } = place
  const owner = selectionOf(customerId)

  /** What has been sent without an answer: where the selection holds it by now, it has arrived. */
  const unanswered = new Set<unknown>()

  const setRemark = (remark: string) => apiCustomerMaterialUpdateMaterialCategoryRemark({ id: parentId, remark })

  async function save(materials: NewMaterial[]): Promise<ApiResponse> {
    // Read at each save: duplicates are judged by this tree, and a batch sends it back as a whole.
    const selection = await apiCustomerMaterialList(owner)
    if (!selection.status) return selection
    const spaces = spacesIn(selection.data ?? [], personalizedType)
    const category = findNode(spaces, parentId)
    if (!category) {
      showToast('该材料类别不存在或已删除')
      return refused
    }
    const isHeld = ({ materialId }: NewMaterial) =>
      !!category.children?.some((material) => material.materialId === materialId)
    // Both must hold. A material that was sent but isn't in the category is sent again; one that
    // is there without having been sent from here is a duplicate.
    const missing = materials.filter((material) => !(unanswered.has(material.materialId) && isHeld(material)))
    if (!missing.length) return { status: true }
    const known = missing.filter(isHeld)
    if (known.length) {
      if (replacedId) showToast('同一个材料类别下该主材已添加，请重新选择主材。')
      else showNotice(`该空间已添加${known.map(({ materialName }) => materialName).join(',')}，请勿重复添加。`)
      return refused
    }
    // Noted before sending: if the request throws, the line that clears them isn't reached and the
    // ids stay for the next tap. A reply, even a refusal, settles the matter.
    for (const { materialId } of missing) unanswered.add(materialId)
    const reply = await send(missing, spaces)
    unanswered.clear()
    return reply
  }

  function send(materials: NewMaterial[], spaces: CustomerMaterial[]) {
    if (replacedId)
      return apiCustomerMaterialReplaceMaterial({ id: replacedId, materialId: chosen.value[0]!.material.id })
    // One material from a template is enough to send them all by the batch.
    if (materials.every(({ templateId }) => !templateId)) return apiCustomerMaterialSaveMaterial(materials)
    // What comes from a template is taken in with the whole group.
    const customerMaterialList = withMaterials(spaces, parentId, materials)
    return apiCustomerMaterialBatchSave({ ...owner, personalizedType, customerMaterialList })
  }

  const marking = useSubmit({
    send: () => setRemark(isOwnerBuying.value ? OWNER_BUYS : ''),
    done: () => back(),
  })

  const adding = useSubmit({
    async send() {
      // A refusal here ends the submit before any material is sent.
      const cleared = await setRemark('')
      if (!cleared.status) return cleared
      return save(chosen.value.map((entry) => newMaterial(entry, place)))
    },
    okToast: replacedId ? '更换选材清单成功' : '添加选材清单成功',
    done: () => back(),
  })

  // Where the owner buys, materials that were chosen are not sent.
  return () => (isOwnerBuying.value || !chosen.value.length ? marking : adding).submit()
}
