import type { ApiResponse } from '@/core/rest'
import { asList } from '@/core/reply'
import { useAppEvent, type AppEvents } from '../page/appEvents'
import { useFresh } from '../page/useFresh'
import { useLoad } from '../page/useLoad'

export interface RecordGroup {
  /** By which records are assigned to the group. */
  key: string
  title: string
}

interface GroupedRecords<Record, Group extends RecordGroup> {
  /** Answers all records at once. */
  load: () => Promise<ApiResponse<Record[]>>
  groups: Group[]
  /** The key of a record's group; a record of no group is not shown. */
  groupOf: (record: Record) => string
  /** Raised when a record has been saved. */
  refreshOn: keyof AppEvents
  /** How long it takes until the server's list knows of it. */
  enteredMs?: number
}

/** The records of a customer's dossier, group by group. */
export function useGroupedRecords<Record, Group extends RecordGroup>(options: GroupedRecords<Record, Group>) {
  const { load, groups, groupOf, refreshOn, enteredMs = 0 } = options
  const grouped = useLoad(async () => {
    const reply = await load()
    if (!reply.status) return reply
    const records = asList(reply.data)
    return {
      ...reply,
      data: groups.map((group) => ({ ...group, records: records.filter((record) => groupOf(record) === group.key) })),
    }
  })
  useFresh(grouped)
  useAppEvent(refreshOn, () => void setTimeout(grouped.load, enteredMs))
  return grouped
}
