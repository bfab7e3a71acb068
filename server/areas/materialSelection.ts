/*
 * Manages the tree of materials that a customer selects: spaces hold categories, and categories
 * hold materials. Reading filters the tree and dresses its nodes with material data and order
 * state. Changes reach the tree through draftOf, directly or by way of nodeOf, which refuses them
 * once the list is final. Adding, deleting, clearing and switching templates call settleOrders
 * after the tree has changed. What stands on an order restricts what may still be changed.
 */
import type { CustomerMaterial, PersonalizedType, SelectionQuery } from '../../src/api/selection.ts'
import { ALL_SELECTED, customerOf, SOME_SELECTED } from '../data/customers.ts'
import { findMaterial, showMaterial } from '../data/materials.ts'
import { findSelected, selectionBy, type FoundNode, type Selection, type SelectionNode } from '../data/selections.ts'
import { materialTemplates, packages } from '../data/materialTemplates.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import type { ChosenMaterial } from '../documents/chosenMaterials.ts'
import { isStanding } from '../documents/orderLines.ts'
import { orderOf, ordersOf, settleOrders } from '../documents/orderableMaterials.ts'
import { statusOf, statusText } from '../documents/saleOrders.ts'
import { mentions } from '../filters.ts'
import { pageOf, Refusal, type Call, type Service } from '../service.ts'
import { forgetSignature } from './signatures.ts'

/** A final list is what the owner signs and what is ordered: it changes no more. */
function draftOf(db: Database, customerId: string) {
  if (customerOf(db, customerId).materialSelectFinalDraft) throw new Refusal('选材清单已是终稿，请取消终稿后再修改')
  return selectionBy(db, customerId)
}

/**
 * Looks a node up in any customer's selection and, unless told otherwise, checks that the
 * selection is still a draft. Readers pass false, so a final list can still be shown.
 */
function nodeOf(db: Database, id = '', mayChange = true): FoundNode {
  const found = findSelected(db, id)
  if (!found) throw new Refusal('选材数据不存在或已删除')
  if (mayChange) draftOf(db, found.selection.customerId)
  return found
}

const changedBy = ({ name }: Staff) => ({ updater: name, updateTime: Date.now() })

/**
 * Spaces and categories carry no materialId, which is how the levels are told apart here.
 */
const isMaterial = (node: SelectionNode): node is SelectionNode & ChosenMaterial => !!node.materialId

/** The order that holds a material. */
function orderState(db: Database, node: SelectionNode) {
  const order = isMaterial(node) && orderOf(db, node)
  if (!order) return {}
  const status = statusOf(order)
  // An order without an orderTime of its own shows its createTime. The default needs createTime to
  // be taken out before it.
  const { creator: orderCreator, createTime, orderTime = createTime } = order
  return { orderStatus: status, orderStatusDesc: statusText(status), orderCreator, orderTime }
}

type Told = Pick<CustomerMaterial, 'customerId' | 'personalizedType' | 'parentId'>

function showNode(db: Database, node: SelectionNode, told: Told): CustomerMaterial {
  // What is told comes last and wins over the node's own fields. Children are kept apart, so a
  // material is shown without them.
  const { children, ...fields } = { ...node, ...told }
  if (!node.materialId) {
    // The customer and group pass down unchanged, while parentId becomes the id of the node just
    // above.
    const below = { ...told, parentId: node.id }
    return { ...fields, children: children.map((child) => showNode(db, child, below)) }
  }
  const material = showMaterial(findMaterial(node.materialId))
  const isInThePackage = !!node.templateId
  // A material that came with a template is part of the package and costs no extra; any other
  // keeps its own price difference.
  const makeUpPrice = isInThePackage ? 0 : material.makeUpPrice
  const materialCO = { ...material, makeUpPrice, catalogName: `主材/${material.categoryName}` }
  return { ...fields, materialCO, makeUpPrice, isInThePackage, ...orderState(db, node) }
}

