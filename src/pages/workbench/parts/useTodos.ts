import { computed, reactive, ref, watch } from 'vue'
import { apiProjectTaskMyTodoTask } from '@/api/plan'
import { useFresh } from '@/composables/page/useFresh'
import { useLoad } from '@/composables/page/useLoad'
import { TODO_STATES } from '@/composables/site/todos'
import { allOf } from '@/core/reply'

type TodoState = (typeof TODO_STATES)[number]['name']
const OPEN = [0, 1]

/** The first open to-dos of the user in each state, with how many there are. */
export function useTodos() {
  const query = { projectTaskStatusList: OPEN, pageNo: 1, pageSize: 10 }
  const pages = useLoad(() =>
    allOf(TODO_STATES.map(({ name }) => apiProjectTaskMyTodoTask({ ...query, myTodoTaskStatus: name }))),
  )
  useFresh(pages)

  const pageOf = (state: TodoState) => pages.data?.[TODO_STATES.findIndex(({ name }) => name === state)]

  const chosen = ref<TodoState>('inProgress')
  /** Nothing is in progress: all of them are shown, unless the user wants to see just that. */
  const isIdle = computed(() => !!pages.data && !pageOf('inProgress')?.records?.length)
  watch(isIdle, () => {
    if (isIdle.value && chosen.value === 'inProgress') chosen.value = ''
  })
  const countOf = (state: TodoState) => (pages.data ? (pageOf(state)?.total ?? 0) : '-')

  return reactive({
    pages,
    chosen,
    tabs: computed(() => TODO_STATES.map(({ name, title }) => ({ name, title: `${title}(${countOf(name)})` }))),
    total: computed(() => pageOf('')?.total ?? 0),
    /** Undefined until they have been loaded once. */
    records: computed(() => pages.data && (pageOf(chosen.value)?.records ?? [])),
    choose(state: TodoState) {
      chosen.value = state
      void pages.refresh()
    },
  })
}
