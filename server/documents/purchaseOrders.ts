import type { PurchaseOrder, PurchaseOrderMaterial } from '../../src/api/purchaseOrder.ts'
import { projects } from '../data/customers.ts'
import { suppliers } from '../data/materials.ts'
import { siteTasks } from '../data/plan.ts'
import { collection } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'
import { describeLine, offerOf, priceOf, regionText, type OrderLine } from './orderLines.ts'
import { pickingOrders } from './pickingOrders.ts'
import { write } from './seed.ts'

const HOUR_MS = 3_600_000
/** So long it is weighed from whom to buy, and at which price. */
const APPROVAL_DAYS = 7
/** What was bought longer ago is of no interest any more. */
const OLDEST_DAYS = 45

type Unstored = 'id' | 'purchasePersonnel' | 'purchaseTime' | 'receiverRegionText' | 'purchaseOrderMaterials'

interface StoredPurchaseOrder extends StoredDocument, Omit<PurchaseOrder, Unstored> {
  creator: string
  /** The site's order for which it is bought. */
  orderId: string
  lines: OrderLine[]
}

/** What suppliers are asked to bring for the orders of sites. */
export const purchaseOrders = collection('purchaseOrders', (db, random): StoredPurchaseOrder[] => {
  const placed = pickingOrders(db)
    .filter(({ auditStatus }) => auditStatus === 'pass' || auditStatus === 'auto_pass')
    .filter(({ createTime, lines }) => createTime > db.day(-OLDEST_DAYS) && lines.some(({ supplierId }) => supplierId))
    .sort((one, other) => other.createTime - one.createTime)
  const sources = new Map(placed.map((order) => [`5${order.id}`, order]))
  const occasions = [...sources].map(([id, { projectId, createTime }], index) => {
    const site = projects(db).find((project) => project.id === projectId)!
    const later = placed.slice(0, index).filter((order) => order.projectId === projectId).length
    return { id, site, task: siteTasks(db, site.id)[0]!, at: Math.min(createTime + 20 * HOUR_MS, Date.now()), later }
  })
  return write(db, random, {
    auditType: 'PURCHASE',
    occasions,
    fields({ id, at }) {
      const { id: orderId, lines, ...order } = sources.get(id)!
      return {
        orderId,
        purchaseOrderNo: `CG${orderId}`,
        receiverMode: 'PROJECT',
        warehouseId: '',
        receiver: order.receiver,
        receiverTel: order.receiverTel,
        receiverRegion: order.receiverRegion,
        receiverAddress: order.receiverAddress,
        expectedDeliveryTime: order.expectedDeliveryTime,
        remark: order.remark,
        attachments: order.attachments,
        lines: lines.filter(({ supplierId }) => supplierId).map((line) => ({ ...line, id: `5${line.id}` })),
        ...(at > db.day(-APPROVAL_DAYS) && { auditStatus: 'auditing' as const }),
      }
    },
  })
})

function showOrder({ lines, orderId, creator, createTime, ...order }: StoredPurchaseOrder): PurchaseOrder {
  return {
    ...order,
    purchasePersonnel: creator,
    purchaseTime: createTime,
    receiverRegionText: regionText(order.receiverRegion),
    purchaseOrderMaterials: lines.map((line): PurchaseOrderMaterial => ({
      ...describeLine(line),
      ...offerOf(line.materialId),
      quantity: line.quantity,
      purchaseUnitPrice: line.price,
      purchasePrice: priceOf(line),
      orderType: 'PICKING_ORDER',
      orderId,
    })),
  }
}

/** An approver may buy more or less, or at another price. */
function correctLines(lines: OrderLine[], corrected: PurchaseOrderMaterial[] = []) {
  return lines.map((line): OrderLine => {
    const { quantity, purchaseUnitPrice } = corrected.find(({ id }) => id === line.id) ?? {}
    return { ...line, quantity: Number(quantity ?? line.quantity), price: Number(purchaseUnitPrice ?? line.price) }
  })
}

export function purchaseOrderArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'PURCHASE',
    records: purchaseOrders,
    paths: { detail: 'GET /purchase/order/info' },
    show: showOrder,
    correct: ({ purchaseOrderMaterials }, { lines }) => ({
      lines: correctLines(lines, purchaseOrderMaterials as PurchaseOrderMaterial[]),
    }),
  })
  rest.get('/supplier/page', ({ input }) =>
    pageOf(
      suppliers.filter(({ status }) => passes(status, input.status)),
      input,
    ),
  )
}
