import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { findIn } from '../records.ts'
import { Refusal } from '../service.ts'
import { dictionaries, dictionariesOf } from './dictionaries.ts'
import { estates, floorsOf, HOMES_PER_FLOOR } from './estates.ts'
import { fullName, mobile } from './people.ts'
import { FINISHED, projectFor, siteName } from './projects.ts'
import { colleague, staff, type Staff } from './staff.ts'

/** Stages before the site, with the days that a customer usually needs to get there. */
const STAGES = [
  { node: 'n_weipaichi', days: 0, status: 'customer_follow' },
  { node: 'n_liangchi', days: 5, status: 'customer_follow' },
  { node: 'n_chutu', days: 11, status: 'customer_follow' },
  { node: 'n_baojia', days: 18, status: 'customer_follow' },
  { node: 'n_hetongqianding', days: 26, status: 'customer_deposit' },
  { node: 'n_project_start', days: 34, status: 'customer_signed' },
]
const stageOf = (age: number) => STAGES.findLast(({ days }) => days <= age)!
const FIRST_SITE_AGE = 40
/** An estate has so many at most. */
const BUILDINGS = 28
/** Once there is to be a contract, owners begin to choose their materials. */
const FIRST_SELECTION_AGE = 26
/** No material has been selected, some, or all. */
export const [NONE_SELECTED, SOME_SELECTED, ALL_SELECTED] = [0, 1, 2]

const code = (db: Database, random: Random, dictionary: string) =>
  random.pick(dictionariesOf(db)[`root_erp_${dictionary}`]!.filter(({ isOptional }) => isOptional)).value
const codes = (db: Database, random: Random, dictionary: string, count: number) =>
  random.some(dictionariesOf(db)[`root_erp_${dictionary}`]!, count).map(({ value }) => value)

/** In how many days the next talk is due; some are due today, some were forgotten. */
const LATER = [1, 9] as const
const TALKS = [[0, 0], LATER, LATER, [-4, -1]] as const

/** When the next talk is planned: null for none. Whoever came only today waits for the first. */
function nextTalk(db: Database, age: number, days: number, lost: boolean) {
  if (lost) return null
  // It was planned in a talk, and that came after the filing.
  return age ? db.day(Math.max(days, 2 - age), 10) : undefined
}

function customerFor(db: Database, random: Random, index: number) {
  const total = db.company.customers
  const hasSite = index >= total / 2
  const age = Math.round(hasSite ? FIRST_SITE_AGE + (index / total - 0.5) * 480 : (index / total) * 2 * FIRST_SITE_AGE)
  const lost = !hasSite && index % 9 === 5
  // Nobody is lost who has signed.
  const stage = stageOf(lost ? Math.min(age, FIRST_SELECTION_AGE) : age)
  const estate = random.pick(estates)
  const salesman = colleague(db, random, 'ShoppingGuide')
  const creator = random.chance(0.8) ? salesman : staff(db)[0]!
  const demands = codes(db, random, 'customer_demand', random.whole(1, 2))
  const bedrooms = random.whole(2, 4)
  const source = code(db, random, 'customer_source')
  const referred = source === '103'
  const [from, to] = hasSite || lost ? LATER : random.pick(TALKS)
  const customer = {
    id: `${db.company.id}2${String(index + 1).padStart(4, '0')}`,
    name: fullName(random),
    tel: mobile(random),
    customerDemand: demands.join(),
    brandCategorys: demands.includes('customization') ? 'muya-chugui,lanting-yigui' : '',
    customerSource: source,
    customerSourceNotes: source === '200' ? '朋友聚会认识' : '',
    secondaryCustomerSource: '',
    thirdReferee: referred ? fullName(random) : '',
    thirdRefereeCompany: referred ? '安居房产文一路店' : '',
    customerOccupation: code(db, random, 'customer_occupation_type'),
    familyMember: code(db, random, 'family_member'),
    customerBudget: code(db, random, 'customer_budget'),
    decorationStyles: codes(db, random, 'decoration_styles', 2).join(),
    tagIds: random.some(['1', '2', '3', '4', '5'], random.whole(0, 2)).join(),
    remark: random.chance(0.3) ? '周末方便联系，看重环保与收纳。' : '',

    address: `浙江省杭州市${estate.district}${estate.street}`,
    addressLng: String(estate.lng),
    addressLat: String(estate.lat),
    region: estate.region.code,
    regionName: estate.region.parentIdsName,
    houseProjectName: estate.name,
    houseNum: `${random.whole(1, BUILDINGS)}幢${random.whole(1, 3)}单元${random.whole(2, floorsOf(estate.year))}0${random.whole(1, HOMES_PER_FLOOR)}室`,
    houseArea: String(bedrooms * 34 + random.whole(-8, 22)),
    houseTypeDescription: `bedroom-${bedrooms},livingroom-${bedrooms > 2 ? 2 : 1},restroom-${bedrooms > 2 ? 2 : 1},kitchen-1,balcony-1`,
    houseTypeAttachmentList: [
      { name: '原始户型图.png', suffix: '.png', path: `VELK/images/plans/plan-${bedrooms}.png` },
    ],
    decorationType: estate.year > 2019 ? 'new_house' : random.pick(['old_house', 'second_hand']),
    hasCheckIn: true,

    shopId: salesman.department.id,
    shopName: salesman.department.name,
    customerStatus: lost ? 'customer_lose' : hasSite ? 'customer_construct' : stage.status,
    lostReason: lost ? '价格超出预算' : '',
    lostRemark: lost ? '客户选择了报价更低的施工队。' : '',
    serviceNode: hasSite ? 'n_construct' : stage.node,
    /** How far they have got but for their contract: there they stand again once that is voided. */
    preparedNode: hasSite || stage.node === 'n_project_start' ? 'n_hetongqianding' : stage.node,
    nextFollowupDt: nextTalk(db, age, random.whole(from, to), lost),
    creator: creator.name,
    creatorId: creator.id,
    createTime: Math.min(db.day(-age, random.whole(9, 18), random.whole(0, 59)), Date.now()),
    projectId: hasSite ? `${db.company.id}3${String(index + 1).padStart(4, '0')}` : '',
    sourceCustomerId: '',
    materialSelectStatus: hasSite ? random.pick([1, 2, 2]) : age < FIRST_SELECTION_AGE ? 0 : 1,
    materialOrderStatus: 0,
    isReceiptCompleted: false,
    productionOrderCustomerCanLook: null as boolean | null,
  }
  // Whoever comes after this one is known by what chance makes of them.
  if (hasSite) random.next()
  const materialSelectFinalDraft = customer.materialSelectStatus === ALL_SELECTED ? 1 : 0
  return { customer: { ...customer, materialSelectFinalDraft }, salesman }
}

