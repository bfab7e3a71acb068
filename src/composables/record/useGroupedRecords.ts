import { computed, reactive } from 'vue'
import type { ApiResponse } from '@/core/rest'
import { wholeList } from '../lists/usePagedList'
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

/** The records of a customer's dossier, group by group. Those that are shown stay while new ones are asked for. */
export function useGroupedRecords<Record, Group extends RecordGroup>(options: GroupedRecords<Record, Group>) {
  const { load, groups, groupOf, refreshOn, enteredMs = 0 } = options
  const loaded = useLoad(() => wholeList(load(), (all) => all))
  useFresh(loaded)
  useAppEvent(refreshOn, () => void setTimeout(loaded.load, enteredMs))

  return reactive({
    state: computed(() => (loaded.data ? 'ready' : loaded.state)),
    load: loaded.load,
    groups: computed(() =>
      groups.map((group) => ({
        ...group,
        records: ((loaded.data?.records ?? []) as Record[]).filter((record) => groupOf(record) === group.key),
      })),
    ),
  })
}
