import { reactive, toRefs } from 'vue'
import { apiProjectInfoPage, type ProjectListItem, type ProjectPageQuery } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import { useAppEvent } from '@/composables/page/appEvents'
import { offeredScopes, resolveScope } from '@/composables/lists/listScopes'
import { useFilters } from '@/composables/lists/useFilters'
import { usePage } from '@/composables/page/usePage'
import { usePagedList } from '@/composables/lists/usePagedList'
import { wait } from '@/core/clock'
import { useUserStore } from '@/stores/userState'
import { siteFilters } from './siteFilters'
import { toName, useSiteCounts, type TabName } from './useSiteCounts'

/** A list that opens with a preset lets its page come to rest before it marks the tabs and asks for the sites. */
const TABS_AFTER_MS = 300
const SITES_AFTER_MS = 600

/** What the server could filter by as well. */
const OPEN_FIELDS = { sortList: [], name: null, orgId: null }

const toField = (name: TabName) => (name === '' ? null : name)

/** The sites that the user may see, as narrowed on the list's head or by a preset in the page's address. */
export function useSiteList() {
  const { query, openedAt } = usePage()
  const user = useUserStore()
  const codes = user.permissionButton ?? []
  const preset = query.queryForm ? query : {}
  const presetScope = query.currentTab === 'worksite' ? (query.tableType as DataScope | undefined) : undefined

  const state = reactive({
    scope: presetScope ?? resolveScope('project', user.userInfo?.position?.type ?? '', codes),
    status: '' as TabName,
    delay: '' as TabName,
    words: '',
    departments: [] as string[],
  })
  const filters = useFilters(siteFilters(() => state.scope === 'myServe'))
  // The drawer offers the camera's state together with its binding.
  filters.applyPreset(preset.cameraOnlineStatus ? { deviceBindStatus: 'BING', ...preset } : preset)

  const list = usePagedList<ProjectListItem, ProjectPageQuery>({
    fetch: apiProjectInfoPage,
    query: () => ({
      ...OPEN_FIELDS,
      ...filters.toQuery(),
      tableType: state.scope,
      searchKeyWord: state.words || null,
      constructionStatus: toField(state.status),
      extensionStatus: toField(state.delay),
      deptIdList: state.departments,
    }),
  })

  const counts = useSiteCounts(() => state.scope)

  async function openPreset() {
    const openFor = (time: number) => wait(openedAt + time - Date.now())
    await openFor(TABS_AFTER_MS)
    state.status = toName(preset.constructionStatus)
    if (state.status !== '') state.delay = toName(preset.extensionStatus)
    await openFor(SITES_AFTER_MS)
    await list.reload()
  }

  function narrow(change: Partial<Omit<typeof state, 'scope'>>) {
    Object.assign(state, change)
    void list.reload()
  }

  function chooseScope(scope: DataScope) {
    state.scope = scope
    filters.reset()
    void counts.load()
    narrow({ status: '', delay: '' })
  }

  function refresh() {
    void counts.load()
    void list.refresh()
  }
  useAppEvent('refresh_list', refresh)

  void counts.load()
  void (presetScope && preset.queryForm ? openPreset() : list.reload())

  return reactive({
    ...toRefs(state),
    scopes: offeredScopes('project', codes),
    counts,
    filters,
    list,
    chooseScope,
    narrow,
    refresh,
  })
}
