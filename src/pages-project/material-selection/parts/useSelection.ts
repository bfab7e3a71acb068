import { reactive, ref } from 'vue'
import { apiCustomerInfo } from '@/api/customer'
import { apiMaterialTemplateGetLocalTemplate } from '@/api/material'
import { apiCustomerMaterialFirstClickInit, selectionOf, type CustomerMaterial } from '@/api/selection'
import { selectionLoader } from '@/composables/materials/selection'
import { useLoad } from '@/composables/page/useLoad'
import { usePage } from '@/composables/page/usePage'
import type { NamedEntry } from '@/core/kit'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'

export interface SelectionFilters {
  space: string
  materialCategory: string
  brand: string
  searchKeyWord: string
  /** A package that the user has chosen; the one that goes with the selection anyway narrows nothing. */
  schemeTemplateId: string
}

/** The selection of one customer as it is put together, with the template that it follows. */
export function useSelection(customerId: string) {
  const page = usePage()
  const isFinal = ref(false)
  const templates = ref<NamedEntry[]>([])
  const templateId = ref('')
  const schemeTemplateId = ref('')
  /** Nothing is selected before the user has decided on a template. */
  const awaitsTemplate = ref(false)
  const filters = reactive<SelectionFilters>({
    space: '',
    materialCategory: '',
    brand: '',
    searchKeyWord: '',
    schemeTemplateId: '',
  })
  let isOpened = false

  function setFinal(final: boolean) {
    isFinal.value = final
    page.title = `业主选材（${final ? '终稿' : '草稿'}）`
  }

  /** Somebody else may have made the list final, or opened it again. */
  async function learnFinal() {
    const customer = await apiCustomerInfo({ id: customerId, isCheckTenant: false, isCheckBelong: false })
    if (customer.status) setFinal(Number(customer.data?.materialSelectFinalDraft) === 1)
    return customer
  }

  /** Learns how the selection stands. Answers what has failed, if anything has. */
  async function open(): Promise<ApiResponse | undefined> {
    const [customer, local, first] = await Promise.all([
      learnFinal(),
      apiMaterialTemplateGetLocalTemplate(),
      apiCustomerMaterialFirstClickInit({ customerId }),
    ])
    if (!customer.status || !local.status || !first.status)
      return [customer, local, first].find(({ status }) => !status)
    templates.value = Array.isArray(local.data) ? local.data : []
    templateId.value = first.data?.templateId ?? ''
    awaitsTemplate.value = !templateId.value && Number(first.data?.type) === 1
    isOpened = true
  }

  const ask = selectionLoader(() => ({
    ...selectionOf(customerId),
    ...filters,
    templateId: templateId.value,
  }))
  const list = useLoad<CustomerMaterial[]>(async () => {
    if (isOpened) void dataOf(learnFinal())
    const failed = isOpened ? undefined : await open()
    if (failed) return failed as ApiResponse<CustomerMaterial[]>
    return awaitsTemplate.value ? { status: true, data: [] } : ask()
  })

  /** What was found by other filters says nothing now. */
  function filter(chosen: Partial<SelectionFilters>) {
    Object.assign(filters, chosen)
    list.data = undefined
    return list.load()
  }

  /** The user has decided: for that template, or for none. */
  function follow(id: string) {
    templateId.value = id
    awaitsTemplate.value = false
    return list.load()
  }

  function leaveTemplate() {
    templateId.value = ''
    awaitsTemplate.value = true
    return list.load()
  }

  return reactive({
    customerId,
    list,
    filters,
    filter,
    isFinal,
    setFinal,
    templates,
    templateId,
    schemeTemplateId,
    awaitsTemplate,
    open,
    follow,
    leaveTemplate,
  })
}

export type Selection = ReturnType<typeof useSelection>
