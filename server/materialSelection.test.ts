// @vitest-environment node
import { beforeAll, expect, it } from 'vitest'
import type { CustomerMaterial } from '../src/api/selection.ts'
import { customers } from './data/customers.ts'
import { Group } from './index.ts'
import { MANAGER, TestClient } from './testClient.ts'

const [company] = new Group('').databases
/**
 * These records are made here from a separate `Group`, and the tests send their ids to the
 * client's service. That works only as long as both come up with the same customers.
 */
const files = customers(company!)
/**
 * The manager's phone number is also that of a customer, so the person logged in counts as the
 * owner of this one file.
 */
const owner = files.find(({ tel }) => tel === MANAGER)!

/**
 * One client serves all tests of this file, so what one test changes is still there for the next.
 */
const client = new TestClient()
beforeAll(() => client.logIn(MANAGER))

const listOf = async (customerId: string, filters = {}) =>
  (await client.post<CustomerMaterial[]>('/customer/material/list', { customerId, ...filters })).data
/**
 * The list is a tree of spaces, categories and materials. This collects the third level, and a
 * missing `children` counts as empty.
 */
const materialsIn = (spaces: CustomerMaterial[]) =>
  spaces.flatMap(({ children = [] }) => children.flatMap((category) => category.children ?? []))
const makeFinal = (customerId: string, materialSelectFinalDraft = 'FINAL_DRAFT') =>
  client.post('/customer/material/updateFinalDraft', { customerId, materialSelectFinalDraft })
const sign = (businessId: string) =>
  client.post('/signature/submit', {
    businessId,
    businessType: 'CUSTOMER_SIGNATURE_MATERIAL',
    signaturePicture: { path: 'signature.png' },
  })
const signatureOf = async (businessId: string) => (await client.get('/signature/getSignature', { businessId })).data

it('lets only the owner sign, and only a final list, which then stays as it is', async () => {
  const [space] = await listOf(owner.id)
  const [category] = space!.children!
  expect((await sign(owner.id)).message).toBe('选材清单还不是终稿，不能签字')
  await makeFinal(owner.id)
  expect((await client.post('/customer/material/delete', { id: category!.id })).status).toBe(false)
  // This customer's list is already final, so the refusal below can only be due to who signs and
  // not to the state of the list.
  const other = files.find(({ id, materialSelectFinalDraft }) => id !== owner.id && materialSelectFinalDraft)!
  expect((await sign(other.id)).message).toBe('非业主本人无权确认')
  expect((await sign(owner.id)).status).toBe(true)
  expect(await signatureOf(owner.id)).toMatchObject({ path: 'signature.png' })
  // Going back to a draft discards the signature and lifts the lock, so the deletion that was
  // refused above now succeeds.
  await makeFinal(owner.id, 'DRAFT')
  expect(await signatureOf(owner.id)).toBeNull()
  expect((await client.post('/customer/material/delete', { id: category!.id })).status).toBe(true)
})

it('keeps what is added and finds it again', async () => {
  const { id: customerId } = files.find(({ materialSelectStatus }) => !materialSelectStatus)!
  expect((await client.get('/customer/material/firstClickInit', { customerId })).data).toMatchObject({ type: 1 })
  const place = { customerId, personalizedType: 'MATERIAL_PACKAGE' }
  const material = {
    materialCategoryBaseDataId: 'materialCategory_1',
    materialCategoryName: '瓷砖',
    materialId: 'materialCategory_1_1',
    remark: '铺满',
  }
  const kitchen = { spaceBaseDataId: 'root_erp_space_chufang', spaceName: '厨房' }
  // The same space may be named twice.
  const added = { ...place, spaceList: [kitchen, kitchen], materialCategoryList: [material] }
  await client.post('/customer/material/batchSaveSpaceCategoryMaterial', added)
  // The kitchen is saved once more, this time by name without a base id. The list below still
  // holds a single kitchen with one category and one material.
  await client.post('/customer/material/saveSpace', [{ ...place, space: '厨房', spaceBaseDataId: '' }])
  const spaces = await listOf(customerId)
  expect(spaces).toMatchObject([
    { space: '厨房', children: [{ materialCategory: '瓷砖', children: [{ remark: '铺满' }] }] },
  ])
  // The default only keeps the destructuring from throwing when no material is found; the next
  // expectation then reports the failure.
  const [{ id } = { id: '' }] = materialsIn(spaces)
  expect((await client.get('/customer/material/info', { id })).data).toMatchObject({ space: '厨房', quantity: 1 })
  expect(await listOf(customerId, { searchKeyWord: '没有' })).toEqual([])
  // This word occurs nowhere in what was sent above, so the search has to look into the data of
  // the material itself too.
  expect(materialsIn(await listOf(customerId, { searchKeyWord: '大理石' }))).toHaveLength(1)
})

it('tells how far the orders of what was selected have got', async () => {
  const lists = await Promise.all(files.slice(-20).map(({ id }) => listOf(id)))
  const states = new Set(lists.flatMap(materialsIn).map(({ orderStatusDesc }) => orderStatusDesc))
  // Among the last twenty customers there must be materials without any order state and others
  // that are fully signed for. Further states are allowed.
  expect([...states]).toEqual(expect.arrayContaining([undefined, '全部签收']))
})
