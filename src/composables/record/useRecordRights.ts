import { computed, ref } from 'vue'
import { apiDataScopeBelong, type DataScope } from '@/api/tenant'
import { useUserStore } from '@/stores/userState'
import { useRecovery } from '../page/useRecovery'
import { waitHere } from '../page/waitHere'
import { isAllowed } from './dataScope'

const KINDS = { project: 'project', service: 'customer', potential: 'leads' } as const

/** What the user may do with a site, a customer or a lead. It depends on the data scope in which they meet the record. */
export function useRecordRights(list: keyof typeof KINDS, known: DataScope | '') {
  const user = useUserStore()
  const tableType = ref(known)
  /** Where the server names no scope, the user has no rights. */
  const isScopeKnown = ref(!!known)
  const hasFailed = ref(false)
  let asked = ''

  /** Rights that could not be asked for are not the same as none. */
  const state = computed(() => {
    if (isScopeKnown.value && user.permissionButton) return 'ready'
    return hasFailed.value ? 'error' : 'loading'
  })

  async function learnScope(id: string) {
    if (tableType.value) return
    const reply = await apiDataScopeBelong({ type: KINDS[list], id })
    // A refusal may come after the answer to a later question.
    if (!reply.status) return
    isScopeKnown.value = true
    tableType.value ||= reply.data || ''
  }

  async function learn(id: string) {
    asked = id
    await Promise.allSettled([learnScope(id), user.learnRights()])
    hasFailed.value = state.value !== 'ready'
    return !hasFailed.value
  }

  /** Asks again while the user waits, unless they are known; answers whether they are then and somebody still waits. */
  const ensure = async (id = asked) => state.value === 'ready' || !!(await waitHere(() => learn(id)))

  useRecovery(
    () => state.value === 'error',
    () => learn(asked),
  )
  return { tableType, state, learn, ensure, can: (action: string) => isAllowed(list, tableType.value, action) }
}

export type RecordRights = ReturnType<typeof useRecordRights>
