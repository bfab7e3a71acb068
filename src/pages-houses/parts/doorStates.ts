import type { BuildingStatusCounts } from '@/api/canvassing'

/** Every door, whatever is known of it. */
export const ALL = 'totalHouseholds'

interface DoorState {
  label: string
  /** As a filter of the list, and among the counts. */
  value: string
  count: keyof BuildingStatusCounts
}

export const DOOR_STATES: DoorState[] = [
  { label: '全部', value: ALL, count: ALL },
  { label: '未扫楼', value: 'none', count: 'noneCount' },
  { label: '未装', value: 'noDecorate', count: 'noDecorateCount' },
  { label: '已装', value: 'decorated', count: 'decoratedCount' },
  { label: '客户自装', value: 'selfDecorate', count: 'selfDecorateCount' },
  { label: '其他公司', value: 'otherCompany', count: 'otherCompanyCount' },
  { label: '自己公司', value: 'selfCompany', count: 'selfCompanyCount' },
]
