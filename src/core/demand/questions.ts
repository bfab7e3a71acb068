/** One answer about what a customer wants done, or one measure of a kitchen or bathroom. */
export interface CustomerDemandItem {
  /** Missing until it has been stored. */
  id?: string
  demandCode: string
  /** What is asked. */
  demandCodeName?: string
  /** The code again, or for measures the room: "CHU_FANG_KONG_JIAN_XIN_XI_1" is the first kitchen. */
  demandType: string
  /** A value of the question's dictionary, or a number. */
  demandValue?: string | number
  sortNum?: number
}

const YES_OR_NO = 'root_erp_yes_or_no'
const TRUE_OR_FALSE = 'root_erp_true_or_false'

/** Where each question takes its answers from. Areas are numbers. */
export const DEMAND_CODE_DICTIONARIES: Partial<Record<string, string>> = {
  BI_KAN_SHU_LIANG: 'root_erp_bi_kan_shu_liang',
  BI_ZHI_BI_BU: YES_OR_NO,
  BAN_BAO_GONG_QI_NEI_JI_JIE: 'root_erp_ban_bao_gong_qi_nei_ji_jie',
  CAI_LIAO_LA_JI_SHI_FOU_YOU_DIAN_TI: TRUE_OR_FALSE,
  DI_BAN: YES_OR_NO,
  DIAN_RE_SHUI_QI: YES_OR_NO,
  DIAN_RE_SHUI_QI_BAN_BAO: YES_OR_NO,
  DIAN_RE_SHUI_QI_QUAN_BAO: YES_OR_NO,
  GAI_DIAN_FANG_SHI: 'root_erp_gai_dian_fang_shi',
  MU_GONG_XIANG_MU: YES_OR_NO,
  NAI_SHUI_NI_ZI: TRUE_OR_FALSE,
  RAN_QI_RE_SHUI_QI: YES_OR_NO,
  SHI_FOU_YOU_ZHI_NENG_XI_TONG: YES_OR_NO,
  SHI_FOU_YOU_JING_SHUI_XI_TONG: YES_OR_NO,
  SHI_FOU_YOU_LOU_TI_AN_ZHUANG: YES_OR_NO,
  SHI_GAO_BAN_DIAO_DING_YAN_GUAN_YU_MAI: YES_OR_NO,
  SHI_FOU_HUAN_CHUANG_HU: TRUE_OR_FALSE,
  SHI_FOU_HUAN_FANG_DAO_MEN: TRUE_OR_FALSE,
  SHI_FOU_HUAN_NING_TU_QIANG: TRUE_OR_FALSE,
  SHI_FOU_XIN_FANG: TRUE_OR_FALSE,
  SHI_FOU_YOU_DI_NUAN: TRUE_OR_FALSE,
  SHI_FOU_YOU_DIAN_TI: TRUE_OR_FALSE,
  SHI_FOU_YOU_XIN_FENG: TRUE_OR_FALSE,
  SHI_FOU_YOU_XUN_HUAN_SHUI: TRUE_OR_FALSE,
  SHI_FOU_YOU_ZHONG_YANG_KONG_TIAO: YES_OR_NO,
  YOU_GONG_XIANG_MU: YES_OR_NO,
  YU_MAI: YES_OR_NO,
  YU_MAI_SHI_JI: YES_OR_NO,
  YU_MAI_DENG_JU_TOU_YING_DENG_DAI: YES_OR_NO,
  ZHONG_SE_QI: YES_OR_NO,
}

export const AREA = 'JIAN_ZHU_MIAN_JI'

/** What is asked about a whole home, in that order. */
const WHOLE_HOME: Record<string, string> = {
  [AREA]: '建筑面积(㎡)',
  SHI_FOU_XIN_FANG: '是否新房',
  CAI_LIAO_LA_JI_SHI_FOU_YOU_DIAN_TI: '材料/垃圾搬运是否有电梯',
  BAN_BAO_GONG_QI_NEI_JI_JIE: '半包工期内季节',
  SHI_GAO_BAN_DIAO_DING_YAN_GUAN_YU_MAI: '石膏板吊顶烟管预埋',
  SHI_FOU_YOU_ZHONG_YANG_KONG_TIAO: '是否有中央空调',
  SHI_FOU_YOU_XIN_FENG: '是否有新风',
  SHI_FOU_YOU_DI_NUAN: '是否有地暖',
  SHI_FOU_HUAN_CHUANG_HU: '是否换窗户',
  GAI_DIAN_FANG_SHI: '改电方式',
  YU_MAI_SHI_JI: '预埋石基/业主自购过门石',
  SHI_FOU_HUAN_FANG_DAO_MEN: '是否换防盗门',
  BI_ZHI_BI_BU: '壁纸/壁布',
  SHI_FOU_HUAN_NING_TU_QIANG: '是否混凝土墙',
  RAN_QI_RE_SHUI_QI: '燃气热水器',
  DIAN_RE_SHUI_QI_BAN_BAO: '电热水器（半包）',
  DIAN_RE_SHUI_QI_QUAN_BAO: '电热水器（全包）',
  DI_BAN: '地板',
  SHI_FOU_YOU_ZHI_NENG_XI_TONG: '是否有智能系统',
  SHI_FOU_YOU_JING_SHUI_XI_TONG: '是否有净水系统',
  SHI_FOU_YOU_LOU_TI_AN_ZHUANG: '是否有楼梯（电梯）安装',
  YU_MAI_DENG_JU_TOU_YING_DENG_DAI: '是否预埋灯具、预埋窗帘轨道、预埋投影、电动晾衣架进场、灯带型材',
}

const PART: Record<string, string> = {
  BAN_BAO_GONG_QI_NEI_JI_JIE: '半包工期内季节',
  CAI_LIAO_LA_JI_SHI_FOU_YOU_DIAN_TI: '材料/垃圾搬运是否有电梯',
  SHI_FOU_HUAN_CHUANG_HU: '是否换窗户',
  MU_GONG_XIANG_MU: '木工项目',
  YOU_GONG_XIANG_MU: '油工项目',
  RAN_QI_RE_SHUI_QI: '燃气热水器',
  DIAN_RE_SHUI_QI_BAN_BAO: '电热水器（半包）',
  DIAN_RE_SHUI_QI_QUAN_BAO: '电热水器（全包）',
  DI_BAN: '地板',
  BI_ZHI_BI_BU: '壁纸/壁布',
  SHI_FOU_XIN_FANG: '是否新房',
  YU_MAI_DENG_JU_TOU_YING_DENG_DAI: '是否预埋灯具、预埋窗帘轨道、预埋投影、电动晾衣架进场、灯带型材',
}

const DEMAND_ITEM_TEMPLATES = {
  overall: WHOLE_HOME,
  decoration: WHOLE_HOME,
  part: PART,
}

/** The questions that belong to the requirement, not answered yet but for the area, which may be known. */
export const buildDemandItems = (
  type: keyof typeof DEMAND_ITEM_TEMPLATES,
  houseArea?: string | number,
): CustomerDemandItem[] =>
  Object.entries(DEMAND_ITEM_TEMPLATES[type]).map(([demandCode, demandCodeName]) => ({
    demandCode,
    demandCodeName,
    demandType: demandCode,
    demandValue: demandCode === AREA ? Number(houseArea) || '' : '',
    sortNum: 0,
  }))
