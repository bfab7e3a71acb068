import { apiProjectInfoPage, BUILDING, type ProjectListItem, type ProjectPageQuery } from '@/api/project'
import { useListPage } from '@/composables/lists/useListPage'
import { usePage } from '@/composables/page/usePage'
import { siteFilters } from '@/composables/site/siteFilters'
import { wait } from '@/core/clock'
import { useSiteCounts } from './useSiteCounts'

/** A list that opens with a preset lets its page come to rest before it asks for the sites. */
const PRESET_AFTER_MS = 600

/** What the server could filter by as well. */
const OPEN_FIELDS = { sortList: [], name: null, orgId: null }

const orNull = <Value>(value: Value | '') => (value === '' ? null : value)
const toTab = (text?: string) => (text ? Number(text) : '')

/** The sites that the user may see, as narrowed on the list's head or by a preset in the page's address. */
export function useSiteList() {
  const { query, openedAt } = usePage()
  const address = query.currentTab === 'worksite' ? query : {}
  const isPreset = !!address.queryForm && !!address.tableType
  const counts = useSiteCounts()

  const page = useListPage<ProjectListItem, ProjectPageQuery>({
    fetch: (request) =>
      apiProjectInfoPage({
        ...request,
        searchKeyWord: orNull(request.searchKeyWord),
        constructionStatus: orNull(request.constructionStatus),
        extensionStatus: orNull(request.extensionStatus),
      }),
    query: () => OPEN_FIELDS,
    scopes: 'project',
    strips: [
      { field: 'constructionStatus', tabs: () => counts.statuses, initial: toTab(address.constructionStatus) },
      {
        field: 'extensionStatus',
        tabs: () => counts.delays,
        initial: toTab(address.extensionStatus),
        visibleWhen: ({ constructionStatus }) => constructionStatus === BUILDING,
      },
    ],
    startsOver: ['strips', 'filters'],
    search: { field: 'searchKeyWord', hint: '搜索工地、业主、地址' },
    stores: { field: 'deptIdList', visibleWhen: ({ tableType }) => tableType === 'myManage' },
    filters: siteFilters,
    count: ({ tableType }) => counts.load(tableType),
    refreshOn: ['refresh_list'],
    lazy: isPreset,
  })
  if (isPreset) void wait(openedAt + PRESET_AFTER_MS - Date.now()).then(page.list.reload)
  return page
}
