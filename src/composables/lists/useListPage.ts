import { computed, reactive, ref, watch } from 'vue'
import type { NamedEntry, TabItem } from '@/core/kit'
import type { ApiResponse, PageResult } from '@/core/rest'
import { useUserStore } from '@/stores/userState'
import type { AppEvents } from '../page/appEvents'
import { useFresh } from '../page/useFresh'
import { usePage } from '../page/usePage'
import { LIST_TABS, offeredScopes, resolveScope, type ListKey } from './listScopes'
import { useFilters, type FilterGroup } from './useFilters'
import { usePagedList, type PageRequest } from './usePagedList'

/** What is chosen on the strips of tabs: fields of the query with the names of their tabs. */
export type ChosenTabs = Record<string, TabItem['name']>

/** Tabs over a list. The name of the chosen one fills a field of the query; the empty name narrows nothing. */
export interface ListStrip {
  field: string
  tabs: () => TabItem[]
  initial?: TabItem['name']
  /** Tabs that lead on to another one if the list opens empty there. */
  whenEmpty?: Partial<Record<TabItem['name'], TabItem['name']>>
  /** Out of sight, a strip falls back to its empty tab. */
  visibleWhen?: (chosen: ChosenTabs) => boolean
}

interface ListPageOptions<Row, Query> {
  fetch: (request: Query & PageRequest) => Promise<ApiResponse<Partial<PageResult<Row>> | null>>
  /** Further fields of the query. */
  query?: () => object
  pageSize?: number
  order?: (one: Row, other: Row) => number
  /** A business list: its data scopes are the first strip, and other pages lead to it with a preset. */
  scopes?: ListKey
  strips?: ListStrip[]
  /** What another tab of the first strip begins without. */
  startsOver?: ('strips' | 'filters' | 'words')[]
  search?: { field: string; hint?: string }
  /** 数据范围: the stores to which the list is narrowed. */
  stores?: { field: string; visibleWhen?: (chosen: ChosenTabs) => boolean }
  filters?: FilterGroup[]
  /** Runs with every first page, for the counts on the tabs. */
  count?: (query: Query) => unknown
  /** Events that tell of a change; the list is renewed by itself when the user comes back to its page. */
  refreshOn?: (keyof AppEvents)[]
  /** Fields as another page would put them into the address. */
  preset?: Partial<Record<string, string>>
  /** The page itself asks for the first rows. */
  lazy?: boolean
}

const SCOPE = 'tableType'

/** A list with all by which it is narrowed, drawn by `list-page`: scopes and other tabs, search, stores and filters. */
export function useListPage<Row, Query extends object = object>(options: ListPageOptions<Row, Query>) {
  const { scopes, search, stores, startsOver = [], count, preset: given } = options
  const address = usePage().query
  // What the address presets is meant for the list that it names.
  const isAddressed = !!scopes && address.currentTab === LIST_TABS[scopes]
  const preset = { ...(isAddressed && address), ...given }

  const strips = [...(options.strips ?? [])]
  if (scopes) strips.unshift(scopeStrip(scopes, preset[SCOPE]))
  const chosen = ref<ChosenTabs>(Object.fromEntries(strips.map(({ field, initial = '' }) => [field, initial])))
  const shownStrips = computed(() => strips.filter(({ visibleWhen }) => visibleWhen?.(chosen.value) ?? true))
  const clear = (cleared: ListStrip[]) => cleared.forEach(({ field }) => (chosen.value[field] = ''))
  const clearHidden = () => clear(strips.filter((strip) => !shownStrips.value.includes(strip)))
  clearHidden()

  const words = ref('')
  const chosenStores = ref<NamedEntry[]>([])
  const filters = useFilters(options.filters ?? [], () => chosen.value)
  filters.applyPreset(preset)
  const hasStores = computed(() => !!stores && (stores.visibleWhen?.(chosen.value) ?? true))

  const query = () =>
    ({
      ...options.query?.(),
      ...(stores && { [stores.field]: hasStores.value ? chosenStores.value.map(({ id }) => id) : [] }),
      ...(search && { [search.field]: words.value }),
      ...filters.toQuery(),
      ...chosen.value,
    }) as Query

  const list = usePagedList<Row, Query>({
    fetch(request) {
      if (request.pageNo === 1) {
        filters.complete()
        void count?.(request)
      }
      return options.fetch(request)
    },
    query,
    pageSize: options.pageSize,
    order: options.order,
  })

  function choose(field: string, name: TabItem['name']) {
    if (field === strips[0]?.field) {
      if (startsOver.includes('strips')) clear(strips)
      if (startsOver.includes('filters')) filters.reset()
      if (startsOver.includes('words')) words.value = ''
    }
    chosen.value[field] = name
    clearHidden()
    return list.reload()
  }

  /** Goes on from a tab without rows to the one that it names. */
  function leadOn() {
    if (!list.isEmpty) return
    for (const { field, whenEmpty } of strips) {
      const next = whenEmpty?.[chosen.value[field]!]
      if (next !== undefined) return void choose(field, next)
    }
  }
  // Only once: a tab that the user knows stays, whatever becomes of its rows.
  watch(() => list.total, leadOn, { once: true })

  function narrowTo(entries: NamedEntry[]) {
    chosenStores.value = entries
    void list.reload()
  }

  useFresh(list, ...(options.refreshOn ?? []))
  if (options.lazy) list.state = 'loading'
  else void list.reload()

  return reactive({
    list,
    filters,
    strips: shownStrips,
    chosen,
    choose,
    leadOn,
    words,
    searchHint: search && (search.hint ?? ''),
    search(text: string) {
      words.value = text
      void list.reload()
    },
    stores: chosenStores,
    hasStores,
    narrowTo,
  })
}

/** The scope in which the user sees a business list at first. */
export function openingScope(list: ListKey) {
  const { userInfo, permissionButton } = useUserStore()
  return resolveScope(list, userInfo?.position?.type ?? '', permissionButton ?? [])
}

const scopeStrip = (list: ListKey, wanted?: string): ListStrip => ({
  field: SCOPE,
  tabs: () => offeredScopes(list, useUserStore().permissionButton ?? []),
  initial: wanted || openingScope(list),
})
