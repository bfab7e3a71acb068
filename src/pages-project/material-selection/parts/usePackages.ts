/*
 * Loads the quoted packages as picker options and keeps the name of the one that goes with the
 * selection. The chosen id itself lives in the shared selection, so this code and the material
 * list work on the same value. The stored choice is fetched once at the start, while later choices
 * come in through the picker.
 */
import { computed, reactive, ref } from 'vue'
import { apiQuotationTemplatePage } from '@/api/quotation'
import { apiCustomerMaterialSchemeTemplateInfo, selectionOf } from '@/api/selection'
import { useLoad } from '@/composables/page/useLoad'
import { showToast } from '@/core/feedback'
import { dataOf } from '@/core/reply'
import type { Selection } from './useSelection'

const ALL = { pageNo: 1, pageSize: 1000 }

/** The packages that are quoted; one of them may go with the selection. */
export function usePackages(selection: Selection) {
  const isOpen = ref(false)
  const name = ref('')
  const offered = useLoad(() => apiQuotationTemplatePage({ ...ALL, status: 1, orgType: 'agent' }))
  const options = computed(() =>
    (offered.data?.records ?? []).map(({ id, comboName = '' }) => ({ label: comboName, value: id })),
  )

  async function learnChosen() {
    const { businessId, businessType } = selectionOf(selection.customerId)
    const chosen = await dataOf(apiCustomerMaterialSchemeTemplateInfo({ businessId, businessType }))
    // The answer may come after the user has picked a package; that pick must not be overwritten.
    if (!chosen || selection.schemeTemplateId) return
    selection.schemeTemplateId = chosen.id
    name.value = chosen.comboName ?? ''
  }
  void learnChosen()

  function choose(id?: string | null) {
    if (!id) return
    // Unlike the stored choice, a pick also narrows the list. It only sets the filter and doesn't
    // load the list.
    selection.schemeTemplateId = selection.filters.schemeTemplateId = id
    name.value = options.value.find(({ value }) => value === id)?.label ?? ''
  }

  async function open() {
    // A failed load gets another try at each opening.
    if (offered.state === 'error') await offered.load()
    if (!offered.data) return showToast('获取数据失败')
    isOpen.value = true
  }

  return reactive({
    isOpen,
    open,
    options,
    choose,
    name: computed(() => name.value || '请选择模板'),
  })
}
