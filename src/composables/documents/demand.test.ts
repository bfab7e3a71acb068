/*
 * Runs a stored demand through toDemandForm and toDemandRequest and looks at which records come
 * out to be created, updated or deleted. The cases share one stored kitchen with two doors and
 * vary the questionnaire that is asked, the count of rooms or single values. The last one goes
 * through a table: it builds the fields of the form as well and compares the words of the first
 * check that fails.
 */
import { expect, it } from 'vitest'
import type { CustomerDemand } from '@/api/demand'
import type { CustomerDemandItem } from '@/core/demand/questions'
import { useHouseLocation } from '../customer/useHouseLocation'
import { requiredChecks } from '../forms/requiredFields'
import { demandChecks, demandFields, renewRooms, toDemandForm, toDemandRequest } from './demand'

/**
 * The same requirementType as in the stored record, so the forms made with it keep the stored
 * answers; the case about another questionnaire overrides it.
 */
const asked = { customerId: '7', requirementType: 'part' as const }
const HOUSE = { address: '文一路118号', region: '330106003000', houseProjectName: '蓝庭', houseNum: '2幢' }
/**
 * The demandType of a measure ends in the number of its room: _1 here, _2 for the second bathroom
 * further down.
 */
const KITCHEN = 'CHU_FANG_KONG_JIAN_XIN_XI_1'
const BATHROOM = 'WEI_KONG_JIAN_XIN_XI_1'

/**
 * For the sides of a room sortNum tells length, width and height apart (111, 112, 113). For a door
 * it is the door's place: d1 and d2 share 111, d3 and d4 share 112.
 */
const item = (id: string, demandCode: string, sortNum: number, demandValue: string | number, room = KITCHEN) => ({
  id,
  demandCode,
  demandType: room,
  demandValue,
  sortNum,
})
/**
 * An answer that belongs to no room has its own demandCode as its demandType.
 */
const plain = (id: string, demandCode: string, demandValue = '1') => item(id, demandCode, 0, demandValue, demandCode)

/** A kitchen with two doors, as the server hands it out, and a bathroom that the customer no longer has. */
const stored: Partial<CustomerDemand> = {
  ...HOUSE,
  requirementType: 'part',
  projectTemplateId: '3',
  houseTypeDescription: 'bedroom-3,kitchen-1,restroom-0',
  tagIds: '1,4',
  customerDemandList: [
    plain('a', 'DI_BAN', '0'),
    item('d4', 'MEN_GDONG_KUAN', 112, 900),
    item('d3', 'MEN_GDONG_CHANG', 112, 2200),
    item('d1', 'MEN_GDONG_CHANG', 111, 2100),
    item('d2', 'MEN_GDONG_KUAN', 111, 800),
    item('k1', 'CHU_FANG_KONG_JIAN_CHANG', 111, 3200),
    item('k2', 'CHU_FANG_KONG_JIAN_KUAN', 112, 1900),
    item('b1', 'WEI_FANG_KONG_JIAN_CHANG', 211, 2400, BATHROOM),
  ],
}
const valuesOf = (items: CustomerDemandItem[]) =>
  Object.fromEntries(items.map(({ id, demandCode, demandValue }) => [id ?? demandCode, demandValue]))

it('reads rooms from their measures, and writes back each where it was', () => {
  const form = toDemandForm(stored, asked)
  // The doors come by sortNum, 111 before 112, though the list holds d4 and d3 first. No height is
  // stored, and the room reads 1 for it.
  expect(form.kitchen).toEqual([
    {
      ...{ length: 3200, width: 1900, height: 1 },
      door: [
        { length: 2100, width: 800 },
        { length: 2200, width: 900 },
      ],
      window: [],
    },
  ])
  const request = toDemandRequest(form)
  // The exact match also shows that b1 is left alone: with restroom-0 no bathroom holds it, and it
  // is neither updated here nor deleted below.
  expect(valuesOf(request.updateCustomerDemandList)).toEqual({
    ...{ a: '0', k1: 3200, k2: 1900, d1: 2100, d2: 800, d3: 2200, d4: 900 },
  })
  expect(request.createCustomerDemandList).toMatchObject([
    { demandCode: 'CHU_FANG_KONG_JIAN_GAO', demandType: KITCHEN, demandValue: 1, sortNum: 113 },
  ])
  expect(request).toMatchObject({ deleteCustomerDemandList: [], tagIds: ['1', '4'], projectTemplateId: '3' })
  expect(request).not.toHaveProperty('customerDemandList')
})

it('lets the others move up when an opening is taken out', () => {
  const form = toDemandForm(stored, asked)
  form.kitchen[0]!.door.shift()
  const request = toDemandRequest(form)
  // Ids stay with the place, not with the door: the door of 2200 by 900 is now the first, so its
  // measures go into d1 and d2, and the records of the second place are deleted.
  expect(valuesOf(request.updateCustomerDemandList)).toMatchObject({ d1: 2200, d2: 900 })
  // In the order of the stored list, where d4 stands before d3.
  expect(request.deleteCustomerDemandList).toEqual(['d4', 'd3'])
})

it('saves rooms though nothing else was asked', () => {
  const form = toDemandForm({ ...stored, customerDemandList: [] }, asked)
  form.houseTypeDescription = 'kitchen-0,restroom-2'
  renewRooms(form)
  const types = toDemandRequest(form).createCustomerDemandList.map(({ demandType }) => demandType)
  expect(new Set(types)).toEqual(new Set([BATHROOM, 'WEI_KONG_JIAN_XIN_XI_2']))
})

it('replaces the answers to another questionnaire, but not the rooms of the home', () => {
  const form = toDemandForm({ ...stored, houseArea: '89.5' }, { ...asked, requirementType: 'overall' })
  const request = toDemandRequest(form)
  expect(request.houseTypeDescription).toBe('bedroom-3,livingroom-0,restroom-0,kitchen-1,balcony-0')
  // All of them go, b1 included, because nothing counts as hidden once another questionnaire is
  // asked.
  expect(request.deleteCustomerDemandList).toHaveLength(stored.customerDemandList!.length)
  expect(request.updateCustomerDemandList).toEqual([])
  expect(request.createCustomerDemandList).toHaveLength(22)
  expect(request.createCustomerDemandList[0]).toMatchObject({ demandCode: 'JIAN_ZHU_MIAN_JI', demandValue: 89.5 })
})

it.each<[change: Partial<CustomerDemand>, said: string | undefined]>([
  [{}, undefined],
  [{ projectTemplateId: '' }, '请选择工期预估模板'],
  [{ houseNum: '', customerDemandList: [plain('a', 'DI_BAN', '')] }, '请输入楼栋门牌号'],
  [{ customerDemandList: [{ ...plain('a', 'DI_BAN', ''), demandCodeName: '地板' }] }, '地板不能为空'],
  [{ customerDemandList: [item('k1', 'CHU_FANG_KONG_JIAN_CHANG', 111, 0)] }, '厨房1空间长不能为空'],
  [{ customerDemandList: [item('d1', 'MEN_GDONG_CHANG', 111, 2100)] }, '厨房1空间门洞宽不能为空'],
])('with %o it says %s', (change, said) => {
  const form = toDemandForm({ ...stored, ...change }, asked)
  const location = useHouseLocation({ required: true }).fields(form)
  const fields = demandFields(form, { dictionary: () => [], templates: [], location })
  // The required fields speak before the values: the third row lacks both a house number and an
  // answer, and only the house number is told.
  const failed = [...requiredChecks(fields, form), ...demandChecks(form)].find(([passed]) => !passed)
  expect(failed?.[1]).toBe(said)
})
