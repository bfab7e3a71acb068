/*
 * Works out from which template materials are offered, and follows the package that the user
 * picks. The customer's packages are loaded first, and the local templates are wanted only where
 * there turn out to be none.
 */
import { computed, reactive, ref } from 'vue'
import { apiMaterialTemplateGetLocalTemplate } from '@/api/material'
import { apiQuotationSchemeSelectCustomerSchemeComboList, apiQuotationTemplateInfo } from '@/api/quotation'
import { useAnswer } from '@/composables/page/useAnswer'
import { useLoad } from '@/composables/page/useLoad'
import { asList, dataOf } from '@/core/reply'

/** The template from which materials are chosen; for a customer who has been quoted packages it is that of a package. */
export function useTemplateSource(customerId: string, firstTemplateId: string) {
  const templateId = ref(firstTemplateId)
  const packages = useLoad(() => apiQuotationSchemeSelectCustomerSchemeComboList({ customerId }))
  const combos = computed(() => asList(packages.data))
  const templates = useAnswer(
    () => packages.state === 'ready' && !combos.value.length,
    () => apiMaterialTemplateGetLocalTemplate(),
  )

  const chosenId = ref<string>()
  // Until the user has picked a package, it is the one that belongs to the first template; after
  // that the picked id decides.
  const combo = computed(() =>
    combos.value.find(({ id, materialSelectTemplateId }) =>
      chosenId.value ? id === chosenId.value : materialSelectTemplateId === firstTemplateId,
    ),
  )

  return reactive({
    templateId,
    combo,
    comboOptions: computed(() => combos.value.map(({ id, comboName = '' }) => ({ label: comboName, value: id }))),
    templateName: computed(() => asList(templates.data).find(({ id }) => id === templateId.value)?.name),
    async chooseCombo(id: string) {
      chosenId.value = id
      const { materialSelectTemplateId } = (await dataOf(apiQuotationTemplateInfo({ id }))) ?? {}
      // If A is picked and then B, a late answer for A is dropped. A package without a template
      // leaves the former one in place.
      if (materialSelectTemplateId && chosenId.value === id) templateId.value = materialSelectTemplateId
    },
  })
}
