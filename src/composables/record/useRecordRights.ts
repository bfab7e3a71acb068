import { ref } from 'vue'
import { apiDataScopeBelong, type DataScope } from '@/api/tenant'
import { useRecovery } from '../page/useRecovery'
import { isAllowed } from './dataScope'

const KINDS = { project: 'project', service: 'customer', potential: 'leads' } as const

/** What the user may do with a site, a customer or a lead. It depends on the data scope in which they meet the record. */
export function useRecordRights(list: keyof typeof KINDS, known: DataScope | '') {
  const tableType = ref(known)
  /** The rights could not be asked for: there are none until they have been. */
  const isLost = ref(false)
  let asked = ''

  /** Where the server names no scope, the user has no rights. */
  async function learn(id: string) {
    if (tableType.value) return
    asked = id
    const reply = await apiDataScopeBelong({ type: KINDS[list], id }).catch(() => null)
    isLost.value = !reply?.status
    tableType.value = (reply?.status && reply.data) || ''
  }

  useRecovery(
    () => isLost.value,
    () => learn(asked),
  )
  return { tableType, isLost, learn, can: (action: string) => isAllowed(list, tableType.value, action) }
}
