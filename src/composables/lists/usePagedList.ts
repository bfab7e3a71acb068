import { computed, reactive, ref, shallowRef, type Ref } from 'vue'
import { withOverlay } from '@/core/feedback'
import type { ApiResponse, PageResult } from '@/core/rest'
import { useRecovery } from '../page/useRecovery'

export interface PageRequest {
  pageNo: number
  pageSize: number
}

/** "loadmore": more rows wait on the server; "finished": all are here. */
export type ListState = '' | 'loading' | 'loadmore' | 'finished' | 'error'

interface PagedListOptions<Row, Query> {
  fetch: (request: Query & PageRequest) => Promise<ApiResponse<Partial<PageResult<Row>> | null>>
  /** What narrows the list: read when it starts anew, and kept for all that follows. */
  query?: () => Query
  pageSize?: number
  /** Leaves out what the query can't. */
  isShown?: (row: Row) => boolean
  /** Sorts all rows, whatever page they came with. */
  order?: (one: Row, other: Row) => number
  /** Covers the app while the first page loads. */
  overlay?: boolean
}

/**
 * A list that arrives page by page. The page number moves only on success, so a failed page is asked for
 * again, never skipped; an answer that a newer query has overtaken is dropped. Words that have been typed but not
 * searched for change nothing: all pages belong to one query.
 */
export function usePagedList<Row, Query extends object = object>(options: PagedListOptions<Row, Query>) {
  const { fetch, query = () => ({}) as Query, pageSize = 10, isShown = () => true, order, overlay = false } = options
  const rows = ref([]) as Ref<Row[]>
  /** Unknown until the first page is here. */
  const total = ref<number>()
  const state = shallowRef<ListState>('')
  const refreshing = ref(false)
  let pageNo = 0
  /** Rows that have come, shown or not. */
  let received = 0
  let asked: [page: number, pages?: number] = [1]
  let narrowedBy: Query | undefined
  let latest = 0
  let renewal: Promise<void> | undefined

  /** Loads one page, or the first pages again at once; a quiet one changes nothing without an answer. */
  async function load(page: number, pages = 1, isQuiet = false) {
    const turn = ++latest
    const wasMissing = state.value === 'error'
    asked = [page, pages]
    refreshing.value = isQuiet
    if (!isQuiet) state.value = 'loading'
    const size = pageSize * pages
    narrowedBy ??= { ...query() }
    const request = () => fetch({ ...narrowedBy!, pageNo: page, pageSize: size })
    const reply = await (overlay && page === 1 ? withOverlay(request) : request()).catch(() => null)
    if (turn !== latest) return
    refreshing.value = false
    if (!reply?.status) {
      if (!isQuiet) state.value = 'error'
      return
    }
    const records = reply.data?.records ?? []
    const found = records.filter(isShown)
    const all = page === 1 ? found : [...rows.value, ...found]
    received = page === 1 ? records.length : received + records.length
    rows.value = order ? all.toSorted(order) : all
    // Some answers don't tell the total: there may be more whenever a page is full.
    const known = reply.data?.total ?? received + (records.length < size ? 0 : 1)
    total.value = reply.data?.total ?? rows.value.length
    // A server may hand out fewer rows at once than were asked for.
    pageNo = page === 1 ? Math.max(1, Math.floor(records.length / pageSize)) : page
    // A page without rows ends the list, whatever the total says.
    state.value = records.length && received < known ? 'loadmore' : 'finished'
    if (wasMissing) announceRecovery()
    // Nobody could scroll on to the rest of a list of which too little is shown.
    const isShort = !found.length || rows.value.length < pageSize
    if (state.value === 'loadmore' && found.length < records.length && isShort) await load(pageNo + 1)
  }

  const retry = () => load(...asked)
  const announceRecovery = useRecovery(() => state.value === 'error', retry)

  return reactive({
    rows,
    total,
    state,
    refreshing,
    isEmpty: computed(() => state.value === 'finished' && !rows.value.length),
    /** Starts again at the first page; the old rows go at once. */
    reload() {
      rows.value = []
      total.value = undefined
      narrowedBy = undefined
      return load(1)
    },
    /** Asks for as many rows as are shown, which stay in sight until then: nobody loses their place. */
    refresh: () => (renewal = load(1, Math.max(1, pageNo), state.value !== 'loading')),
    /** Whoever reaches the end while the list is renewed gets the next page after that. */
    async more() {
      if (refreshing.value) await renewal
      if (state.value === 'loadmore' && !refreshing.value) await load(pageNo + 1)
    },
    retry,
  })
}

/** Feeds `usePagedList` from an operation that answers everything at once. */
export async function wholeList<Data, Row>(
  call: Promise<ApiResponse<Data>>,
  rowsOf: (data: Data) => Row[] | undefined,
) {
  const reply = await call
  if (!reply.status) return reply
  const found = reply.data && rowsOf(reply.data)
  const records = Array.isArray(found) ? found : []
  return { ...reply, data: { records, total: records.length } }
}
