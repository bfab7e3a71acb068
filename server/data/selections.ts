import type { CustomerMaterial, PersonalizedType } from '../../src/api/selection.ts'
import { groupRows } from '../../src/core/groups.ts'
import { collection, type Database } from '../database.ts'
import { quantitiesOf } from '../documents/orderLines.ts'
import { saleOrders } from '../documents/saleOrders.ts'
import type { Random } from '../random.ts'
import { customers, firstGuideOf, NONE_SELECTED, type Customer } from './customers.ts'
import { requirementOf } from './demands.ts'
import { findMaterial, usualQuantity } from './materials.ts'
import { materialTemplates, packages } from './materialTemplates.ts'

const DAY_MS = 86_400_000
/** So long after the first visit an owner has begun to choose. */
const CHOSEN_AFTER = 24
const NEVER_IN_PACKAGES = ['灯具', '窗帘']

/** A node as it is kept: what its material is like, and whether that has been ordered, follows from elsewhere. */
export interface SelectionNode extends CustomerMaterial {
  children: SelectionNode[]
  /** Orders that are older than the selection name the material alone. */
  wasOrdered?: boolean
  /** How much was chosen, where another quantity is ordered: the cost control reckons with this one. */
  reckonedQuantity?: number
}

export interface Selection {
  customerId: string
  templateId: string
  /** The package that the customer has bought. */
  schemeTemplateId: string
  spaces: SelectionNode[]
}

type Chosen = Pick<SelectionNode, 'wasOrdered'> & {
  materialId: string
  quantity: number
}

/** What has been ordered for the customer, by the names of the categories. */
function orderedBy(db: Database, customerId: string) {
  const lines = saleOrders(db).flatMap((order) => (order.customerId === customerId ? order.lines : []))
  const chosen = [...quantitiesOf(lines)].map(([materialId, quantity]): Chosen => ({
    materialId,
    quantity,
    wasOrdered: true,
  }))
  const groups = groupRows(chosen, ({ materialId }) => findMaterial(materialId).category)
  return new Map(groups.map(({ key, rows }) => [key, rows]))
}

function selectionFor(db: Database, random: Random, customer: Customer): Selection {
  const { id: customerId, materialSelectFinalDraft, createTime } = customer
  const { name: updater } = firstGuideOf(db, customer)
  const hasPackage = requirementOf(customer) === 'overall'
  const template = random.pick(materialTemplates)
  const combo = packages.find(({ materialSelectTemplateId }) => materialSelectTemplateId === template.id)!
  const ordered = orderedBy(db, customerId)
  /** Nothing is left to be chosen for a home that is done. */
  const isBuilt = customer.customerStatus === 'customer_finish'
  const isOrdered = new Set([...ordered.values()].flat().map(({ materialId }) => materialId))
  const updated = { updater, updateTime: Math.min(createTime + CHOSEN_AFTER * DAY_MS, Date.now()) }
  const groupOf = (category: string): PersonalizedType =>
    hasPackage && !NEVER_IN_PACKAGES.includes(category) ? 'MATERIAL_PACKAGE' : 'MATERIAL_PERSONALIZED'

  function material(id: string, { materialId, quantity, wasOrdered }: Chosen, isOffered: boolean): SelectionNode {
    const isPackage = groupOf(findMaterial(materialId).category) === 'MATERIAL_PACKAGE'
    return {
      id,
      customerId,
      type: 2,
      materialId,
      quantity,
      wasOrdered,
      remark: random.chance(0.15) ? '请与样板核对色号' : '',
      ...(isOffered && { templateId: template.id }),
      ...(isPackage && { packageId: combo.id, packageName: combo.comboName, isPackage: 1 as const }),
      children: [],
      ...updated,
    }
  }

  /** A draft still has gaps; now and then the owner buys something elsewhere. */
  function choose(category: string, offered: string[]): Chosen[] {
    const known = ordered.get(category)
    ordered.delete(category)
    if (known || isBuilt) return known ?? []
    if (!materialSelectFinalDraft && random.chance(0.4)) return []
    const open = offered.filter((id) => !isOrdered.has(id))
    const materialId = random.pick(open.length ? open : offered)
    return [{ materialId, quantity: usualQuantity(random, findMaterial(materialId)) }]
  }

  const spaces = template.spaces.flatMap(
    ({ id: templateSpaceId, space, spaceBaseDataId, children: categories = [] }, place) => {
      const all = categories.map(({ id: templateCategoryId, children = [], ...category }, index): SelectionNode => {
        const id = `${customerId}5${place + 1}${index + 1}`
        const offered = children.map(({ materialCO }) => materialCO!.id)
        const isBoughtElsewhere = !ordered.has(category.materialCategory!) && random.chance(0.06)
        const entries = isBoughtElsewhere ? [] : choose(category.materialCategory!, offered)
        const isOffered = ({ materialId }: Chosen) => offered.includes(materialId)
        return {
          id,
          ...category,
          templateCategoryId,
          remark: isBoughtElsewhere ? '客户外购' : '',
          children: entries.map((entry, number) => material(`${id}${100 + number}`, entry, isOffered(entry))),
          ...updated,
        }
      })
      const chosen = all.filter(({ children, remark }) => !isBuilt || children.length || remark)
      return (['MATERIAL_PERSONALIZED', 'MATERIAL_PACKAGE'] as const).flatMap((personalizedType, group) => {
        const children = chosen.filter(({ materialCategory }) => groupOf(materialCategory!) === personalizedType)
        if (!children.length) return []
        const id = `${customerId}4${place + 1}${group}`
        return {
          id,
          personalizedType,
          space,
          spaceBaseDataId,
          templateSpaceId,
          templateId: template.id,
          children,
          ...updated,
        }
      })
    },
  )
  return { customerId, templateId: template.id, schemeTemplateId: hasPackage ? combo.id : '', spaces }
}

/** What the owners have selected so far. */
export const selections = collection('selections', (db, random) =>
  customers(db)
    .filter(({ materialSelectStatus }) => materialSelectStatus !== NONE_SELECTED)
    .map((customer) => selectionFor(db, random, customer)),
)

/** The customer's selection; the first question begins an empty one. */
export function selectionBy(db: Database, customerId: string) {
  const known = selections(db).find((selection) => selection.customerId === customerId)
  if (known) return known
  const begun: Selection = { customerId, templateId: '', schemeTemplateId: '', spaces: [] }
  selections(db).push(begun)
  return begun
}

export interface FoundNode {
  selection: Selection
  node: SelectionNode
  /** Below the space, and for a material below its category too. */
  parents: SelectionNode[]
}

function within(
  nodes: SelectionNode[],
  id: string,
  parents: SelectionNode[] = [],
): Omit<FoundNode, 'selection'> | null {
  for (const node of nodes) {
    const found = node.id === id ? { node, parents } : within(node.children, id, [...parents, node])
    if (found) return found
  }
  return null
}

export function findSelected(db: Database, id: string): FoundNode | null {
  for (const selection of selections(db)) {
    const found = within(selection.spaces, id)
    if (found) return { selection, ...found }
  }
  return null
}
