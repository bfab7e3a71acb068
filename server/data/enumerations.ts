/*
 * Holds the fixed lists of choices, each entry with a name, a value and a Chinese text. Most lists
 * are written as compact strings that a small parser turns into entries when the module loads. Two
 * are derived from other tables instead, the positions and the audit type names, so a change there
 * carries over. Values are numbers in some lists and strings in others, so they should be compared
 * with the type that their list uses.
 */
import type { AuditType } from '../../src/api/approval.ts'
import { positions } from './positions.ts'

/**
 * One choice of an enumeration, in the same shape whether it was parsed, derived or written out.
 */
interface Entry {
  name: string
  /**
   * A number where the text gave one or the place in a table supplies it; otherwise a string,
   * which for parsed entries is the name.
   */
  value: string | number
  desc: string
}

/** "NAME text" by "NAME text", separated by commas. The value is the name itself or the number before it: "1:NAME text". */
const entries = (text: string): Entry[] =>
  text.split(',').map((entry) => {
    // For "-2:CANCEL 已作废" this captures "-2", "CANCEL" and "已作废". The leading \s* takes up the
    // space or line break after a comma, so long lists may wrap. Names and texts end at white
    // space, and commas separate entries, so neither may contain them. An entry that does not
    // match yields an empty name and text instead of throwing.
    const [, number, name = '', desc = ''] = /^\s*(?:(-?\d+):)?(\S+)\s+(\S+)/.exec(entry) ?? []
    // The number is still a string here, so "0" is truthy and "0:WAITING" gets the value 0 rather
    // than its name.
    return { name, value: number ? Number(number) : name, desc }
  })

/**
 * The Record type makes the compiler demand a text for each AuditType. AuditTypeEnum takes its
 * order from these keys and uses the names as values, so reordering them is harmless to the
 * values. PositionTypeEnum differs: its values are places in the positions table plus one, so
 * moving a position renumbers it.
 */
export const auditTypeNames: Record<AuditType, string> = {
  PROJECT: '项目发起',
  RECEIPT: '收退款',
  REQ_FUND: '项目请款',
  CONTRACT: '合同审核',
  QUOTATION_SUBMISSION_REVIEW: '报价提交',
  QUOTATION: '空间报价',
  QUOTATION_CHANGE: '报价变更',
  PROJECT_MODIFY: '项目变更',
  PROJECT_TASK_DELAY: '延期申请',
  PROJECT_MATERIAL: '工地下料',
  PROJECT_MATERIAL_EXCESS: '工地超额下料',
  PROJECT_BROADCAST: '工地播报',
  PROJECT_INSPECTION: '工地巡检',
  PURCHASE: '采购单',
  STOP_WORK: '停复工',
  PROJECT_CHECK: '工地验收',
  RECTIFICATION: '整改通知',
  SALE_ORDER: '主材下单',
  SALE_ORDER_EXCESS: '主材超额下单',
  PICKING_ORDER_RETURN: '辅料退料',
  SALE_ORDER_RETURN: '主材退单',
  COMPLETED: '工地竣工',
  PROJECT_MEMBER_REVIEW: '派尺审核',
  OTHER_AUDIT: '其他审核',
}

/** The server's enumerations by name. */
export const enumerations: Record<string, Entry[]> = {
  PositionTypeEnum: Object.entries(positions).map(([name, desc], index) => ({ name, value: index + 1, desc })),
  ProjectMemberUserTypeEnum: entries(
    '1:SALES_PERSON 销售, 2:DESIGNER 设计师, 3:PROJECT_MANAGER 项目经理, 4:ENGINEERING_MANAGER 工程管家, 5:WORKER 劳务',
  ),
  DisplayScopeEnum: entries('MY_SERVE_ONLY 仅我服务的, SUBORDINATE 我和下属服务的, ALL 全部'),
  // The values are the codes of the quota library.
  PersonTypeEnum: entries(
    `chaiqiang 拆墙工, shuidian 水电工, fangshui 防水工, niwa 泥瓦工, mugong 木工, yougong 油漆工, other 其他劳务,
     guanlifei 项目管理费`,
  ),
  ProjectInformationTypeEnum: entries(
    '1:CAMERA 有摄像头, 2:PANORAMA 有全景图, 3:EFFECT_PICTURE 有效果图, 4:BROADCAST 有播报, 5:SHOOTING 有实拍图',
  ),
  ReqfundTypeEnum: entries(
    '1:WAGES 劳务工资, 2:COMPREHENSIVE 综合费用, 3:PROJECT_MANAGER 项目经理费用, 4:ASSIST_MATERIAL 辅料采购, 5:MAIN_MATERIAL 主材采购, 6:WORKER 工人请款',
  ),
  // The values are the construction modes that allow them.
  ReqfundSettlementTypeEnum: [
    { name: 'mode_package', value: 'construction_package', desc: '发包模式' },
    { name: 'mode_own', value: 'construction_own', desc: '自营模式' },
  ],
  AuditTypeEnum: Object.entries(auditTypeNames).map(([name, desc]) => ({ name, value: name, desc })),
  PurchaseMethodsEnum: entries('WAREHOUSE_DIRECT 仓库直发, SUPPLIER_DIRECT_PROCUREMENT 供应商直采'),
  PurchaseOrderStatusEnum: entries(
    '0:WAITING 待采购, 100:AUDITING 审核中, 200:PURCHASED 已采购, 300:DELIVERED 已发货, 400:RECEIVED 已收货, -2:CANCEL 已作废',
  ),
  SaleOrderTypeEnum: entries('COMMON_ORDER 普通单, SUPPLEMENTARY_ORDER 补单'),
  SaleOrderStatusEnum: entries(
    `0:SAVED 待下单, 100:AUDITING 审核中, 101:NOPASS 审核不通过, 10:PLACED 已下单, 300:PART_OUT 部分出库, 301:ALL_OUT 全部出库,
     400:PART_SIGNED 部分签收, 401:ALL_SIGNED 全部签收, -1:WITHDRAWN 已撤回, -2:CANCEL 已作废`,
  ),
  ReturnStatusEnum: entries('WITHOUT 未退料, REFUND_IN_PROGRESS 退料中, RETURNED 已退料'),
  SaleReturnStatusEnum: entries('WITHOUT 未退货, REFUND_IN_PROGRESS 退货中, RETURNED 已退货'),
  SupplierReturnedStatusEnum: entries('WITHOUT 未退回, PART_RETURNED 部分退回, RETURNED 已退回'),
  PickingOrderReturnStatusEnum: entries('REFUND_IN_PROGRESS 退料中, RETURNED 已退料, INVALID 已作废'),
  SaleOrderReturnStatusEnum: entries('REFUND_IN_PROGRESS 退货中, RETURNED 已退货, INVALID 已作废'),
  PickingOrderReturnMethodEnum: entries('RETURN_TO_WAREHOUSE 退回仓库, RETURN_TO_SUPPLIER 退回供应商'),
  RealEstateTypeEnum: entries('residence 普通住宅, apartment 公寓, villa 别墅, resettlement 安置房'),
  RealEstateDecorateStatusEnum: entries('none 未知, no_decorate 未装, decorated 已装, lived 已住'),
  RealEstateDecorateTypeEnum: entries('self 客户自装, own_company 自己公司, other_company 其他公司'),
  RealEstateDecorateStageEnum: entries(
    'design 设计中, plumbing 水电, masonry 泥瓦, carpentry 木作, painting 油漆, install 安装',
  ),
}
