import { ref, watch } from 'vue'
import { apiContractTemplatePage, type ContractTemplate } from '@/api/electronicContract'
import { useAnswer } from '@/composables/page/useAnswer'
import type { ContractTerms } from './useContractTerms'

/** The contracts that a company has prepared for signing online. */
export function useTemplates(terms: ContractTerms) {
  const organization = ref('')

  const templates = useAnswer(
    () => organization.value,
    async (id) => {
      const reply = await apiContractTemplatePage({ organizeIdList: [id] })
      if (!reply.status) return reply
      const { data = [] } = reply
      const rows: ContractTemplate[] = Array.isArray(data) ? data : (data.records ?? data.list ?? [])
      return { ...reply, data: rows }
    },
  )

  /** Another company may not have the template that was chosen. */
  watch(
    () => templates.data,
    (rows) => {
      if (rows && !rows.some(({ id }) => id === terms.templateId)) terms.choose('')
    },
  )

  /** Asks only for what isn't there yet. */
  function listFor(id: string) {
    if (id !== organization.value) organization.value = id
    else if (!templates.data?.length) void templates.load()
  }

  return { templates, listFor }
}
