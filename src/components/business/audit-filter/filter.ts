import type { AuditType } from '@/api/approval'
import { endOfDay } from '@/core/date'

export interface AuditFilter {
  /** All when empty. */
  types: AuditType[]
  /** The first moments of the first and of the last day. */
  start?: number
  end?: number
}

/** The last day counts as a whole. */
export const endOf = ({ end }: AuditFilter) => end && endOfDay(end)
