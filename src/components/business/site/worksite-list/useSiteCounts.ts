/*
 * Fetches how many sites each construction status and each delay has and turns the numbers into
 * titles for two rows of tabs. The status tabs are those the server sends, sorted into a fixed
 * order, while the delay tabs are fixed and only look up their counts. Until an answer comes, a
 * dash stands for the number.
 */
import { computed, reactive, ref } from 'vue'
import {
  apiProjectInfoConstructionStatusCount,
  apiProjectInfoExtensionStatusCount,
  type ConstructionStatusCount,
  type ExtensionStatusCount,
  type SiteScope,
} from '@/api/project'
import { dataOf } from '@/core/reply'

/** In the order of the tabs. The server may leave out a name. */
const STATUSES = new Map<number | undefined, string>([
  [undefined, '全部'],
  [1, '待开工'],
  [0, '施工中'],
  [2, '已竣工'],
  [5, '停工'],
])
const nameOf = ({ constructionStatus, constructionStatusName }: ConstructionStatusCount) =>
  constructionStatusName ?? STATUSES.get(constructionStatus) ?? ''
/**
 * The place goes by name: status 0 without one becomes 施工中, at place 2. A name not in the table
 * gives -1 and sorts to the front.
 */
const placeOf = (status: ConstructionStatusCount) => [...STATUSES.values()].indexOf(nameOf(status))

const DELAYS = [
  { name: '', title: '全部' },
  { name: 1, title: '施工延期' },
  { name: 2, title: '竣工延期' },
  { name: 0, title: '施工正常' },
]

/** The tabs of the list of sites with how many sites of the scope each holds. */
export function useSiteCounts() {
  /** All of them, uncounted, until the server has told. */
  const byStatus = ref<ConstructionStatusCount[]>([{}])
  const byDelay = ref<ExtensionStatusCount[]>()
  let latest = 0

  async function load(tableType: SiteScope) {
    const turn = ++latest
    const [statuses, delays] = await Promise.all([
      dataOf(apiProjectInfoConstructionStatusCount({ tableType })),
      dataOf(apiProjectInfoExtensionStatusCount({ tableType })),
    ])
    // A later call has started meanwhile, perhaps for another scope, so this answer must not
    // overwrite its counts.
    if (turn !== latest) return
    // An empty or failed answer leaves the former tabs standing.
    if (statuses?.length) byStatus.value = statuses.sort((one, other) => placeOf(one) - placeOf(other))
    if (delays?.length) byDelay.value = delays
  }

  // Once the delays are known, one that is not among them counts 0. An entry without a status is
  // the total, under the name ''.
  const countLate = (delay: number | string) =>
    byDelay.value
      ? (byDelay.value.find(({ extensionStatus = '' }) => extensionStatus === delay)?.extensionStatusCount ?? 0)
      : '-'

  return reactive({
    statuses: computed(() =>
      byStatus.value.map((status) => ({
        name: status.constructionStatus ?? '',
        title: `${nameOf(status)}(${status.constructionStatusCount ?? '-'})`,
      })),
    ),
    delays: computed(() => DELAYS.map(({ name, title }) => ({ name, title: `${title}(${countLate(name)})` }))),
    load,
  })
}
