/**
 * Holds the settings of a company as constants: parameters, switches, feature names and business
 * rules. The parameters share one flat shape of type, code and text, so structured values such as
 * the watermark are turned into JSON while the module loads. The switches are plain objects in one
 * array, and the lookup by switch type reads their current state on each call.
 */
interface Parameter {
  type: string
  paramCode: string
  /**
   * JSON for the templates and the team roles, but bare text for the customer sources, so a reader
   * must look at the type before parsing.
   */
  paramValue: string
}

/**
 * Serialised once into parameters; changing this object afterwards does not reach the stored
 * string.
 */
const watermark = {
  fields: [
    { key: 'companyLogo', name: '公司标志', enabled: true },
    { key: 'companyName', name: '公司', enabled: true, optionValue: 'full' },
    { key: 'photoTime', name: '时间', enabled: true, optionValue: 'datetime' },
    { key: 'photographer', name: '拍摄人', enabled: true },
    { key: 'constructionContent', name: '施工内容', enabled: true },
    { key: 'location', name: '地点', enabled: true, optionValue: 'full' },
  ],
  styleConfig: { position: 'bottom', opacity: 80, color: 'black', fontSize: 'medium', logoWidth: 24 },
}

/**
 * Each key becomes a paramCode and each text is wrapped as { content } before it is serialised, so
 * a new entry here is a new parameter.
 */
const contentTemplates = {
  BROADCAST_CONTENT_TEMPLATE: '尊敬的业主：您好！今日施工进展如下，请查阅。有任何问题可随时和我联系。',
  CHECK_CONTENT_TEMPLATE: '尊敬的业主：您好！以下为本节点验收报告，请查阅。有任何问题可随时和我联系。',
  INSPECTION_CONTENT_TEMPLATE: '现场整洁，材料堆放有序，施工符合工艺标准。',
}

/** Parameters that a company sets for itself. */
export const parameters: Parameter[] = [
  {
    type: 'WATERMARK_TEMPLATE',
    paramCode: 'BROADCAST_WATERMARK_TEMPLATE',
    paramValue: JSON.stringify(watermark),
  },
  ...Object.entries(contentTemplates).map(([paramCode, content]) => ({
    type: 'CONTENT_TEMPLATE',
    paramCode,
    paramValue: JSON.stringify({ content }),
  })),
  ...['小区业主群', '直播间', '建材市场', '物业推荐'].map((paramValue) => ({
    type: 'SECONDARY_CUSTOMER_SOURCE',
    paramCode: 'SECONDARY_CUSTOMER_SOURCE',
    paramValue,
  })),
  { type: 'SERVICE_TEAM_ROLES', paramCode: 'SERVICE_TEAM_ROLES', paramValue: '[1,2,3,4,5]' },
]

/** Switches of a company; those of the two restriction categories lock an action once the project has been closed. */
export const switches = [
  ...['工地下料', '选材下单', '项目变更', '项目请款'].map((name, index) => ({
    switchTypeCategory: 'project_completion_restrictions',
    switchType: `PROJECT_COMPLETION_RESTRICTION_${index + 1}`,
    switchTypeDesc: name,
    enabled: 1,
  })),
  ...['业主选材', '选材下单', '项目变更', '项目请款'].map((name, index) => ({
    switchTypeCategory: 'project_completion_customer_restrictions',
    switchType: `CUSTOMER_COMPLETION_RESTRICTION_${index + 1}`,
    switchTypeDesc: name,
    enabled: 1,
  })),
  ...[
    ['ONLINE_ESIGN', '电子合同'],
    ['CUSTOMER_MATERIAL_DETAIL_CUSTOMER_SIGNATURE', '选材清单业主签字'],
    ['SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_PICKING_ORDER', '辅料供应商直采自动下单'],
    ['SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_SALE_ORDER', '主材供应商直采自动下单'],
  ].map(([switchType = '', switchTypeDesc = '']) => ({
    switchTypeCategory: 'common',
    switchType,
    switchTypeDesc,
    enabled: 1,
  })),
]

/**
 * An unknown or absent switch type finds no entry and counts as off. The comparison is with the
 * number 1, so true or '1' would count as off too.
 */
export const isSwitchedOn = (switchType?: string) =>
  switches.find((entry) => entry.switchType === switchType)?.enabled === 1

/** Features that only some companies have; these have them. */
export const whitelists = ['CUTTING_STATUS', 'CAMERA_OFFLINE', 'SUPPLEMENT_PRICE', 'PROJECT_COMPLETED']

/**
 * The value is kept as text, like the values of the parameters.
 */
export const businessRules = [{ ruleType: 'image_video_submit_count', operator: 'ge', value: '1' }]
