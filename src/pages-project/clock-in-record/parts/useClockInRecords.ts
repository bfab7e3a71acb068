import { computed, reactive, ref } from 'vue'
import { apiClockInPageGroupByMonth, type ClockInQuery, type ClockInRecord } from '@/api/clockIn'
import { apiProjectMemberList, type ProjectMember } from '@/api/project'
import { usePagedList, wholeList, type PageRequest } from '@/composables/lists/usePagedList'
import { useFresh } from '@/composables/page/useFresh'
import { dayjs, endOfDay, formatDate } from '@/core/date'
import { dataOf } from '@/core/reply'
import { useUserStore } from '@/stores/userState'

/** So many units of the calendar ago; all time without a unit. */
export const PERIODS: { value: string; label: string; unit?: 'day' | 'week' | 'month'; ago?: number }[] = [
  { value: 'all', label: '全部' },
  { value: 'today', label: '今天', unit: 'day' },
  { value: 'yesterday', label: '昨天', unit: 'day', ago: 1 },
  { value: 'thisWeek', label: '本周', unit: 'week' },
  { value: 'lastWeek', label: '上周', unit: 'week', ago: 1 },
  { value: 'thisMonth', label: '本月', unit: 'month' },
]

type MonthRecord = ClockInRecord & { month: string }

/** The records of all months in one row, as long as the total says. */
async function fetchRecords(query: ClockInQuery) {
  const reply = await apiClockInPageGroupByMonth(query)
  if (!reply.status) return reply
  const { records = [], total } = reply.data ?? {}
  const days = records.flatMap((months) =>
    Object.entries(months).flatMap(([month, rows]) => rows.map((row): MonthRecord => ({ ...row, month }))),
  )
  return { ...reply, data: { records: days, total } }
}

/** The clock-ins at one site, or without one those of the user at all sites, with what narrows them. */
export function useClockInRecords(projectId: string) {
  const ownId = useUserStore().userInfo?.id ?? ''
  const members = ref<ProjectMember[]>([])
  const filters = reactive({
    words: '',
    userId: projectId ? '' : ownId,
    /** Empty once the user has chosen days of their own. */
    period: 'all',
    /** The first moments of the first and the last day. */
    days: null as number[] | null,
  })

  const list = usePagedList<MonthRecord, Omit<ClockInQuery, keyof PageRequest>>({
    fetch: fetchRecords,
    pageSize: 20,
    query() {
      const { words, userId, days } = filters
      const fields = {
        projectId,
        userId,
        [projectId ? 'userName' : 'projectName']: words,
        createStartDt: formatDate(days?.[0], 'yyyy-MM-dd HH:mm:ss'),
        createEndDt: days ? formatDate(endOfDay(days[1]), 'yyyy-MM-dd HH:mm:ss') : '',
      }
      return Object.fromEntries(Object.entries(fields).filter(([, value]) => value))
    },
  })

  /** Changes filters and asks for what they leave. */
  function narrow(change: Partial<typeof filters>) {
    Object.assign(filters, change)
    return list.reload()
  }

  function choosePeriod(period: string) {
    const { unit, ago = 0 } = PERIODS.find(({ value }) => value === period)!
    const moment = dayjs().subtract(ago, unit)
    const days = unit ? [moment.startOf(unit), moment.endOf(unit).startOf('day')].map((day) => day.valueOf()) : null
    return narrow({ period, days })
  }

  /** Everybody once, whatever their roles. */
  async function loadMembers() {
    const all = wholeList(apiProjectMemberList({ projectId, deleted: 0 }), (found) => found)
    const found = (await dataOf(all))?.records ?? []
    const people = new Map(
      found.filter(({ deleted, userId }) => !deleted && userId).map((entry) => [entry.userId, entry]),
    )
    members.value = [...people.values()]
  }

  /** Whoever works on the site begins with their own records. */
  async function start() {
    list.state = 'loading'
    if (projectId) await loadMembers()
    if (members.value.some(({ userId }) => userId === ownId)) filters.userId = ownId
    await list.reload()
  }

  useFresh(list, 'CheckInRefresh')
  void start()

  return {
    list,
    filters,
    members: computed(() => [
      { value: '', label: '全部' },
      ...members.value.map(({ userId, userName, postName = '' }) => ({
        value: userId,
        label: `${userName}（${postName}）`,
      })),
    ]),
    narrow,
    choosePeriod,
    loadMembers,
  }
}