/** What is left of the tree when only some of it is asked for. */
function filtered({ spaces }: Selection, { space, materialCategory, brand, searchKeyWord }: SelectionQuery) {
  // Called only for the children of categories, which are materials, so the id is there.
  const isMeant = ({ materialId }: SelectionNode) => {
    const material = findMaterial(materialId!)
    return (!brand || material.brand === brand) && mentions([material.name, material.model], searchKeyWord ?? '')
  }
  const named = spaces.filter((node) => !space || node.space === space)
  // With nothing asked about categories or materials, spaces are returned whole, including empty
  // ones.
  if (!materialCategory && !brand && !searchKeyWord) return named
  return named.flatMap((node) => {
    const categories = node.children.flatMap((category) => {
      if (materialCategory && category.materialCategory !== materialCategory) return []
      const children = category.children.filter(isMeant)
      // An empty category stays only if neither brand nor keyword was asked for. Returning []
      // makes flatMap drop the entry, and the spread copies the category, so the stored tree keeps
      // its children.
      return children.length || (!brand && !searchKeyWord) ? { ...category, children } : []
    })
    // A space left without categories disappears from the answer as well.
    return categories.length ? { ...node, children: categories } : []
  })
}

/** Whether something of it stands on an order, or on what completes one, however far that has got. */
const isOrdered = (db: Database, node: SelectionNode): boolean =>
  isMaterial(node) ? ordersOf(db, node).some(isStanding) : node.children.some((child) => isOrdered(db, child))

function readArea(rest: Service) {
  rest.post<SelectionQuery>('/customer/material/list', ({ input, db }) => {
    const { id: customerId } = customerOf(db, input.customerId)
    return filtered(selectionBy(db, customerId), input).map((space) =>
      showNode(db, space, { customerId, personalizedType: space.personalizedType }),
    )
  })
  rest.get('/customer/material/info', ({ input, db }) => {
    const { node, parents, selection } = nodeOf(db, input.id, false)
    // Parents run from the space downwards: none for a space, one for a category, two for a
    // material. So only a material gets the names of its space and category added below.
    const [space, category] = parents
    return {
      ...showNode(db, node, {
        customerId: selection.customerId,
        personalizedType: (space ?? node).personalizedType,
        parentId: parents.at(-1)?.id,
      }),
      ...(category && { space: space!.space, materialCategory: category.materialCategory }),
    }
  })
}

/** The template's spaces with their categories, in which nothing has been chosen yet. */
const emptyTree = (db: Database, templateId: string, user: Staff, personalizedType: PersonalizedType) =>
  materialTemplates
    .find(({ id }) => id === templateId)!
    .spaces.map(({ id: templateSpaceId, space, spaceBaseDataId, children: categories = [] }): SelectionNode => {
      const children = categories.map(({ id, materialCategory, materialCategoryBaseDataId }): SelectionNode => {
        // The template's id is kept beside a new one, because the same template can fill the lists
        // of several customers.
        const category = { materialCategory, materialCategoryBaseDataId, templateCategoryId: id }
        return { id: db.newId(), ...category, children: [], ...changedBy(user) }
      })
      const node = { id: db.newId(), personalizedType, space, spaceBaseDataId, templateSpaceId, templateId }
      return { ...node, children, ...changedBy(user) }
    })

function templateArea(rest: Service) {
  rest.get('/customer/material/firstClickInit', ({ input, db }) => {
    const { templateId, spaces } = selectionBy(db, customerOf(db, input.customerId).id)
    // The type is 1 only while there is neither a template nor a space.
    return { templateId, type: templateId || spaces.length ? 0 : 1 }
  })
  rest.post<{ customerId: string; templateId: string; schemeTemplateId: string }>(
    '/customer/material/switchTemplate',
    ({ input, db, user }) => {
      const { customerId, templateId, schemeTemplateId } = input
      // Has to come before emptyTree, which takes for granted that the template exists.
      if (!materialTemplates.some(({ id }) => id === templateId)) throw new Refusal('选材模板不存在')
      const selection = draftOf(db, customerId)
      // Switching replaces all spaces, so a single ordered material anywhere in the tree blocks
      // it.
      if (selection.spaces.some((space) => isOrdered(db, space)))
        throw new Refusal('清单中有已下单的物料，不能切换模板')
      const spaces = emptyTree(db, templateId, user, 'MATERIAL_PERSONALIZED')
      Object.assign(selection, { templateId, schemeTemplateId, spaces })
      settleOrders(db, customerId)
      customerOf(db, customerId).materialSelectStatus = SOME_SELECTED
    },
  )
  rest.post<{ customerId: string }>('/customer/material/cleared', ({ input, db }) => {
    const selection = draftOf(db, input.customerId)
    if (selection.spaces.some((space) => isOrdered(db, space))) throw new Refusal('清单中有已下单的物料，不能清空')
    Object.assign(selection, { templateId: '', spaces: [] })
    settleOrders(db, input.customerId)
  })
  rest.get('/customer/material/schemeTemplate/info', ({ input, db }) =>
    packages.find(({ id }) => id === selectionBy(db, input.businessId!).schemeTemplateId),
  )
  rest.get('/quotation/template/page', ({ input }) => pageOf(packages, input))
}

