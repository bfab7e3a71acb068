import { get, read } from './define'

export const apiTenantOwner = get<{ nickName: string; phone: string }>('/tenant/owner')

/** A feature that the company has switched on. */
export interface TenantSwitch {
  switchType: string
  switchTypeCategory: string
  switchTypeDesc: string
  enabled?: number | boolean
}

export const apiTenantSwitchConfigEnabled = get<boolean, { switchType: string }>('/tenant/switch/config/enabled')
export const apiTenantSwitchConfigList = get<TenantSwitch[]>('/tenant/switch/config/list')
export const apiTenantSwitchConfigGetBySwitchType = get<{ enabled: number }, string>(
  '/tenant/switch/config/getBySwitchType',
  { wrap: 'switchType' },
)

export interface TenantParam {
  paramCode?: string
  /** JSON text where the parameter is a list or a record. */
  paramValue: string
}

export interface TenantParamQuery {
  type: string
  paramCode: string
  tenantId: string
  status?: 'ENABLE'
  pageSize?: number
}

export const apiTenantParamList = get<TenantParam[], TenantParamQuery>('/tenantParam/list')
export const apiTenantParamGetValue = read<TenantParam, { type: string }>('/tenantParam/getValue')

export interface BusinessRule {
  operator?: string
  value?: string | number
}

export const apiBusinessConfigGetByRuleType = get<BusinessRule, { ruleType: string }>('/business/config/getByRuleType')
/** Whether the company is on the list of that type, for example "CAMERA_OFFLINE". */
export const apiSysWhitelistExists = get<boolean, { tenantId: string; type: string }>('/sys/whitelist/exists')

export interface Region {
  id: string
  code: string
  name: string
  /** From the top level down, separated by commas. */
  parentIds: string
  /** From the top level down, joined by ".". */
  parentIdsName: string
  level: number
}

export const apiRegionSelectRegionById = get<Region, { id: string }>('/region/selectRegionById')
export const apiRegionSelectRegionListByParentId = get<Region[], { parentId: string }>(
  '/region/selectRegionListByParentId',
)

/** As what the user meets a record; lists and permission codes name it too. */
export type DataScope = 'myCreate' | 'myServe' | 'myManage'

export const apiDataScopeBelong = get<DataScope, { type: 'customer' | 'project' | 'leads'; id: string }>(
  '/dataScope/belong',
)

/** The plain phone number of one customer, lead or household. */
export const apiDecryptTel = read<
  string,
  { customerId?: string; customerLeadsId?: string; realestateCustomerId?: string }
>('/decrypt/tel')
