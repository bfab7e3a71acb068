/*
 * Derives the factory orders for custom furniture from the customers' files. Each customer who
 * wants such furniture, has a project and was filed long enough ago gets one order for each entry
 * of the kinds. All dates are counted from the day of the order, and the steps reached, the state
 * and the packages follow from comparing those dates with the clock while the orders are made. The
 * quantities come from one source of chance that all customers share, so their order matters.
 */
import type {
  CommodityDetail,
  OrderLogisticsPackage,
  ProductionOrderDetail,
  ProductionOrderProduct,
  ProductionProgressEntry,
} from '../../src/api/productionOrder.ts'
import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { customers, firstGuideOf, type Customer } from './customers.ts'

const DAY_MS = 86_400_000
/** Between the customer's file and the order for their furniture. */
const ORDERED_AFTER = 80

const KINDS = [
  { brandName: '木雅', categoryName: '橱柜', codes: 'CG', parts: ['bracket', 'basket'] },
  { brandName: '兰庭', categoryName: '衣柜', codes: 'YG', parts: ['rail', 'light'] },
]

/** The steps of a factory with the day of each after the order. */
const STEPS: [day: number, name: string, content: string][] = [
  [0, '已传单', '门店提交订单，等待工厂审核'],
  [1, '审单完成', '图纸与尺寸核对无误'],
  [3, '拆单完成', '已生成板件与五金清单'],
  [8, '生产中', '开料、封边、打孔'],
  [22, '包装入库', '整单齐套，等待发运'],
  [25, '已发货', '物流运输中'],
  [28, '已签收', '货物已送达工地'],
]
/**
 * The day of 包装入库 among the steps. The planned delivery is counted from it, so the two have to
 * change together.
 */
const FINISHED_AFTER = 22
/**
 * The day of 已发货 among the steps: packages appear from then on. Were the two to differ, an order
 * could show packages before it says that it was sent, or the other way round.
 */
const SENT_AFTER = 25

/** Parts that the makers keep in stock, by their ids. */
export const commodities: Partial<Record<string, CommodityDetail & { unionCode: string }>> = {
  bracket: commodity('缓冲铰链 110°', 'K3-JL-110', 'JL110-SC'),
  basket: commodity('304不锈钢拉篮', 'K3-LL-304', 'LL304-800'),
  rail: commodity('铝合金挂衣杆', 'K3-GYG-02', 'GYG-25'),
  light: { ...commodity('感应衣柜灯', 'K3-DD-07'), attributes: [] },
}

/**
 * Has to stay a function declaration: the table above calls it while the module loads, when a
 * constant defined down here couldn't be used yet.
 */
function commodity(name: string, unionCode: string, model = '') {
  return { product: { name }, unionCode, attributes: [{ attributeCode: 'model', attributeValues: [model] }] }
}

interface StoredProductionOrder extends ProductionOrderDetail {
  /** As the makers know the customer. */
  serviceId: string
  products: ProductionOrderProduct[]
  /**
   * Empty until the goods are sent.
   */
  packages: OrderLogisticsPackage[]
  /**
   * Only the steps whose time has come, the oldest first. There is at least one, since the first
   * step falls on the day of the order.
   */
  progress: ProductionProgressEntry[]
}

export const serviceIdOf = ({ id }: Pick<Customer, 'id'>) => `service-${id}`

/**
 * Draws a quantity for each part, and nothing for a customer without orders. Another kind or part
 * therefore shifts what chance gives to all customers after this one.
 */
function ordersFor(db: Database, random: Random, customer: Customer): StoredProductionOrder[] {
  const syncDt = customer.createTime + ORDERED_AFTER * DAY_MS
  // An order that still lies ahead is left out, which also guarantees that the list of steps
  // reached below has a last entry.
  if (!customer.brandCategorys || !customer.projectId || syncDt > Date.now()) return []
  const { name, tel, address, houseProjectName, houseNum } = customer
  const place = address + houseProjectName + houseNum
  return KINDS.map(({ brandName, categoryName, codes, parts }, index) => {
    // An id that ends in 0012 gives 00121 for the first kind and 00122 for the second.
    const number = `${customer.id.slice(-4)}${index + 1}`
    const progress = STEPS.map(([day, step, content]) => ({ name: step, content, operateDt: syncDt + day * DAY_MS }))
    // Ten days after the order these are the steps of days 0, 1, 3 and 8, so the order stands at
    // 生产中. With all seven, from day 28, it counts as 已完成.
    const done = progress.filter(({ operateDt }) => operateDt <= Date.now())
    const no = `DZ${db.company.id}${number}`
    return {
      id: `${customer.id}6${index}`,
      serviceId: serviceIdOf(customer),
      no,
      productionOrderContractNo: `${codes}-${number}`,
      statusName: done.length === STEPS.length ? '已完成' : '生产中',
      progressName: done.at(-1)!.name,
      brandName,
      categoryName,
      syncDt,
      planDeliveryDt: syncDt + FINISHED_AFTER * DAY_MS,
      productCategoryName: `定制${categoryName}`,
      productChannel: 'home_decoration',
      customerName: name,
      customerTel: tel,
      customerAddress: place,
      receiver: name,
      receiverTel: tel,
      receiveAddress: place,
      deliveryMethod: '送货上门',
      creator: firstGuideOf(db, customer).name,
      expectDeliveryDt: syncDt + 30 * DAY_MS,
      attachments: [{ name: `${categoryName}下单图.pdf`, suffix: '.pdf', path: 'VELK/files/sample.pdf' }],
      products: parts.map((productId) => ({
        productId,
        quantity: random.whole(1, 12),
        unionCode: commodities[productId]!.unionCode,
      })),
      packages:
        progress.length && syncDt + SENT_AFTER * DAY_MS <= Date.now() ? packagesOf(no, syncDt, categoryName) : [],
      progress: done,
    }
  })
}

/**
 * Two packages under one shipping number, told apart by the end of their bar codes. The first
 * holds 6 panels, the second 6 - 1 * 2 = 4 doors, and each a bag of fittings.
 */
const packagesOf = (no: string, syncDt: number, categoryName: string): OrderLogisticsPackage[] =>
  ['柜体板件', '门板'].map((productName, index) => ({
    barCode: `${no}-${index + 1}`,
    status: '已发货',
    shippingNum: `HY${no.slice(-8)}`,
    shipDate: syncDt + SENT_AFTER * DAY_MS,
    carrierName: '顺安物流',
    productTypeName: categoryName,
    productionOrderNo: no,
    productItems: [
      { productName: categoryName + productName, quantity: 6 - index * 2 },
      { productName: '五金配件包', quantity: 1 },
    ],
  }))

/** What the makers build for the customers who wanted custom furniture. */
export const productionOrders = collection('productionOrders', (db, random) =>
  customers(db).flatMap((customer) => ordersFor(db, random, customer)),
)
