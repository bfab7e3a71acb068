import type {
  LineLists,
  MaterialReturn,
  NewReturn,
  ReturnDetailResult,
  ReturnableLine,
  ReturnableLines,
  ReturnChoice,
  ReturnedMaterial,
} from '@/api/materialReturn'
import { apiPickingOrderMaterialGetAllByPickingOrderId } from '@/api/pickingOrder'
import { apiSaleOrderGetAllBySaleOrderId } from '@/api/saleOrder'
import type { InfoRow } from '@/core/kit'
import type { ApiResponse } from '@/core/rest'
import { allLines, listsOf, loadMethodNames, mapLists, type CountedLine } from './countedLines'

/** The order from which materials go back, and the supplier that takes them, where it is only one. */
export type ReturnSource = Pick<MaterialReturn, 'pickingOrderId' | 'saleOrderId' | 'supplierId'>

/** What may go back: of the order's own lines, or else of its deliveries, of a supplier's return only that one's. */
export function returnableLines(answer: ReturnableLines, supplierId?: string): LineLists<ReturnableLine> {
  const lists = listsOf(answer.pickingOrderMaterials ?? answer.saleOrderItemList, answer)
  const purchaseOrderDeliverMaterials = lists.purchaseOrderDeliverMaterials.filter(
    (line) => !supplierId || line.supplierId === supplierId,
  )
  return { ...lists, purchaseOrderDeliverMaterials }
}

/** Asks for the lines of the order from which materials go back. */
export async function loadReturnable({ pickingOrderId, saleOrderId, supplierId }: ReturnSource) {
  if (!pickingOrderId && !saleOrderId) return { status: true as const, data: returnableLines({}) }
  const reply = await (pickingOrderId
    ? apiPickingOrderMaterialGetAllByPickingOrderId({ pickingOrderId })
    : apiSaleOrderGetAllBySaleOrderId({ saleOrderId: saleOrderId! }))
  return reply.status ? { ...reply, data: returnableLines(reply.data ?? {}, supplierId) } : reply
}

/** The lines of an order with how much of each goes back, as far as the user has chosen. */
export type ReturnChoices = LineLists<ReturnChoice & CountedLine>

/** What is told of a line from which something may go back; where it was bought only of deliveries. */
function describe(line: ReturnableLine, orderedLabel: string, method?: string): InfoRow[] {
  const { refundableQuantity = 0, quantity = 0, materialQty = quantity, deliverQuantity = materialQty } = line
  const isDelivery = method !== undefined
  return [
    { label: '采购方式', value: method, half: true, when: isDelivery },
    { label: orderedLabel, value: deliverQuantity, half: true },
    { label: '已签收数量', value: line.receivedQuantity ?? line.signedQuantity ?? 0, half: true, when: isDelivery },
    { label: '可退数量', value: refundableQuantity, half: true, tone: refundableQuantity ? undefined : 'danger' },
  ]
}

/** The lines of an order as the user begins to choose among them: no more than may still go back. */
export async function loadChoices(
  source: ReturnSource,
  chosen: ReturnedMaterial[] = [],
): Promise<ApiResponse<ReturnChoices>> {
  const [reply, methodName] = await Promise.all([loadReturnable(source), loadMethodNames()])
  if (!reply.status) return reply
  const orderedLabel = source.pickingOrderId ? '下料数量' : '下单数量'
  const data = mapLists(reply.data, (line, list) => {
    const { refundableQuantity: most = 0, unitPrice, price = unitPrice } = line
    const rows = describe(line, orderedLabel, list === 'detailList' ? undefined : methodName(line.purchaseMethods))
    return { ...line, price, rows, most, editQuantity: Math.min(quantityIn(chosen, line), most) }
  })
  return { ...reply, data }
}

/** What of the order goes back, once the user has chosen. */
export const chosenMaterials = (result: ReturnDetailResult) =>
  allLines(result)
    .filter(({ editQuantity }) => editQuantity > 0)
    .map(
      ({
        id,
        editQuantity,
        price,
        materialName,
        coverImage,
        materialStatus,
        materialStatusName,
      }): ReturnedMaterial => ({
        ...{ price, materialName, coverImage, materialStatus, materialStatusName },
        orderMaterialId: id,
        quantity: editQuantity,
      }),
    )

export const quantityIn = (materials: ReturnedMaterial[], line: ReturnableLine) =>
  materials.find(({ orderMaterialId }) => orderMaterialId === line.id)?.quantity ?? 0

/** The server wants to hear of every line, also of those from which nothing goes back. */
export function returnEntries<Line extends Pick<ReturnableLine, 'id' | 'materialName'>>(
  lists: LineLists<Line>,
  quantityOf: (line: Line) => number,
): Pick<
  NewReturn,
  | 'materialReturnList'
  | 'outboundMaterialReturnList'
  | 'purchaseOrderDeliverMaterialReturnList'
  | 'warehouseDirectMaterialReturnList'
> {
  const entries = mapLists(lists, (line) => ({
    orderMaterialId: line.id,
    materialName: line.materialName,
    quantity: quantityOf(line),
  }))
  return {
    materialReturnList: entries.detailList,
    outboundMaterialReturnList: entries.outboundOrderMaterials,
    purchaseOrderDeliverMaterialReturnList: entries.purchaseOrderDeliverMaterials,
    warehouseDirectMaterialReturnList: entries.warehouseDirectMaterialReturnList,
  }
}
