/*
 * Fetches the counts of sites by construction status and by delay and turns them into titles for
 * two rows of tabs. Before the first answer there is one status tab, for all sites, and each count
 * is 0.
 */
import { computed, reactive, ref } from 'vue'
import {
  apiProjectInfoConstructionStatusCount,
  apiProjectInfoExtensionStatusCount,
  type ConstructionStatusCount,
  type SiteScope,
} from '@/api/project'
import { dataOf } from '@/core/reply'

const ALL: ConstructionStatusCount = { constructionStatusName: '全部', constructionStatusCount: 0 }
const STATUS_ORDER = ['全部', '待开工', '施工中', '已竣工', '停工']
/**
 * The order goes by the server's name alone; a name not in the list gives -1 and sorts to the
 * front.
 */
const placeOf = ({ constructionStatusName }: ConstructionStatusCount) => STATUS_ORDER.indexOf(constructionStatusName)

const DELAYS = [
  { name: '', title: '全部' },
  { name: 1, title: '施工延期' },
  { name: 2, title: '竣工延期' },
  { name: 0, title: '施工正常' },
]

/** The tabs of the list of sites with how many sites of the scope each holds. */
export function useSiteCounts() {
  const byStatus = ref([ALL])
  // Keyed by the delay's number as text, so a status of 1 is found again by the tab named 1. The
  // total, which has no status, is kept under ''.
  const byDelay = reactive<Record<string, number>>({})
  let latest = 0

  async function load(tableType: SiteScope) {
    const turn = ++latest
    const [statuses, delays] = await Promise.all([
      dataOf(apiProjectInfoConstructionStatusCount({ tableType })),
      dataOf(apiProjectInfoExtensionStatusCount({ tableType })),
    ])
    // Only the latest call may write, or a slow answer for the former scope would replace the
    // counts of the present one.
    if (turn !== latest) return
    if (statuses?.length) byStatus.value = statuses.sort((one, other) => placeOf(one) - placeOf(other))
    if (delays?.length) {
      for (const { extensionStatus = '', extensionStatusCount = 0 } of delays) {
        byDelay[extensionStatus] = extensionStatusCount
      }
    }
  }

  return reactive({
    statuses: computed(() =>
      byStatus.value.map(({ constructionStatus = '', constructionStatusName, constructionStatusCount = 0 }) => ({
        name: constructionStatus,
        title: `${constructionStatusName}(${constructionStatusCount})`,
      })),
    ),
    delays: computed(() => DELAYS.map(({ name, title }) => ({ name, title: `${title}(${byDelay[name] ?? 0})` }))),
    load,
  })
}