export type Customer = ReturnType<typeof customerFor>['customer']

/** Whoever would live at an entrance that another customer has lives some buildings further on. */
function moveApart(customers: Customer[]) {
  const taken = new Set<string>()
  for (const customer of customers) {
    while (taken.has(siteName(customer)))
      customer.houseNum = customer.houseNum.replace(/^\d+/, (building) => String((Number(building) % BUILDINGS) + 1))
    taken.add(siteName(customer))
  }
}

const files = collection('customers', (db, random) => {
  const begun = Array.from({ length: db.company.customers }, (_, index) => customerFor(db, random, index))
  const customers = begun.map(({ customer }) => customer)
  const guides = new Map(begun.map(({ customer, salesman }): [string, Staff] => [customer.id, salesman]))
  moveApart(customers)
  const projects = customers.filter(({ projectId }) => projectId).map((customer) => projectFor(db, random, customer))
  for (const { customerId, constructionStatus } of projects) {
    if (constructionStatus !== FINISHED) continue
    const customer = customers.find(({ id }) => id === customerId)!
    Object.assign(customer, {
      customerStatus: 'customer_finish',
      serviceNode: 'n_after_sale',
      isReceiptCompleted: true,
      materialSelectStatus: ALL_SELECTED,
      materialSelectFinalDraft: 1,
    })
  }
  // The company's own people have their homes done here, too.
  const { name, phone: tel } = staff(db)[0]!
  Object.assign(customers.findLast(({ customerStatus }) => customerStatus === 'customer_deposit') ?? {}, { name, tel })
  return { customers, projects, guides }
})

/** The customer files, the newest first. */
export const customers = (db: Database) => files(db).customers
/** The work sites of the customers who have got that far, about every second one. */
export const projects = (db: Database) => files(db).projects
/** With whom a customer of the beginning began; the team tells who it is now. */
export const firstGuideOf = (db: Database, { id }: Pick<Customer, 'id'>) => files(db).guides.get(id)!

export const customerOf = (db: Database, id: unknown) => findIn(customers(db), id, '客户不存在')
export const siteOf = (db: Database, id: unknown) => findIn(projects(db), id, '工地不存在')
/** Those with a camera. */
export const filmedSites = (db: Database) => projects(db).filter(({ deviceBindStatus }) => deviceBindStatus === 'BING')

/** Stages and states, each in the order in which customers get there. */
const COURSE = ['customer_service_node', 'customer_status'].flatMap((type) =>
  dictionaries[`root_erp_${type}`]!.map(({ value }) => value),
)

export const isLost = ({ customerStatus }: Pick<Customer, 'customerStatus'>) => customerStatus === 'customer_lose'

/** Nothing new begins with customers who have been given up. */
export function refuseLost(db: Database, customerId: string | undefined, action: string) {
  if (isLost(customerOf(db, customerId))) throw new Refusal(`该客户已弃单，不能${action}`)
}

export const hasReached = ({ serviceNode }: Pick<Customer, 'serviceNode'>, node: string) =>
  COURSE.indexOf(serviceNode) >= COURSE.indexOf(node)

const furthest = (now: string, next: string) => (COURSE.indexOf(next) > COURSE.indexOf(now) ? next : now)

/** Moves a customer on; whoever has got further already stays there. */
export function moveOn(
  db: Database,
  customerId: string | undefined,
  { serviceNode = '', customerStatus = '' }: Partial<Pick<Customer, 'serviceNode' | 'customerStatus'>>,
) {
  const customer = customerOf(db, customerId)
  customer.serviceNode = furthest(customer.serviceNode, serviceNode)
  customer.preparedNode = furthest(customer.preparedNode, serviceNode)
  customer.customerStatus = furthest(customer.customerStatus, customerStatus)
}

export const customerTags = ['重点客户', '别墅大宅', '老客户介绍', '急装', '样板房意向'].map((name, index) => ({
  id: String(index + 1),
  name,
}))
