/*
 * Deletes an entry of the selection after a question that fits its contents. The entry is first
 * looked up in a newly read list. If it has children, a warning with their numbers is set and the
 * slider opened, and deletion waits for confirm; otherwise a plain dialog is enough.
 */
import { reactive, ref, shallowRef } from 'vue'
import { apiCustomerMaterialDelete, apiCustomerMaterialList, selectionOf, type CustomerMaterial } from '@/api/selection'
import { waitHere } from '@/composables/page/waitHere'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { asList, dataOf } from '@/core/reply'
import { findNode } from './add/newMaterials'
import type { Selection } from './useSelection'

const childrenOf = ({ children = [] }: CustomerMaterial) => children

/** What goes with a space or a category; nothing when it is empty. */
function contentsOf(node: CustomerMaterial) {
  const inside = childrenOf(node)
  if (!inside.length) return undefined
  const warning = '删除后将一并删除所有子数据，删除以后不可恢复！'
  // Only spaces carry a space name, so a node with children but without one is treated as a
  // category.
  if (!node.space) {
    return { title: '删除材料类别', description: `该材料类别下包含 ${inside.length} 个物料，${warning}` }
  }
  // A space whose two categories hold 3 and 0 materials counts 3 here.
  const materials = inside.flatMap(childrenOf).length
  return {
    title: '删除空间',
    description: `该空间下包含 ${inside.length} 个材料类别和 ${materials} 个物料，${warning}`,
  }
}

/** Deletes from the selection, the more carefully the more goes with it. */
export function useDeletion({ customerId, list }: Selection) {
  const isSliding = ref(false)
  const warning = shallowRef<{ title: string; description: string }>()
  // Set together with the warning; confirm relies on it, so it may only be called after ask has
  // opened the slider.
  let doomed: CustomerMaterial | undefined

  async function remove({ id }: CustomerMaterial) {
    // A call that throws ends with a toast and no reload; a refusal shows the server's message and
    // still reloads.
    const reply = await withOverlay(() => apiCustomerMaterialDelete({ id })).catch(() => null)
    if (!reply) return showToast('删除失败，请稍后重试')
    showToast(reply.status ? '删除成功' : reply.message || '删除失败')
    void list.load()
  }

  /** The page may show only some of what goes with it. */
  async function ask({ id }: CustomerMaterial) {
    const spaces = await waitHere(() => dataOf(apiCustomerMaterialList(selectionOf(customerId))))
    if (!spaces) return
    const node = findNode(asList(spaces), id)
    if (!node) {
      void list.load()
      return showToast('未找到要删除的数据')
    }
    // Undefined for an empty node, which also clears the warning of an earlier one.
    warning.value = contentsOf(node)
    if (warning.value) {
      doomed = node
      isSliding.value = true
    } else if (await askUser({ title: '温馨提示', content: '删除后不可恢复，请谨慎操作', confirmText: '确认删除' })) {
      await remove(node)
    }
  }

  return reactive({ isSliding, warning, ask, confirm: () => remove(doomed!) })
}
