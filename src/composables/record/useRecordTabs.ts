import { computed, reactive } from 'vue'
import { navigation, type PageEntry } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import { useAppEvent } from '../page/appEvents'
import { usePage } from '../page/usePage'

/** What a tab is divided into. */
export interface SubTag {
  name: string
  code: string
  /** Shown when above 0. */
  badge?: number
  /** The user may see that there is such a panel, but not what it holds. */
  denied?: boolean
  /** Not offered; whoever names it can still open it. */
  hidden?: boolean
  views?: SubTag[]
}

export interface RecordTab {
  title: string
  name: string
  badge?: number
  tags?: SubTag[]
  /** What it shows depends on the user's rights: it waits until they are known. */
  needsRights?: boolean
  /** Opens on its first tag, whatever was asked for. */
  opensOnFirst?: boolean
  /** Not offered; a page that comes back to it can still open it. */
  hidden?: boolean
}

/** What a panel may offer to the page around it. */
export interface PanelHandle {
  loadmore?: () => unknown
  /** The records of the broadcasts that are shown. */
  getBroadcastData?: () => { attachmentList: { path: string }[] | null }[]
}

/** The pages that show a record in tabs. Forms tell them by event which tab to come back to. */
const RECORD_PAGES: RouteName[] = [
  'project-detail',
  'customer-info-index',
  'potential-info-index',
  'project-Manager-settlement-detail',
  'project-detail-pc',
  'customer-info-pc',
]

/** An event concerns the record that the user comes back to, not another one further down the stack. */
const isNearestRecord = (page: PageEntry) =>
  navigation.stack.findLast(({ route }) => RECORD_PAGES.includes(route.name)) === page

const pickFrom = (tags: SubTag[] = [], code: string) => tags.find((tag) => tag.code === code) ?? tags[0]

/** The tabs of a record's page: which are offered, and which panel is open. */
export function useRecordTabs(tabs: () => RecordTab[]) {
  const page = usePage()
  const asked = reactive({ tab: '', tag: '', view: '' })
  const all = computed(tabs)

  // What is asked for may lie beyond the user's rights, or those may not be known yet: the first one stands in.
  const tab = computed(() => all.value.find(({ name }) => name === asked.tab) ?? all.value[0]!)
  const tag = computed(() => pickFrom(tab.value.tags, asked.tag))
  const view = computed(() => pickFrom(tag.value?.views, asked.view))

  const state = reactive({
    offered: computed(() => all.value.filter((entry) => !entry.hidden || entry === tab.value)),
    offeredTags: computed(() => (tab.value.tags ?? []).filter((entry) => !entry.hidden || entry === tag.value)),
    tab,
    tag,
    view,
    /** Names the open panel: the tab's name, or its tag's code, with the view after a slash. */
    panel: computed(() => [tag.value?.code ?? tab.value.name, view.value?.code].filter(Boolean).join('/')),
    /** The user may not see the panel; a divided tab without any tag shows nothing that they may. */
    denied: computed(() => (tag.value ? !!tag.value.denied : !!tab.value.tags)),
    open(name: string, code = '') {
      const opensOnFirst = all.value.find((entry) => entry.name === name)?.opensOnFirst
      Object.assign(asked, { tab: name, tag: opensOnFirst ? '' : code })
    },
    select(code: string) {
      asked.tag = code
    },
    show(code: string) {
      asked.view = code
    },
    /** Counts how often a form has led back to a tab, be it the open one: what is new stands at its beginning. */
    returns: 0,
  })

  const isMeant = () => isNearestRecord(page)
  function comeBack(name: string, code?: string) {
    if (!isMeant()) return
    state.open(name, code)
    state.returns++
  }
  useAppEvent('setCurrentTab', (target) =>
    typeof target === 'string' ? comeBack(target) : comeBack(target.name, target.tag),
  )
  useAppEvent('setTagCodes', (code) => isMeant() && state.select(code))

  return state
}

export type RecordTabs = ReturnType<typeof useRecordTabs>
