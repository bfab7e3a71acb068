/*
 * Turns what the server tells of unsigned materials into lines that can be edited, and the edited
 * lines back into the form that signs for them. `loadUnsigned` fetches the answer, and
 * `unsignedLines` gives each line its limit and its rows with the help of `describe`, which has
 * one function for each list. `signFor` goes the other way. The kind of order decides on both ways
 * which endpoint is called, and on the way in which fields hold the quantities.
 */
import type { UploadedFile } from '@/api/file'
import type { LineLists } from '@/api/materialReturn'
import type { MaterialSignFor, UnsignedLine, UnsignedMaterials } from '@/api/materialSigning'
import {
  apiPickingOrderMaterialGetPickingOrderUnsignedMaterials,
  apiPickingOrderMaterialSignFor,
} from '@/api/pickingOrder'
import { apiSaleOrderGetSaleOrderUnsignedMaterials, apiSaleOrderSignFor } from '@/api/saleOrder'
import type { InfoRow } from '@/core/kit'
import { amountOf } from '@/core/money'
import { listsOf, loadMethodNames, mapLists, type CountedLine } from './countedLines'

/** Auxiliary materials of a site, or main materials of a customer. */
export type OrderKind = 'assist' | 'main'

export interface Delivery {
  lines: LineLists<CountedLine>
  attachmentList: UploadedFile[]
}

/** How much may still arrive; nothing where it isn't told how much was sent or has arrived. */
function leftOf(sent?: number, ...gone: (number | undefined)[]) {
  // A missing figure isn't taken for 0, since too much would then seem open: with 2 sent, 1 signed
  // for and the cancelled part unknown, the result is 0 and not 1.
  if (sent === undefined || gone.includes(undefined)) return 0
  // Starts from what was sent and takes off one figure after the other: 10 sent, 4 signed for and
  // 1 cancelled leave 5. The decimal amounts keep fractions exact, to two places.
  const left = gone.reduce((sum, quantity) => sum.minus(amountOf(quantity)), amountOf(sent)).round(2)
  // With 2 sent and 3 signed for, −1 would be left, which becomes 0.
  return Math.max(left.toNumber(), 0)
}

/** What is told of a line in each list, and how much of it may still arrive. */
function describe(kind: OrderKind, methodName: (method?: string) => string) {
  const isAssist = kind === 'assist'
  const act = isAssist ? '下料' : '下单'
  // Only auxiliary materials have a cancelled part to take off, and it must be told, or nothing is
  // left.
  const ownLeft = (line: UnsignedLine) =>
    isAssist
      ? leftOf(line.quantity, line.signedQuantity, line.cancelQuantity)
      : leftOf(line.materialQty, line.signedQuantity)
  const ordered = ({ quantity, materialQty }: UnsignedLine) => (isAssist ? quantity : materialQty)
  const bought = ({ purchaseMethods }: UnsignedLine): InfoRow => ({
    label: '采购方式',
    value: methodName(purchaseMethods),
    half: true,
  })
  // A missing figure is shown as 0 here, although `leftOf` doesn't reckon with it as 0.
  const half = (label: string, value = 0): InfoRow => ({ label, value, half: true })

  // The keys must be the names of the lists, because `unsignedLines` picks the function by the
  // list in which a line stands.
  return {
    detailList: (line: UnsignedLine) => ({
      most: ownLeft(line),
      rows: [half(`${act}数量`, ordered(line)), half('已签收', line.signedQuantity)],
    }),
    // Counts from what has left the store, not from what was ordered: 9 ordered, 5 sent out and 2
    // signed for leave 3.
    outboundOrderMaterials: (line: UnsignedLine) => ({
      most: leftOf(line.outboundQuantity, line.signedQuantity),
      rows: [
        bought(line),
        half(`实际${act}数`, line.quantity),
        half('已出库数量', line.outboundQuantity),
        half('已签收', line.signedQuantity),
      ],
    }),
    warehouseDirectMaterialReturnList: (line: UnsignedLine) => ({
      most: ownLeft(line),
      rows: [
        bought(line),
        half(`实际${act}数`, ordered(line)),
        half('已出库数量', line.quantity),
        half('已签收', line.signedQuantity),
      ],
    }),
    // Here `receivedQuantity` tells what has arrived, not `signedQuantity` as in the other lists.
    purchaseOrderDeliverMaterials: (line: UnsignedLine) => ({
      most: leftOf(line.deliverQuantity, line.receivedQuantity),
      rows: [
        bought(line),
        half(`${act}数量`, line.quantity),
        half('已发货数量', line.deliverQuantity),
        half('已签收', line.receivedQuantity),
      ],
    }),
  }
}

export function unsignedLines(
  { pickingOrderMaterials, saleOrderMaterials, ...deliveries }: UnsignedMaterials,
  kind: OrderKind,
  methodName: (method?: string) => string = () => '',
): LineLists<CountedLine> {
  const described = describe(kind, methodName)
  const own = kind === 'assist' ? pickingOrderMaterials : saleOrderMaterials
  return mapLists(listsOf(own, deliveries), (line, list) => {
    const { most, rows } = described[list](line)
    // `editQuantity` is what `signFor` sends later; `most` keeps the limit beside it.
    return { id: line.id, materialName: line.materialName, rows, most, editQuantity: most }
  })
}

/** What of an order waits for a signature; all of it is proposed. */
export async function loadUnsigned(kind: OrderKind, orderId: string) {
  const [reply, methodName] = await Promise.all([
    kind === 'assist'
      ? apiPickingOrderMaterialGetPickingOrderUnsignedMaterials({ pickingOrderId: orderId })
      : apiSaleOrderGetSaleOrderUnsignedMaterials({ saleOrderId: orderId }),
    loadMethodNames(),
  ])
  // A refusal is passed on as it came, without lines. A successful reply without data counts as
  // one without materials.
  return reply.status ? { ...reply, data: unsignedLines(reply.data ?? {}, kind, methodName) } : reply
}

/** The server hears of every line, also of those of which nothing has come. */
export function signFor(kind: OrderKind, orderId: string, { lines, attachmentList }: Delivery) {
  // The order's own lines are called `detailList` here but `materialSignForList` in the form,
  // while the other lists keep their names. `rows` and `most` stay behind.
  const { detailList, ...deliveries } = mapLists(lines, ({ id, materialName, editQuantity }) => ({
    id,
    materialName,
    signForQuantity: editQuantity,
  }))
  const form: MaterialSignFor = { materialSignForList: detailList, ...deliveries, attachmentList }
  return kind === 'assist'
    ? apiPickingOrderMaterialSignFor({ ...form, pickingOrderId: orderId })
    : apiSaleOrderSignFor({ ...form, saleOrderId: orderId })
}
