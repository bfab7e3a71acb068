/*
 * Describes three companies as plain data: a large one with nested departments, a small one with
 * dictionaries of its own, and one that is not bound and has no customers. Departments form a tree
 * through their parts, while the team is a flat list that points into this tree by department
 * name. Nothing is checked or calculated here, so both sides have to be kept in step by hand.
 */
import type { PositionType } from './positions.ts'

/**
 * A node of the tree. It can have people of its own as well as parts: the engineering centre of
 * the first company has a director, and its three parts have their own staff.
 */
interface Department {
  /**
   * Serves as the key for the team, so it has to be unique within a company, at whatever depth.
   * Whoever renames a department has to change the third entry of its people as well.
   */
  name: string
  /** Stores are the departments that serve customers; they have an address of their own. */
  store?: { address: string; lng: number; lat: number }
  /**
   * Left out where a department is not divided further.
   */
  parts?: Department[]
}

export interface Company {
  /**
   * Other ids are built on it: those of the buildings in company 1001 begin with 10017.
   */
  id: string
  corpName: string
  /**
   * Appears in texts for customers, such as the introduction on the card of somebody whose
   * position has no text of its own.
   */
  shortName: string
  /**
   * Written in full from the province down, whereas the addresses of stores begin with the
   * district.
   */
  address: string
  /** Whether the company is bound to its KOVA mall; without that nobody may enter. */
  bound: boolean
  /**
   * Only the top level. Stores can be here, as in the second company, or one level down, as in the
   * first, so a search for them has to go through the parts too.
   */
  departments: Department[]
  /** Name, position and department of everybody; some with a phone number that is known from outside. */
  team: [name: string, position: PositionType, department: string, phone?: string][]
  /** How many customers the company has on file. */
  customers: number
  /** Lists that it keeps in its own way, as `dictionaries.ts` writes them. */
  dictionaries?: Record<string, string>
}

/**
 * One phone number is in the teams of both the first and the second company, with the same name: a
 * person can work for two companies, so a number alone does not tell which one is meant. Within a
 * single team no number occurs twice.
 */
