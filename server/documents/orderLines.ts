import type { AuditType } from '../../src/api/approval.ts'
import type { OrderedMaterial } from '../../src/api/material.ts'
import { groupRows } from '../../src/core/groups.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { processDefinitions } from '../data/auditTypes.ts'
import { customerOf } from '../data/customers.ts'
import { findMaterial, suppliers, usualQuantity, type Material } from '../data/materials.ts'
import type { Project } from '../data/projects.ts'
import { regions } from '../data/regions.ts'
import { isSwitchedOn } from '../data/settings.ts'
import { teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import type { StoredDocument } from '../documents.ts'
import { cancelProcess, isAgreed } from '../processes.ts'
import type { Random } from '../random.ts'

const DAY_MS = 86_400_000
const DELIVERY_DAYS = 5
const STORE_DAYS = 3
const SUPPLIER_DAYS = 9
/** So long it takes until somebody signs for what has come. */
const SIGNING_DAYS = 4

/** A material on an order, and how much of it has come so far. */
export interface OrderLine {
  id: string
  materialId: string
  quantity: number
  /** For one unit, as it was when the order was made. */
  price: number
  purchaseMethods: string
  supplierId: string
  remark: string
  sentQuantity: number
  signedQuantity: number
}

/** How much of each material there is on some lines together. */
export const quantitiesOf = (lines: Pick<OrderLine, 'materialId' | 'quantity'>[]) =>
  new Map(
    groupRows(lines, ({ materialId }) => materialId).map(({ key, rows }) => [
      key,
      addAmounts(rows.map(({ quantity }) => quantity)),
    ]),
  )

export const PART_SENT = 300
export const ALL_SENT = 301
export const PART_SIGNED = 400
export const ALL_SIGNED = 401

const total = (lines: OrderLine[], field: 'quantity' | 'sentQuantity' | 'signedQuantity') =>
  addAmounts(lines.map((line) => line[field]))

/** How far the delivery of an order, or of one of its lines, has got; 0 before it begins. */
export function deliveryOf(lines: OrderLine[]) {
  const [ordered, sent, signed] = [
    total(lines, 'quantity'),
    total(lines, 'sentQuantity'),
    total(lines, 'signedQuantity'),
  ]
  if (signed) return signed < ordered ? PART_SIGNED : ALL_SIGNED
  return sent ? (sent < ordered ? PART_SENT : ALL_SENT) : 0
}

/** The state of an order as its lists show it: its approval first, its delivery once it has been placed. */
export function orderStatus({ auditStatus, lines }: StoredDocument & { lines: OrderLine[] }, placed: number) {
  const states = { auditing: 100, nopass: 101, cancel: -2, pass: placed, auto_pass: placed }
  return deliveryOf(lines) || (auditStatus ? states[auditStatus] : 0)
}

interface Placing {
  usual: AuditType
  /** For what goes beyond what was reckoned with. */
  beyond: AuditType
  /** The switch with which the company lets orders through that its suppliers deliver without its store. */
  automatic: string
}

/** As what an order can be approved; none where the company lets it through. */
export function approvalsOf(
  db: Database,
  { usual, beyond, automatic }: Placing,
  lines: OrderLine[],
  isBeyond: boolean,
) {
  if (isBeyond && processDefinitions(db, beyond).length) return [beyond]
  const isBought = lines.every(({ purchaseMethods }) => purchaseMethods === 'SUPPLIER_DIRECT_PROCUREMENT')
  return isBought && isSwitchedOn(automatic) ? [] : [usual, beyond]
}

/** An order that is changed leaves its approvers, and waits to be placed anew; one that has come back stays with them. */
export const withdrawn = ({ auditStatus }: StoredDocument) =>
  auditStatus === 'auditing' ? { isDraft: true, processInstanceId: '' } : {}

/** Whether an order stands: it has been placed, or waits for its approvers. One that came back is open again. */
export const isStanding = ({ auditStatus }: StoredDocument) => auditStatus === 'auditing' || isAgreed({ auditStatus })

/** Ends an order, or what was bought for one, and takes it from those who were to decide about it. */
export function giveUp(db: Database, document: StoredDocument) {
  const { auditStatus, processInstanceId } = document
  const isUndecided = auditStatus === 'auditing' || auditStatus === 'nopass'
  if (isUndecided && processInstanceId) cancelProcess(db, processInstanceId)
  document.auditStatus = 'cancel'
}

export const priceOf = ({ quantity, price }: Pick<OrderLine, 'quantity' | 'price'>) =>
  amountOf(quantity).times(amountOf(price)).round(2).toNumber()

export const totalOf = (lines: Pick<OrderLine, 'quantity' | 'price'>[]) => addAmounts(lines.map(priceOf))

const supplierName = (supplierId: string) => suppliers.find(({ id }) => id === supplierId)?.supplierName ?? ''

/** What an order tells of the material on a line. */
export function describeLine(line: Omit<OrderLine, 'sentQuantity' | 'signedQuantity'>) {
  const { name, category, categoryId, coverImage, brand, model, spec, unit, materialNo } = findMaterial(line.materialId)
  const material: OrderedMaterial = {
    id: line.id,
    materialId: line.materialId,
    materialName: name,
    materialCategory: category,
    materialCategoryId: categoryId,
    coverImage,
    brand,
    model,
    spec,
    unit,
    purchaseMethods: line.purchaseMethods,
    supplierId: line.supplierId,
    supplierName: supplierName(line.supplierId),
    remark: line.remark,
  }
  return { ...material, no: materialNo }
}

/** Whether the material is still on offer, as orders of auxiliary materials tell it. */
export const offerOf = (materialId: string) =>
  findMaterial(materialId).isOffered
    ? { materialStatus: 'ENABLE', materialStatusName: '启用' }
    : { materialStatus: 'DISABLED', materialStatusName: '禁用' }

export const linesOf = (random: Random, orderId: string, materials: Material[]) =>
  materials.map((material, index): OrderLine => ({
    id: `${orderId}0${index + 1}`,
    materialId: material.id,
    quantity: usualQuantity(random, material),
    price: material.price,
    purchaseMethods: material.supplierId ? 'SUPPLIER_DIRECT_PROCUREMENT' : 'WAREHOUSE_DIRECT',
    supplierId: material.supplierId,
    remark: random.chance(0.15) ? '请送至楼层' : '',
    sentQuantity: 0,
    signedQuantity: 0,
  }))

/** What has come of an order of the seed since it was placed: the company's store is quicker than its suppliers. */
export function deliver<Order extends StoredDocument & { lines: OrderLine[] }>(order: Order): Order {
  if (!isAgreed(order)) return order
  const days = (new Date().setHours(0, 0, 0, 0) - new Date(order.createTime).setHours(0, 0, 0, 0)) / DAY_MS
  const lines = order.lines.map((line, index) => {
    const sentAfter = (line.supplierId ? SUPPLIER_DAYS : STORE_DAYS) + (index ? 1 : 0)
    return {
      ...line,
      sentQuantity: days > sentAfter ? line.quantity : 0,
      signedQuantity: days > sentAfter + SIGNING_DAYS ? line.quantity : 0,
    }
  })
  return { ...order, lines }
}

/** So long what is ordered now takes until it is on its way. */
const LOADING_MS = 20_000

/** What is ordered while the service runs is sent whole, soon after it has been placed. */
export function send(order: StoredDocument & { lines: OrderLine[] }) {
  const load = () => {
    if (isAgreed(order)) for (const line of order.lines) line.sentQuantity = line.quantity
  }
  setTimeout(load, LOADING_MS).unref()
}

export interface PlacedOrder {
  id: string
  creator: string
  createTime: number
  lines: OrderLine[]
}

/** The documents with which the store and the suppliers deliver an order. */
export function deliveriesOf({ id, creator, createTime, lines }: PlacedOrder) {
  const fromStore = lines.filter(({ supplierId }) => !supplierId)
  const bought = lines.filter(({ supplierId }) => supplierId)
  const brought = deliveryOf(bought)
  const purchase = { purchaseOrderNo: `CG${id}`, purchasePersonnel: creator, purchaseTime: createTime }
  return {
    outboundOrders: fromStore.length
      ? [{ outboundOrderNo: `CK${id}`, statusName: deliveryOf(fromStore) ? '已出库' : '待出库', createTime }]
      : [],
    purchaseOrders: bought.length ? [{ ...purchase, status: brought >= PART_SIGNED ? 400 : brought ? 300 : 200 }] : [],
  }
}

/** Where a site's materials go, and who takes them there. */
export function deliveryTo(db: Database, site: Project, at: number) {
  const customer = customerOf(db, site.customerId)
  const manager = teamMembers(db).find(
    (member) => member.projectId === site.id && member.userType === 'PROJECT_MANAGER',
  )!
  return {
    receiver: manager.userName,
    receiverTel: manager.userPhone,
    receiverRegion: customer.region,
    receiverAddress: customer.houseProjectName + customer.houseNum,
    expectedDeliveryTime: new Date(at + DELIVERY_DAYS * DAY_MS).setHours(0, 0, 0, 0),
  }
}

export const regionText = (id?: string) => regions.find((region) => region.id === id)?.parentIdsName.replaceAll('.', '')
