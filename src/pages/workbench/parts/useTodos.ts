import { computed, reactive, ref, shallowRef } from 'vue'
import { apiProjectTaskMyTodoTask, type TodoTask } from '@/api/plan'
import { TODO_STATES } from '@/composables/site/todos'
import type { PageResult } from '@/core/rest'

type TodoState = (typeof TODO_STATES)[number]['name']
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
      TODO_STATES.map(({ name }) => apiProjectTaskMyTodoTask({ ...query, myTodoTaskStatus: name }).catch(() => null)),
    )
    if (turn !== latest) return
    const found = replies.flatMap((reply) => (reply?.status ? (reply.data ?? {}) : []))
    failed.value = found.length < TODO_STATES.length
    if (!failed.value) pages.value = Object.fromEntries(TODO_STATES.map(({ name }, index) => [name, found[index]!]))
  }

  /** The same, and shows all when nothing is in progress. */
  async function reload() {
    await load()
    if (chosen.value === 'inProgress' && pages.value && !pages.value.inProgress?.records?.length) chosen.value = ''
  }

  const countOf = (state: TodoState) => (pages.value ? (pages.value[state]?.total ?? 0) : '-')

  return reactive({
    chosen,
    failed,
    tabs: computed(() => TODO_STATES.map(({ name, title }) => ({ name, title: `${title}(${countOf(name)})` }))),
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
