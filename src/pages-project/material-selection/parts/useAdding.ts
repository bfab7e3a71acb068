/*
 * Offers what can be added to a selection and carries out the adding. For spaces and categories, a
 * choose function notes the target and opens a sheet; the matching save sends the picked entries
 * with that target and then reloads the list. The choose call has to come first, because both
 * halves share the variables that hold the target. Materials go another way: rows or a remark are
 * put into storage, and the catalogue page is opened with the remaining details as parameters.
 */
import { reactive } from 'vue'
import { apiMaterialBaseDataListAndGroup } from '@/api/material'
import {
  apiCustomerMaterialSaveMaterialCategory,
  apiCustomerMaterialSaveSpace,
  selectionOf,
  type CustomerMaterial,
  type PersonalizedType,
} from '@/api/selection'
import { spacesIn } from '@/composables/materials/selection'
import { useAppEvent } from '@/composables/page/appEvents'
import { withOverlay } from '@/core/feedback'
import type { NamedEntry } from '@/core/kit'
import { push } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'
import { setStorageJson } from '@/core/storage'
import { useAppStore } from '@/stores/appState'
import type { Selection } from './useSelection'

const SPACES = 'root_erp_space'
/** So long it takes until the server's list knows what was added to several spaces. */
const ENTERED_MS = 300

export const offeredCategories = () => apiMaterialBaseDataListAndGroup({ type: 'materialCategory', status: 'ENABLE' })

export async function offeredSpaces(): Promise<ApiResponse<NamedEntry[]>> {
  // No dictionaries at all is a failure and throws; an answer that merely lacks this key counts as
  // an empty list.
  const dictionaries = await useAppStore().getDecorDictMap([SPACES])
  if (!dictionaries) throw new Error('The spaces could not be loaded')
  const data = (dictionaries[SPACES] ?? []).map(({ id = '', label }) => ({ id, name: label }))
  return { status: true, data }
}

/** Adds spaces, categories and materials to the selection. */
export function useAdding(selection: Selection) {
  const { customerId, list } = selection
  const owner = selectionOf(customerId)
  // Plain variables, not reactive ones: they are read when a save builds its records, so the
  // latest choice is the one that counts.
  let personalizedType: PersonalizedType
  let parentId: string

  const sheets = reactive({ space: false, category: false })

  // Leaves parentId as it was, since saveSpaces does not send it.
  function chooseSpaces(group: PersonalizedType) {
    personalizedType = group
    sheets.space = true
  }

  function chooseCategories(space: CustomerMaterial) {
    personalizedType = space.personalizedType!
    parentId = space.id
    sheets.category = true
  }

  // A call that throws becomes null and skips the reload. The reload itself is not awaited, so a
  // save ends before the list is fresh.
  async function save(call: () => Promise<ApiResponse>) {
    // Also when it was refused: somebody else may have changed the list.
    if (await withOverlay(call).catch(() => null)) void list.load()
  }

  // Two picked spaces make one request with two records, each with the owner's fields and the
  // noted type.
  const saveSpaces = (spaces: NamedEntry[]) =>
    save(() =>
      apiCustomerMaterialSaveSpace(
        spaces.map(({ id: spaceBaseDataId, name: space }) => ({ ...owner, personalizedType, space, spaceBaseDataId })),
      ),
    )

  const saveCategories = (categories: NamedEntry[]) =>
    save(() =>
      apiCustomerMaterialSaveMaterialCategory(
        categories.map(({ id: materialCategoryBaseDataId, name: materialCategory }) => {
          return { ...owner, personalizedType, parentId, materialCategory, materialCategoryBaseDataId }
        }),
      ),
    )

  // The params are spread last, so a caller's value would win over customerId or templateId here.
  const openCatalogue = (params: object) =>
    push('material-selection-addMaterial', { customerId, templateId: selection.templateId, ...params })

  /** To several spaces at once. */
  function addToSpaces(group: PersonalizedType) {
    const spaces = spacesIn(list.data ?? [], group).map((node) => ({
      id: node.id,
      label: node.space,
      templateId: selection.templateId || node.templateId,
      spaceBaseDataId: node.spaceBaseDataId,
      templateSpaceId: node.templateSpaceId,
      materialCategoryBaseDataId: node.materialCategoryBaseDataId,
    }))
    // Stored before the page opens, so that the rows are there when it does.
    setStorageJson('currentSpaceCache', spaces)
    const { schemeTemplateId } = selection
    return openCatalogue({ personalizedType: group, materialToSpace: '1', schemeTemplateId })
  }

  function openCategory(category: CustomerMaterial, params: object) {
    const { id, materialCategory, materialCategoryBaseDataId, children, remark = '' } = category
    // Written even when the category has no remark, so that one from an earlier category does not
    // linger.
    setStorageJson('addMaterialRemark', remark)
    return openCatalogue({
      parentId: id,
      materialCategory,
      materialCategoryBaseDataId,
      personalizedType: category.personalizedType,
      hasChildren: children?.length ? '1' : '',
      ...params,
    })
  }

  const addToCategory = (category: CustomerMaterial) =>
    openCategory(category, {
      templateCategoryId: category.templateCategoryId,
      schemeTemplateId: selection.schemeTemplateId,
    })

  // Tells the catalogue which material is to give way; the two template ids that addToCategory
  // passes are left out.
  const replace = (material: CustomerMaterial, category: CustomerMaterial) =>
    openCategory(category, { curChangeMaterialId: material.id })

  useAppEvent('addMaterialToSpace', () => void setTimeout(list.load, ENTERED_MS))

  return {
    sheets,
    ...{ chooseSpaces, saveSpaces, chooseCategories, saveCategories },
    ...{ addToSpaces, addToCategory, replace },
  }
}