type NewSpace = Pick<SelectionNode, 'space' | 'spaceBaseDataId' | 'personalizedType'> & { customerId: string }
type NewCategory = Pick<SelectionNode, 'materialCategory' | 'materialCategoryBaseDataId' | 'parentId'>

/** The space of that name in that group; who adds it twice means the same one. */
function spaceFor({ db, user }: Call<unknown>, added: NewSpace) {
  const { customerId, personalizedType, space, spaceBaseDataId } = added
  const { spaces } = draftOf(db, customerId)
  // The same name may occur once in each group, so both are compared. The base data id plays no
  // part.
  const known = spaces.find((node) => node.personalizedType === personalizedType && node.space === space)
  if (known) return known
  const node = { id: db.newId(), personalizedType, space, spaceBaseDataId, children: [], ...changedBy(user) }
  spaces.push(node)
  // Only a newly added space sets the status; finding a known one changes nothing.
  customerOf(db, customerId).materialSelectStatus = SOME_SELECTED
  return node
}

/**
 * Finds the category by name within its parent, or creates it. It doesn't check for a final list
 * itself: callers get the parent from nodeOf or spaceFor, which do.
 */
function categoryFor({ db, user }: Call<unknown>, parent: SelectionNode, added: NewCategory): SelectionNode {
  const { materialCategory, materialCategoryBaseDataId } = added
  const known = parent.children.find((node) => node.materialCategory === materialCategory)
  if (known) return known
  const node = { id: db.newId(), materialCategory, materialCategoryBaseDataId, children: [], ...changedBy(user) }
  parent.children.push(node)
  return node
}

/** Adds a material as the app sends it; that it is on an order is nothing to be told. */
function addMaterial(
  { db, user }: Call<unknown>,
  category: SelectionNode,
  customerId: string,
  sent: Partial<CustomerMaterial>,
) {
  // Only these fields are taken over, so prices or order states sent along are dropped. A missing
  // quantity counts as 1.
  const { materialId = '', quantity = 1, remark = '', templateId, packageId, packageName, isPackage } = sent
  if (!findMaterial(materialId)) throw new Refusal('物料不存在')
  const from = { templateId: templateId || undefined, packageId, packageName, isPackage }
  category.children.push({
    id: db.newId(),
    customerId,
    type: 2,
    materialId,
    quantity,
    remark,
    ...from,
    children: [],
    ...changedBy(user),
  })
  settleOrders(db, customerId)
}

function addArea(rest: Service) {
  rest.post<NewSpace[]>('/customer/material/saveSpace', (call) => {
    for (const space of call.input) spaceFor(call, space)
  })
  rest.post<NewCategory[]>('/customer/material/saveMaterialCategory', (call) => {
    // Each category names its own parent, so one request can fill several spaces.
    for (const category of call.input) categoryFor(call, nodeOf(call.db, category.parentId).node, category)
  })
  rest.post<CustomerMaterial[]>('/customer/material/saveMaterial', (call) => {
    for (const material of call.input) {
      const { node, selection } = nodeOf(call.db, material.parentId)
      addMaterial(call, node, selection.customerId, material)
    }
  })
  // The whole group comes back with what is new in it; what was known keeps its place on orders.
  rest.post<{ customerId: string; customerMaterialList: CustomerMaterial[] }>(
    '/customer/material/batchSave',
    (call) => {
      // Checked up front, so a final list is refused even when nothing new is sent.
      draftOf(call.db, call.input.customerId)
      // Walks down the sent tree: a child with an id is known and only searched for new ones below
      // it, while a child without an id is added to the node above. Changed fields of known nodes
      // are ignored.
      const add = (sent: CustomerMaterial) => {
        const { node } = nodeOf(call.db, sent.id)
        for (const child of sent.children ?? []) {
          if (child.id) add(child)
          else addMaterial(call, node, call.input.customerId, child)
        }
      }
      call.input.customerMaterialList.forEach(add)
    },
  )
  rest.post<{
    customerId: string
    personalizedType: PersonalizedType
    spaceList: { id?: string; spaceBaseDataId: string; spaceName: string }[]
    materialCategoryList: {
      materialCategoryBaseDataId: string
      materialCategoryName: string
      materialId: string
      remark: string
    }[]
  }>('/customer/material/batchSaveSpaceCategoryMaterial', (call) => {
    const { customerId, personalizedType, spaceList, materialCategoryList } = call.input
    const spaces = spaceList.map(({ spaceBaseDataId, spaceName: space }) =>
      spaceFor(call, { customerId, personalizedType, space, spaceBaseDataId }),
    )
    // Spaces sent twice under one name resolve to the same node, and the Set visits it once. Each
    // space gets the full list: 2 spaces and 3 different materials make up to 6 entries.
    for (const space of new Set(spaces)) {
      for (const { materialCategoryBaseDataId, materialCategoryName, materialId, remark } of materialCategoryList) {
        const category = { materialCategoryBaseDataId, materialCategory: materialCategoryName }
        const node = categoryFor(call, space, category)
        // Sending the same choice again adds no second copy to the category.
        if (!node.children.some((child) => child.materialId === materialId))
          addMaterial(call, node, customerId, { materialId, remark })
      }
    }
  })
}

