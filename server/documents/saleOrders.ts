import type { SaleOrder, SaleOrderCategorySummary, SaleOrderMaterial } from '../../src/api/saleOrder.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { enumerations } from '../data/enumerations.ts'
import { findMaterial, mainMaterials } from '../data/materials.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import type { Random } from '../random.ts'
import type { Service } from '../service.ts'
import { returnedStatusOf, saleReturns } from './materialReturns.ts'
import {
  deliver,
  deliveryTo,
  describeLine,
  linesOf,
  orderStatus,
  regionText,
  send,
  totalOf,
  type OrderLine,
} from './orderLines.ts'
import { occasions, write, type Occasion } from './seed.ts'

const PLACED = 10
/** So long it is weighed whether a customer may have more than was reckoned with. */
const EXCESS_DAYS = 14

interface SaleLine extends OrderLine {
  /** How much the cost control has reckoned with. */
  costSchemeQuantity: number
}

export interface StoredSaleOrder extends StoredDocument, ReturnType<typeof deliveryTo> {
  creator: string
  orderNo: string
  remark: string
  attachmentList: SaleOrder['attachmentList']
  signForattachmentList?: SaleOrder['signForattachmentList']
  lines: SaleLine[]
}

function orderFor(db: Database, random: Random, { id, site, at }: Occasion, isBeyond: boolean) {
  const categories = random.some([...new Set(mainMaterials.map(({ category }) => category))], random.whole(2, 3))
  const materials = categories.flatMap((name) =>
    random.some(
      mainMaterials.filter(({ category }) => category === name),
      random.whole(1, 2),
    ),
  )
  return {
    ...deliveryTo(db, site, at),
    orderNo: `ZC${id}`,
    remark: random.chance(0.4) ? '瓷砖请与样板核对色号后发货。' : '',
    attachmentList: random.chance(0.2)
      ? [{ name: '选材确认单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }]
      : [],
    lines: linesOf(random, id, materials).map((line, index) => {
      const more = isBeyond && index < 2 ? random.whole(1, Math.ceil(line.quantity / 3)) : 0
      return { ...line, costSchemeQuantity: line.quantity, quantity: line.quantity + more }
    }),
  }
}

/** The main materials that were ordered for customers with a site, for some of them more than was reckoned with. */
export const saleOrders = collection('saleOrders', (db, random): StoredSaleOrder[] => {
  const usual = occasions(db, random, '44', () => random.whole(1, 2))
  const beyond = occasions(db, random, '45', () => (random.chance(0.5) ? 1 : 0)).filter(({ later }) => !later)
  return [
    ...write(db, random, {
      auditType: 'SALE_ORDER',
      author: 'SALES_PERSON',
      occasions: usual,
      fields: (occasion) => orderFor(db, random, occasion, false),
    }),
    ...write(db, random, {
      auditType: 'SALE_ORDER_EXCESS',
      definitionId: 'SALE_ORDER_EXCESS:2',
      author: 'SALES_PERSON',
      occasions: beyond,
      fields: (occasion) => ({
        ...orderFor(db, random, occasion, true),
        ...(occasion.at > db.day(-EXCESS_DAYS) && { auditStatus: 'auditing' as const }),
      }),
    }),
  ].map(deliver)
})

function showLine(line: SaleLine): SaleOrderMaterial {
  const { isOffered } = findMaterial(line.materialId)
  return {
    ...describeLine(line),
    materialQty: line.quantity,
    costSchemeQuantity: line.costSchemeQuantity,
    excessQuantity: Math.max(line.quantity - line.costSchemeQuantity, 0),
    materialStatus: isOffered ? 1 : 0,
    materialStatusDesc: isOffered ? '启用' : '禁用',
  }
}

function showOrder(order: StoredSaleOrder, db: Database): SaleOrder {
  const status = orderStatus(order, PLACED)
  return {
    id: order.id,
    orderNo: order.orderNo,
    projectId: order.projectId,
    customerId: order.customerId,
    status,
    statusDesc: enumerations.SaleOrderStatusEnum!.find(({ value }) => Number(value) === status)?.desc,
    orderCreator: order.creator,
    orderTime: order.createTime,
    expectedDeliveryTime: order.expectedDeliveryTime,
    saleOrderDelivery: {
      receiver: order.receiver,
      receiverTel: order.receiverTel,
      region: order.receiverRegion,
      regionText: regionText(order.receiverRegion),
      address: order.receiverAddress,
    },
    remark: order.remark,
    attachmentList: order.attachmentList,
    signForattachmentList: order.signForattachmentList,
    returnedStatus: returnedStatusOf(saleReturns(db), order.id),
    saleOrderMaterialList: order.lines.map(showLine),
  }
}

/** What a customer has ordered of each category, beside what was reckoned with. */
function summaryOf(db: Database, customerId: string): SaleOrderCategorySummary[] {
  const lines = saleOrders(db)
    .filter(
      (order) => order.customerId === customerId && ['auditing', 'pass', 'auto_pass'].includes(order.auditStatus!),
    )
    .flatMap((order) => order.lines)
  return [...new Set(lines.map(({ materialId }) => findMaterial(materialId).category))].map((categoryName) => {
    const ordered = lines.filter(({ materialId }) => findMaterial(materialId).category === categoryName)
    const totalCount = addAmounts(ordered.map(({ costSchemeQuantity }) => costSchemeQuantity))
    const totalAmount = totalOf(ordered.map(({ price, costSchemeQuantity: quantity }) => ({ price, quantity })))
    return {
      categoryName,
      totalCount,
      totalAmount,
      overCount: addAmounts([...ordered.map(({ quantity }) => quantity), -totalCount]),
      overAmount: amountOf(totalOf(ordered)).minus(totalAmount).toNumber(),
    }
  })
}

export function saleOrderArea(rest: Service) {
  serveDocuments(rest, {
    auditType: ['SALE_ORDER', 'SALE_ORDER_EXCESS'],
    records: saleOrders,
    paths: { detail: 'GET /saleOrder/detail' },
    show: showOrder,
    onPass: send,
  })
  rest.post<{ customerId: string }>('/saleOrder/order/categorySummary', ({ input, db }) =>
    summaryOf(db, input.customerId),
  )
}
