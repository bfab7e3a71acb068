/*
 * Describes, as plain data, the filters for lists of sites: a basic set, and a fuller one that
 * begins with it. Each group names its key and where its options come from, be it a dictionary, an
 * enum or a fixed list below.
 */
import { NODE_TYPES } from '@/core/plan/types'
import type { FilterGroup } from '../lists/useFilters'

/**
 * The value 'BING' is repeated in the `needs` of the camera's state; change both together.
 */
const BINDINGS = [
  { label: '从未绑定', value: 'NO_BING' },
  { label: '已绑定', value: 'BING' },
  { label: '已解绑', value: 'UN_BING' },
]
const CAMERA_STATES = [
  { label: '在线', value: 'online' },
  { label: '离线', value: 'offline' },
]
/**
 * Real booleans, unlike the strings of YES_NO: there '0' is truthy, here false is not, so the two
 * lists can't stand in for each other.
 */
const WAITING = [
  { label: '有', value: true },
  { label: '无', value: false },
]
const YES_NO = [
  { label: '是', value: '1' },
  { label: '否', value: '0' },
]

/** By what every list of sites can be filtered. */
export const basicSiteFilters: FilterGroup[] = [
  { key: 'customerDemand', label: '意向需求', source: { dict: 'root_erp_customer_demand' } },
  { key: 'currentNodeType', label: '施工节点', source: { dict: NODE_TYPES } },
  { key: 'customerStatusList', label: '客户状态', multiple: true, source: { dict: 'root_erp_customer_status' } },
  { key: 'rectificationStatus', label: '整改状态', source: { dict: 'root_erp_rectification_status' } },
  { key: 'isReceiptCompleted', label: '收款结清状态', source: { dict: 'root_erp_customer_settle_status' } },
  { key: 'deviceBindStatus', label: '摄像头绑定状态', source: { fixed: BINDINGS } },
]

/**
 * Spreads the basic groups, so a change to them shows here too.
 */
export const siteFilters: FilterGroup[] = [
  ...basicSiteFilters,
  {
    key: 'cameraOnlineStatus',
    label: '摄像头设备状态',
    source: { fixed: CAMERA_STATES },
    needs: { deviceBindStatus: 'BING' },
  },
  { key: 'waitingOutbound', label: '待出库单据', source: { fixed: WAITING } },
  { key: 'asterisk', label: '星标工地', source: { fixed: YES_NO } },
  {
    key: 'projectDisplayScope',
    label: '工地展示范围',
    source: { enum: 'DisplayScopeEnum' },
    initial: 'MY_SERVE_ONLY',
    // Only sites that the user serves can be shown together with those of others.
    visibleWhen: ({ tableType }) => tableType === 'myServe',
    widens: true,
  },
]