function changeArea(rest: Service) {
  rest.post<Pick<CustomerMaterial, 'id' | 'remark' | 'quantity' | 'proofOfOrderAttachments'>>(
    '/customer/material/update',
    ({ input, db, user }) => {
      const { id, remark, quantity = 0, proofOfOrderAttachments } = input
      // Written as a negation so that NaN is refused too, which a plain "less than 0" would let
      // through. Zero is allowed, and a missing quantity counts as zero.
      if (!(quantity >= 0)) throw new Refusal('下料数量不能小于0')
      const { node } = nodeOf(db, id)
      // Remark and attachments may change even on an ordered material; only a different quantity
      // is held back.
      if (quantity !== node.quantity) {
        if (isOrdered(db, node)) throw new Refusal('该物料已下单，不能修改数量')
        // The reckoned figure belonged to the old quantity, so it goes when that changes.
        node.reckonedQuantity = undefined
      }
      Object.assign(node, { remark, quantity, proofOfOrderAttachments }, changedBy(user))
    },
  )
  rest.post<{ id: string; remark: string }>(
    '/customer/material/updateMaterialCategoryRemark',
    ({ input, db, user }) => {
      Object.assign(nodeOf(db, input.id).node, { remark: input.remark }, changedBy(user))
    },
  )
  rest.post<{ id: string; materialId: string }>('/customer/material/replaceMaterial', ({ input, db, user }) => {
    const { node } = nodeOf(db, input.id)
    if (!findMaterial(input.materialId)) throw new Refusal('物料不存在')
    // Stricter than isOrdered: any order found for the material blocks the exchange, even one that
    // no longer stands.
    if (isMaterial(node) && ordersOf(db, node).length) throw new Refusal('该物料已下单，不能变更')
    const { materialId } = input
    // Without its templateId the new material no longer counts as part of the package, so showNode
    // charges its price difference.
    Object.assign(node, { materialId, templateId: undefined, wasOrdered: undefined }, changedBy(user))
  })
  rest.post<{ id: string }>('/customer/material/delete', ({ input, db }) => {
    const { node, parents, selection } = nodeOf(db, input.id)
    // For a space or category this looks through everything below it, since deleting takes the
    // whole branch along.
    if (isOrdered(db, node)) throw new Refusal('已下单的物料不能删除')
    // A space has no parent node, so its siblings are the selection's own spaces.
    const siblings = parents.at(-1)?.children ?? selection.spaces
    // indexOf compares by identity, so the node must be the very object in the tree, not a copy.
    siblings.splice(siblings.indexOf(node), 1)
    settleOrders(db, selection.customerId)
  })
  rest.post<{ customerId: string; materialSelectFinalDraft: 'FINAL_DRAFT' | 'DRAFT' }>(
    '/customer/material/updateFinalDraft',
    ({ input, db }) => {
      // Doesn't go through draftOf, which would refuse to turn a final list back into a draft.
      const customer = customerOf(db, input.customerId)
      const isFinal = input.materialSelectFinalDraft === 'FINAL_DRAFT'
      customer.materialSelectFinalDraft = isFinal ? 1 : 0
      customer.materialSelectStatus = isFinal ? ALL_SELECTED : SOME_SELECTED
      // The owner has signed that list, not the one to come.
      if (!isFinal) forgetSignature(db, customer.id)
    },
  )
}

/** What owners select for their homes. */
export function materialSelectionArea(rest: Service) {
  readArea(rest)
  templateArea(rest)
  addArea(rest)
  changeArea(rest)
}
