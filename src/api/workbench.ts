import { APP, read } from './define'
import type { DataScope } from './tenant'

/** Counters by their keys; one that is missing stands at zero. */
type Counts = Partial<Record<string, number>>

const countOf = (path: string) => read<Counts, { tableType: DataScope }>(`/workbenches/${path}/count`, { fixed: APP })

export const apiWorkbenchesCustomerCount = countOf('customer')
export const apiWorkbenchesProjectCount = countOf('project')
export const apiWorkbenchesSupervisionCount = countOf('supervision')
