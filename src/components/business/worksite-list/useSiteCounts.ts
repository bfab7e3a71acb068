import { reactive, ref } from 'vue'
import { apiProjectInfoConstructionStatusCount, apiProjectInfoExtensionStatusCount } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import { dataOf } from '@/core/reply'

/** A tab's name is the value that it filters by; empty for all sites. */
export type TabName = number | ''
export interface CountedTab {
  name: TabName
  title: string
  count: number
}

const STATUS_ORDER = ['全部', '待开工', '施工中', '已竣工', '停工']
const DELAYS: CountedTab[] = [
  { name: '', title: '全部', count: 0 },
  { name: 1, title: '施工延期', count: 0 },
  { name: 2, title: '竣工延期', count: 0 },
  { name: 0, title: '施工正常', count: 0 },
]
export const toName = (value: unknown): TabName => ((value ?? '') === '' ? '' : Number(value))

/** The tabs of the list of sites with how many sites of the scope each holds. */
export function useSiteCounts(scope: () => DataScope) {
  const statuses = ref<CountedTab[]>([{ name: '', title: '全部', count: 0 }])
  const delays = ref(DELAYS)

  async function load() {
    const tableType = scope()
    const [byStatus, byDelay] = await Promise.all([
      dataOf(apiProjectInfoConstructionStatusCount({ tableType })),
      dataOf(apiProjectInfoExtensionStatusCount({ tableType })),
    ])
    if (tableType !== scope()) return
    if (byStatus) {
      statuses.value = byStatus
        .map((entry) => ({
          name: toName(entry.constructionStatus),
          title: entry.constructionStatusName,
          count: entry.constructionStatusCount,
        }))
        .sort((one, other) => STATUS_ORDER.indexOf(one.title) - STATUS_ORDER.indexOf(other.title))
    }
    if (byDelay) {
      const countOf = (name: TabName) => byDelay.find((entry) => toName(entry.extensionStatus) === name)
      delays.value = delays.value.map((tab) => ({
        ...tab,
        count: countOf(tab.name)?.extensionStatusCount ?? tab.count,
      }))
    }
  }

  return reactive({ statuses, delays, load })
}
