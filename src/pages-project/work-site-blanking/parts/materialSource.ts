/*
 * Works out where materials are to be looked up and feeds them to a paged list. Each choice the
 * user makes changes a ref and reloads the list, whose fetch first fills in what it depends on:
 * the templates, then the categories of the current place, then a page of materials. The template
 * and the category in force are computed from those refs, with the first entry as the fallback, so
 * an unset choice needs no handling elsewhere. The first load starts as soon as the composable is
 * called.
 */
import { computed, reactive, ref } from 'vue'
import {
  apiMaterialCuttingTemplateItemGetMaterialCategory,
  apiMaterialCuttingTemplateItemPage,
  apiMaterialCuttingTemplateList,
  apiQuotationSchemeGetConfirmVersionQuotationTemplate,
  type CuttingTemplate,
} from '@/api/cuttingTemplate'
import { apiMaterialBaseDataListAndGroup, apiMaterialSelectPage, type Material } from '@/api/material'
import { usePagedList, type PageRequest } from '@/composables/lists/usePagedList'
import type { NamedEntry } from '@/core/kit'
import { asList } from '@/core/reply'
import type { ApiResponse, PageResult } from '@/core/rest'

/** "config" offers what a template names, "material" everything. */
export type MaterialSource = 'config' | 'material'
type Answer<T> = Promise<ApiResponse<T>>

const LIBRARY = 'library'
const answer = <T>(data: T): ApiResponse<T> => ({ status: true, data })

/**
 * A place is either a template id or LIBRARY. Both replies are brought to the same id and name
 * pairs, and a refused reply is passed on unchanged.
 */
async function categoriesOf(place: string): Answer<NamedEntry[]> {
  if (place === LIBRARY) {
    const reply = await apiMaterialBaseDataListAndGroup({ type: 'assistCategory' })
    return reply.status ? answer(asList(reply.data).map(({ id, name }) => ({ id, name }))) : reply
  }
  const reply = await apiMaterialCuttingTemplateItemGetMaterialCategory({ cuttingTemplateId: place })
  if (!reply.status) return reply
  return answer(asList(reply.data).map(({ materialCategoryId: id, materialCategoryName: name = '' }) => ({ id, name })))
}

/** The auxiliary materials that a site may order, by category: from a template or from the company's library. */
export function useMaterialSource(customerId: string, words: () => string) {
  const source = ref<MaterialSource>('config')
  const templates = ref<CuttingTemplate[]>()
  /** The one that the customer's quotation names leaves no choice. */
  const quoted = ref<CuttingTemplate>()
  const templateId = ref<string>()
  // Keyed by template id or by LIBRARY and kept as long as the composable lives, so going back to
  // a place does not ask for its categories again.
  const categories = reactive(new Map<string, NamedEntry[]>())
  const categoryId = ref<string>()
  const filters = reactive({ purchaseMethods: '', supplierName: '' })

  // A quoted template wins even if the list does not contain it, but with an empty list there is
  // no template at all. Otherwise the chosen id counts, and the first template if none matches.
  const template = computed(() => {
    const [first] = templates.value ?? []
    return first && (quoted.value ?? templates.value!.find(({ id }) => id === templateId.value) ?? first)
  })
  const shownCategories = computed(
    () => categories.get(source.value === 'config' ? (template.value?.id ?? '') : LIBRARY) ?? [],
  )
  const category = computed(
    () => shownCategories.value.find(({ id }) => id === categoryId.value) ?? shownCategories.value[0],
  )

  // Answers a failed reply, or nothing on success. Both refs are set only after both replies have
  // succeeded, so after a failure templates stays undefined and the next fetch asks again.
  async function learnTemplates() {
    const [all, quotation] = await Promise.all([
      apiMaterialCuttingTemplateList(),
      customerId ? apiQuotationSchemeGetConfirmVersionQuotationTemplate({ customerId }) : answer(undefined),
    ])
    if (!all.status) return all
    if (!quotation.status) return quotation
    const { materialCuttingTemplateId: id, materialCuttingTemplateName: name } = quotation.data ?? {}
    quoted.value = id ? { id, name } : undefined
    templates.value = asList(all.data)
  }

  /** What a page hangs on is asked for first, and again as long as it isn't known. */
  async function fetch(page: PageRequest): Answer<Partial<PageResult<Material>>> {
    const isTemplate = source.value === 'config'
    const failure = isTemplate && !templates.value && (await learnTemplates())
    if (failure) return failure
    // Read after learnTemplates, because the computed template has no value until the list is
    // stored.
    const place = isTemplate ? template.value?.id : LIBRARY
    if (!place) return answer({ records: [] })
    if (!categories.has(place)) {
      const known = await categoriesOf(place)
      if (!known.status) return known
      // Must come before category is read below, since category is found among the categories
      // stored here.
      categories.set(place, known.data ?? [])
    }
    const materialCategoryId = category.value?.id ?? ''
    return isTemplate ? itemPage(page, place, materialCategoryId) : libraryPage(page, materialCategoryId)
  }

  const libraryPage = (page: PageRequest, category: string) =>
    apiMaterialSelectPage({
      ...page,
      ...filters,
      type: 'assist',
      keyword: words(),
      catalogId: '',
      categoryId: category,
      status: 'ENABLE',
    })

  async function itemPage(page: PageRequest, template: string, materialCategoryId: string) {
    // A template without categories gives an empty page without a request.
    if (!materialCategoryId) return answer({ records: [] })
    const { purchaseMethods, supplierName } = filters
    const reply = await apiMaterialCuttingTemplateItemPage({
      ...page,
      templateId: template,
      searchKeyWord: words(),
      materialCategoryId,
      purchaseMethods: purchaseMethods || undefined,
      supplierName: supplierName || undefined,
      status: 1,
    })
    if (!reply.status) return reply
    const { records, total } = reply.data ?? {}
    // Items without materialCO vanish. The id is set after the spread, so the row goes by its
    // materialId even where materialCO has an id of its own.
    return answer({
      records: asList(records).flatMap(({ materialId: id, materialCO }) => (materialCO ? { ...materialCO, id } : [])),
      total,
    })
  }

  const list = usePagedList<Material>({ fetch, pageSize: 20 })
  void list.reload()

  // The change is applied first, because the fetch started by reload reads the refs as they are
  // then.
  function change(apply: () => unknown) {
    apply()
    return list.reload()
  }

  return reactive({
    source,
    templates,
    template,
    isQuoted: computed(() => !!quoted.value),
    categories: shownCategories,
    category,
    filters,
    list,
    chooseSource: (chosen: MaterialSource) =>
      change(() => {
        source.value = chosen
        // Ids chosen in one source are dropped for the other, so both sources start at their first
        // category.
        templateId.value = categoryId.value = undefined
      }),
    chooseTemplate: (id: string | undefined) =>
      change(() => {
        templateId.value = id
        categoryId.value = undefined
      }),
    chooseCategory: (id: string) => change(() => (categoryId.value = id)),
    filterBy: (fields: Partial<typeof filters>) => change(() => Object.assign(filters, fields)),
  })
}
