// @vitest-environment node
import { expect, it } from 'vitest'
import type { Material, MaterialAttributes, TemplateSpace } from '../src/api/material.ts'
import { MANAGER, TestClient } from './testClient.ts'

const page = { pageNo: 1, pageSize: 20, status: 'ENABLE' }
const TILES = 'materialCategory_1'

it('finds by every attribute that it offers for a category', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const find = async (filter: object) =>
    (await client.post<{ records: Material[]; total: number }>('/material/selectPage', { ...page, ...filter })).data
  // The total of the whole category is the measure for each filter below. It counts all matches
  // and not just the twenty on a page.
  const { total: all } = await find({ categoryId: TILES })
  expect(all).toBeGreaterThan(1000)

  const { data: offered } = await client.post<MaterialAttributes>('/material/getMaterialAttrByCategory', {
    categoryId: TILES,
  })
  // The keys are the names of the filter fields and of the material's own fields, so one loop can
  // both ask by them and check the result.
  for (const [field, values] of Object.entries({
    brand: offered.brandList!,
    spec: offered.specList!,
    color: offered.colorList!,
    material: offered.materialList!,
    producer: offered.producerList!,
  })) {
    const { records, total } = await find({ categoryId: TILES, [field]: values.at(-1)! })
    // A filter that the service ignored would return the full total, so it has to be smaller. The
    // field name is passed along to show which attribute failed.
    expect(total, field).toBeLessThan(all)
    // The records must all have the value asked for. An empty page gives an empty set and fails,
    // so every offered value tried here must really occur.
    expect(new Set(records.map((material) => material[field as 'brand'])), field).toEqual(new Set([values.at(-1)]))
  }
  expect((await find({ keyword: 'LY1101' })).records.map(({ model }) => model)).toEqual(['LY1101'])
  expect((await find({ typeList: ['gift'], keyword: '' })).records.every(({ type }) => type === 'gift')).toBe(true)
})

it('narrows a template without leaving empty rooms', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const [template] = (await client.get('/material/template/getLocalTemplate')).data
  const { data: rooms } = await client.post<TemplateSpace[]>('/material/template/item/list', {
    templateId: template.id,
    materialCategory: '瓷砖',
    brand: '匠禾',
  })
  // Rooms without a matching material must be gone, and the others keep their order.
  expect(rooms.map(({ space }) => space)).toEqual(['客厅', '餐厅', '厨房', '主卫', '阳台'])
  const categories = rooms.flatMap(({ children = [] }) => children)
  // The optional length also turns down a category that is left with no materials after narrowing.
  expect(categories.every(({ materialCategory, children }) => materialCategory === '瓷砖' && children?.length)).toBe(
    true,
  )
})
