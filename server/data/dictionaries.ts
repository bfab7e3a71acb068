/*
 * Turns compact texts into the lists of choices that the rest of the server looks up by type code.
 * LISTS holds the texts, items parses one of them, and byCode does so for a whole set and puts the
 * prefix before each name. The common set is parsed once on loading; dictionariesOf parses a
 * company's own lists at each call and lays them over it. A company's list replaces the common one
 * of the same name as a whole, so entries that it leaves out are gone for that company.
 */
import type { Database } from '../database.ts'

interface DictionaryItem {
  /**
   * Made of the type and the value, and for a child of the parent's id and its own value, as in
   * root_erp_customer_source_105_105001.
   */
  id: string
  label: string
  value: string
  /** Whether users may choose it; others are only shown on old records. */
  isOptional: boolean
  /**
   * Left out altogether, not empty, where an entry has no children.
   */
  children?: DictionaryItem[]
}

/** "value label" by value label, separated by commas; a "!" before the value marks what may no longer be chosen. */
const items = (type: string, text: string, children: Record<string, string> = {}): DictionaryItem[] =>
  text.split(',').map((entry) => {
    // Trimming comes first because long lists run over several lines, so an entry may begin with a
    // line break and spaces. "!145 工地报名" gives the value 145, its label and isOptional false. The
    // split is at spaces and only two pieces are kept, so a label must not contain a space, nor a
    // comma, which would begin a new entry.
    const [value = '', label = ''] = entry.trim().replace('!', '').split(' ')
    // Handed on as the type of the children, which keeps their ids apart when several parents
    // share the same list. That inner call passes no children of its own, so there are two levels
    // at most.
    const id = `${type}_${value}`
    return {
      id,
      label,
      value,
      isOptional: !entry.includes('!'),
      ...(children[value] && { children: items(id, children[value]) }),
    }
  })

const YES_NO = '1 是, 0 否'
/**
 * Used under each of the three brands; the ids still differ, as they contain the brand.
 */
const CABINETS = 'chugui 橱柜, yigui 衣柜, yumaogui 衣帽间, mumen 木门, yushigui 浴室柜'

/**
 * Either the text alone, or the text with the lists of children by the value of their parent.
 */
type Lists = Record<string, string | [string, Record<string, string>]>

/**
 * The order of entries counts, not just their wording. The course of a customer is read from
 * customer_service_node and customer_status, so moving an entry there changes who counts as
 * further on. As customer_lose stands after customer_finish, moving a lost customer on to any
 * earlier status leaves them lost. Values are compared in code as well, such as 103 for a
 * referral, so they cannot be renamed here alone.
 */
