import { computed, reactive, ref, shallowRef } from 'vue'
import { apiProjectTaskMyTodoTask, type TodoTask } from '@/api/plan'
import type { PageResult } from '@/core/rest'

const STATES = ['', 'toBegin', 'inProgress', 'delayed'] as const
type TodoState = (typeof STATES)[number]
const TITLES: Record<TodoState, string> = { '': '全部', toBegin: '待开始', inProgress: '进行中', delayed: '已延期' }
const OPEN = [0, 1]

/** The first open to-dos of the user in each state, with how many there are. */
export function useTodos() {
  const chosen = ref<TodoState>('inProgress')
  const pages = shallowRef<Record<string, PageResult<TodoTask>>>()
  const failed = ref(false)
  let latest = 0

  async function load() {
    const turn = ++latest
    const query = { projectTaskStatusList: OPEN, pageNo: 1, pageSize: 10 }
    const replies = await Promise.all(
      STATES.map((myTodoTaskStatus) => apiProjectTaskMyTodoTask({ ...query, myTodoTaskStatus }).catch(() => null)),
    )
    if (turn !== latest) return
    const found = replies.flatMap((reply) => (reply?.status ? (reply.data ?? {}) : []))
    failed.value = found.length < STATES.length
    if (!failed.value) pages.value = Object.fromEntries(STATES.map((state, index) => [state, found[index]!]))
  }

  /** The same, and shows all when nothing is in progress. */
  async function reload() {
    await load()
    if (chosen.value === 'inProgress' && pages.value && !pages.value.inProgress?.records?.length) chosen.value = ''
  }

  return reactive({
    chosen,
    failed,
    tabs: computed(() =>
      STATES.map((name) => ({ name, title: `${TITLES[name]}(${pages.value?.[name]?.total ?? 0})` })),
    ),
    total: computed(() => pages.value?.['']?.total ?? 0),
    /** Undefined until they have been loaded once. */
    records: computed(() => pages.value && (pages.value[chosen.value]?.records ?? [])),
    load,
    reload,
    choose(state: TodoState) {
      chosen.value = state
      void load()
    },
  })
}
