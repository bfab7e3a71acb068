import type { DataScope } from '@/api/tenant'

/** The business lists, as permission codes name them: sites, customers and leads. */
export type ListKey = 'project' | 'service' | 'potential'

/** The tabs of the customer page on which they stand. */
export const LIST_TABS = { project: 'worksite', service: 'service', potential: 'potential' } as const

/** Positions whose work is on the sites. */
export const engineeringPositionTypes = [
  'EngineeringDepartmentDirector',
  'EngineeringDepartmentManager',
  'ProjectManager',
  'EngineeringDepartmentSupervisor',
  'EngineeringHousekeeper',
  'Worker',
  'CostControlOfficer',
]

/** Positions that answer for the work of others. */
export const managerPositionTypes = [
  'SystemAdministrator',
  'Boss',
  'GeneralManager',
  'Finance',
  'DepartmentManager',
  'StoreManager',
  'EngineeringDepartmentManager',
]
const SITE_MANAGERS = [
  ...managerPositionTypes,
  'RetailEngineeringDepartmentManager',
  'CooperateEngineeringDepartmentManager',
]

const SCOPES: { name: DataScope; title: string }[] = [
  { name: 'myCreate', title: '我创建的' },
  { name: 'myServe', title: '我服务的' },
  { name: 'myManage', title: '我管理的' },
]

/** Nobody serves a lead: it is a customer by then. */
export const offeredScopes = (list: ListKey, codes: string[]) =>
  SCOPES.filter(
    ({ name }) => codes.includes(`/project/${list}/${name}`) && !(list === 'potential' && name === 'myServe'),
  )

/** The scope in which a list opens for someone of that position with those permission codes. */
export function resolveScope(list: ListKey, position: string, codes: string[]): DataScope {
  const offered = offeredScopes(list, codes).map(({ name }) => name)
  const managers = list === 'project' ? SITE_MANAGERS : managerPositionTypes
  if (managers.includes(position) && offered.includes('myManage')) return 'myManage'
  if (offered.includes('myServe')) return 'myServe'
  return offered[0] ?? 'myCreate'
}