const LISTS: Lists = {
  // Customers
  customer_source: [
    `100 自然进店, 101 电话营销, 102 小区扫楼, 103 第三方推荐, 104 老客户介绍, 105 网络推广, 106 异业联盟, !145 工地报名,
     200 其他`,
    { 105: '105001 短视频, 105002 本地生活平台, 105003 官网咨询', 106: '106001 房产中介, 106002 建材商户' },
  ],
  customer_demand:
    'decoration 整装, half_package 半包, customization 全屋定制, soft 软装, partial 局部改造, material 主材采购',
  custom_brand: ['muya 木雅, jiaheng 嘉衡, lanting 兰庭', { muya: CABINETS, jiaheng: CABINETS, lanting: CABINETS }],
  customer_status: `customer_follow 跟进中, customer_deposit 已交定金, customer_signed 已签约, customer_construct 施工中,
    customer_finish 已竣工, customer_lose 弃单, !customer_invalid 无效客户`,
  customer_service_node: `n_weipaichi 待派尺, n_liangchi 待量尺, n_chutu 待出图, n_baojia 待报价, n_hetongqianding 待签合同,
    n_project_start 项目发起, n_construct 施工服务, n_after_sale 售后服务`,
  follow_status: '0 待跟进, 1 已跟进, 2 超时跟进',
  next_FollowupDt: 'today 今天, three_days 三天内, week 一周内',
  customer_settle_status: 'true 已结清, false 未结清',
  material_select_status: '0 未选材, 1 选材中, 2 已选材',
  material_order_status: '0 未下单, 1 部分下单, 2 全部下单',
  customer_occupation_type: `teacher 教师, doctor 医护, engineer 工程师, civil_servant 公务员, business_owner 企业主,
    freelancer 自由职业, retired 退休, other 其他`,
  family_member: '1 1, 2 2, 3 3, 4 4, 5 5, 6 6',
  customer_budget: '1 5万以下, 2 5-10万, 3 10-20万, 4 20-30万, 5 30-50万, 6 50万以上',
  decoration_styles: `modern 现代简约, cream 奶油风, new_chinese 新中式, nordic 北欧, light_luxury 轻奢, japanese 日式原木,
    french 法式, industrial 工业风`,
  decoration_type: 'new_house 新房装修, old_house 旧房翻新, second_hand 二手房装修, rental 出租房装修',
  customer_lost_reason: `price 价格超出预算, competitor 选择其他公司, delay 装修计划推迟, design 设计方案不满意,
    contact 无法联系, qita 其他`,
  customer_leads_status: 'customer_not 未建档, customer_saved 已建档',
  followup_mode: `followup_mode_phone 电话, followup_mode_wechat 微信, followup_mode_store 到店, followup_mode_visit 上门,
    !followup_mode_other 其他`,
  customer_draw_type: `chuchi 初尺图, xiaoguotu 效果图, shigongjiaodi 施工交底, fuchi 复尺图, zhuangxiushipai 装修实拍,
    other 其他附件`,
  // Contracts and money
  customer_contract_type: 'contract_package 整装合同, contract_decoration 装修合同, contract_custom 定制合同',
  customer_contract_change_type: 'add 增项, reduce 减项',
  customer_quotation_type: 'quotation_type_yusuan 预算报价, quotation_type_other 其他附件',
  receipt_type: 'receipt_type_skd 收款, receipt_type_tkd 退款',
  receipt_item: `receipt_item_decoration 装修/整装款, receipt_item_decoration_change 装修/整装变更款,
    receipt_item_custom 定制款, receipt_item_custom_change 定制变更款`,
  receipt_audit_status: 'process 审核中, success 已到账, nopass 未通过, cancel 已作废',
  // Building
  project_template_node_type: `node_start 开工交底, node_demolition 拆改工程, node_plumbing 水电工程, node_waterproof 防水工程,
    node_masonry 泥瓦工程, node_carpentry 木作工程, node_painting 油漆工程, node_install 主材安装, node_finish 竣工验收`,
  rectification_status: 'TODO 待整改, DONE 已整改',
  project_stop_work_reason: `owner 业主原因, material 材料未到场, design 设计变更, property 物业限制施工, weather 天气原因,
    other 其他`,
  delay_reason_type:
    'owner 业主原因, material 材料延误, weather 天气原因, change 工程变更, property 物业原因, other 其他',
  device_problem_device_install: 'position 安装位置不当, power 电源不稳定, angle 拍摄角度偏移, dirty 镜头有遮挡',
  device_problem_project_image: 'clean 现场未清扫, material 材料堆放混乱, banner 工地形象未张贴, protect 成品保护缺失',
  device_problem_construction_security: 'helmet 未戴安全帽, fire 动火未配灭火器, smoke 现场吸烟, wire 临时用电不规范',
  device_problem_other: 'absent 工地无人施工, stranger 外来人员进入, other 其他',
  // Spaces, quotations and demands
  space: `keting 客厅, canting 餐厅, zhuwo 主卧, ciwo 次卧, ertongfang 儿童房, shufang 书房, chufang 厨房, zhuwei 主卫,
    ciwei 客卫, yangtai 阳台, xuanguan 玄关, quanwu 全屋`,
  quotation_space_type: `livingroom 客餐厅, bedroom 卧室, kitchen 厨房, restroom 卫生间, balcony 阳台, study 书房,
    cloakroom 衣帽间, whole 全屋`,
  quotation_work_category: `demolition 拆除工程, plumbing 水电工程, masonry 泥瓦工程, carpentry 木作工程, painting 油漆工程,
    install 安装工程, management 综合管理`,
  yes_or_no: YES_NO,
  true_or_false: YES_NO,
  gai_dian_fang_shi: 'quanwu 全屋改电, jubu 局部改电, bugai 不改电',
  bi_kan_shu_liang: '0 无, 1 1个, 2 2个, 3 3个以上',
  ban_bao_gong_qi_nei_ji_jie: 'spring 春季, summer 夏季, autumn 秋季, winter 冬季',
  // Material orders
  picking_order_status: `0 待下料, 100 审核中, 101 审核不通过, 200 已下料, 300 部分出库, 301 全部出库, 400 部分签收, 401 全部签收,
    -1 已撤回, -2 已作废`,
  picking_order_material_status: '300 部分出库, 301 全部出库, 400 部分签收, 401 全部签收',
  saleorder_create_source: 'manually_create 手动创建, system_create 系统生成',
}

/** Dictionaries by type code. */
const byCode = (lists: Lists): Record<string, DictionaryItem[]> =>
  Object.fromEntries(
    Object.entries(lists).map(([name, list]) => {
      // The prefix is added here, so the names in LISTS and in a company's own lists are written
      // without it, while lookups need it. It also becomes the beginning of every item id.
      const type = `root_erp_${name}`
      return [type, typeof list === 'string' ? items(type, list) : items(type, ...list)]
    }),
  )

/** What all companies begin with. */
export const dictionaries = byCode(LISTS)

/** Those of a company, some of which it may keep in its own way. */
export const dictionariesOf = ({ company }: Database) => ({ ...dictionaries, ...byCode(company.dictionaries ?? {}) })