export const companies: Company[] = [
  {
    id: '1001',
    corpName: '杭州栖筑装饰工程有限公司',
    shortName: '栖筑装饰',
    address: '浙江省杭州市滨江区江南大道3588号',
    bound: true,
    customers: 120,
    departments: [
      { name: '总经办' },
      {
        name: '营销中心',
        parts: [
          { name: '滨江旗舰店', store: { address: '滨江区江南大道3588号星光国际一层', lng: 120.2073, lat: 30.2071 } },
          { name: '城西体验店', store: { address: '西湖区文一西路588号', lng: 120.0987, lat: 30.2892 } },
          { name: '萧山金城路店', store: { address: '萧山区金城路358号', lng: 120.2709, lat: 30.1846 } },
        ],
      },
      { name: '设计中心', parts: [{ name: '家装设计部' }, { name: '软装设计部' }] },
      { name: '工程中心', parts: [{ name: '工程一部' }, { name: '工程二部' }, { name: '施工班组' }] },
      { name: '成本控制部' },
      { name: '供应链部' },
      { name: '财务部' },
      { name: '客户服务部' },
    ],
    team: [
      ['沈嘉明', 'SystemAdministrator', '总经办', '13800000002'],
      ['徐慕白', 'Boss', '总经办'],
      ['方静仪', 'GeneralManager', '总经办'],
      ['林晓彤', 'ShoppingGuide', '滨江旗舰店', '13800000003'],
      ['郑雅文', 'StoreManager', '滨江旗舰店'],
      ['周子涵', 'ShoppingGuide', '滨江旗舰店'],
      ['吴佳怡', 'ShoppingGuide', '滨江旗舰店'],
      ['孙浩然', 'StoreManager', '城西体验店'],
      ['钱思琪', 'ShoppingGuide', '城西体验店'],
      ['何雨桐', 'ShoppingGuide', '城西体验店'],
      ['冯俊杰', 'StoreManager', '萧山金城路店'],
      ['蒋梦洁', 'ShoppingGuide', '萧山金城路店'],
      ['韩一诺', 'ShoppingGuide', '萧山金城路店', '13800000004'],
      ['陆景行', 'DepartmentManager', '家装设计部'],
      ['叶知秋', 'Designer', '家装设计部'],
      ['许文博', 'Designer', '家装设计部'],
      ['沈若溪', 'Designer', '家装设计部'],
      ['顾南风', 'Designer', '家装设计部'],
      ['苏婉清', 'Designer', '软装设计部'],
      ['夏子墨', 'Designer', '软装设计部'],
      ['赵国强', 'EngineeringDepartmentDirector', '工程中心'],
      ['马德胜', 'EngineeringDepartmentManager', '工程一部'],
      ['陈立军', 'ProjectManager', '工程一部', '13800000001'],
      ['胡志远', 'ProjectManager', '工程一部'],
      ['朱建平', 'ProjectManager', '工程一部'],
      ['高海峰', 'EngineeringHousekeeper', '工程一部'],
      ['罗美玲', 'EngineeringHousekeeper', '工程一部'],
      ['梁振华', 'EngineeringDepartmentManager', '工程二部'],
      ['宋卫东', 'ProjectManager', '工程二部'],
      ['唐少华', 'ProjectManager', '工程二部'],
      ['董晓燕', 'EngineeringHousekeeper', '工程二部'],
      ['袁永福', 'EngineeringDepartmentSupervisor', '工程二部'],
      ['王水根', 'Worker', '施工班组'],
      ['李大勇', 'Worker', '施工班组'],
      ['张木林', 'Worker', '施工班组'],
      ['刘长贵', 'Worker', '施工班组'],
      ['黄瓦生', 'Worker', '施工班组'],
      ['曹漆文', 'Worker', '施工班组'],
      ['潘丽娟', 'CostControlOfficer', '成本控制部'],
      ['杜明哲', 'Purchaser', '供应链部'],
      ['丁秋菊', 'Finance', '财务部'],
      ['魏春兰', 'CustomerService', '客户服务部', '13800000005'],
    ],
  },
  {
    id: '1002',
    corpName: '杭州云汐整体家居有限公司',
    shortName: '云汐家居',
    address: '浙江省杭州市拱墅区湖墅南路186号',
    bound: true,
    customers: 18,
    dictionaries: {
      // The last two are what the app itself enters.
      customer_source: '301 门店到访, 302 设计师推荐, 303 品牌活动, 304 老客户转介绍, !102 小区扫楼, !145 工地报名',
      customer_budget: '11 3万以下, 12 3-8万, 13 8-15万, 14 15万以上',
    },
    departments: [
      { name: '湖墅南路店', store: { address: '拱墅区湖墅南路186号', lng: 120.1567, lat: 30.2871 } },
      { name: '设计部' },
      { name: '工程部' },
    ],
    team: [
      ['林晓彤', 'ShoppingGuide', '湖墅南路店', '13800000003'],
      ['邵云汐', 'Boss', '湖墅南路店', '13800000007'],
      ['毛雪峰', 'StoreManager', '湖墅南路店'],
      ['贺清妍', 'Designer', '设计部'],
      ['江海涛', 'ProjectManager', '工程部'],
      ['尹小娟', 'EngineeringHousekeeper', '工程部'],
      ['石广田', 'Worker', '工程部'],
    ],
  },
  {
    id: '1003',
    corpName: '杭州新麓装饰设计有限公司',
    shortName: '新麓装饰',
    address: '浙江省杭州市余杭区五常大道168号',
    bound: false,
    customers: 0,
    departments: [{ name: '筹备组' }],
    team: [['白新宇', 'Boss', '筹备组', '13800000006']],
  },
]
