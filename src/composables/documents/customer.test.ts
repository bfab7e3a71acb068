/*
 * Runs a customer's file through the form and back: which message comes up first for incomplete
 * input, how rooms are written, and what is sent. Form, required checks and customer checks are
 * combined here as a save would need them.
 */
import { expect, it } from 'vitest'
import { requiredChecks } from '../forms/requiredFields'
import { customerChecks, customerFields, toCustomerForm, toCustomerRequest, type CustomerForm } from './customer'

const complete = { name: '顾晓晨', tel: '13800007777' }
const context = { dictionary: () => [], owner: {}, hasFixedSource: false, tags: [], secondarySources: [], location: [] }
/**
 * Required fields are checked before the phone format, so an empty form complains about the name.
 * An empty result means that everything passed.
 */
function problemOf(fields: Partial<CustomerForm>) {
  const doc = toCustomerForm(fields)
  const checks = [...requiredChecks(customerFields(doc, context), doc), ...customerChecks(doc)]
  return checks.find(([passed]) => !passed)?.[1] ?? ''
}

it.each<[Partial<CustomerForm>, string]>([
  [{}, '姓名不能为空'],
  [{ name: '顾晓晨' }, '手机号码不能为空'],
  [{ ...complete, tel: '12800007777' }, '手机号码格式不正确'],
  [{ ...complete, tel: '138****7777' }, ''],
  [{ ...complete, customerSource: '200' }, '客户来源备注不能为空'],
  [{ ...complete, customerSource: '103' }, '第三方推荐人不能为空'],
  [{ ...complete, customerSource: '103', thirdReferee: '王芳' }, '第三方推荐公司不能为空'],
  [{ ...complete, customerDemand: 'soft,customization' }, '意向品牌品类不能为空'],
  [{ ...complete, customerDemand: 'soft,customization', brandCategorys: 'muya-chugui' }, ''],
])('finds in %o: "%s"', (fields, problem) => {
  expect(problemOf(fields)).toBe(problem)
})

// An empty description is written with all five kinds at 0. One that names two kinds keeps to
// those two, and the missing number becomes 0.
it.each([
  ['', 'bedroom-0,livingroom-0,restroom-0,kitchen-0,balcony-0'],
  ['livingroom-2,bedroom-', 'livingroom-2,bedroom-0'],
])('writes the rooms "%s" as "%s"', (houseTypeDescription, written) => {
  expect(toCustomerRequest(toCustomerForm({ houseTypeDescription })).houseTypeDescription).toBe(written)
})

it('sends of a stored file what it edits, with all that the file lacks', () => {
  // The budget is a number here, although the form holds text, to show that it is converted.
  // `serviceNode` isn't part of the form and must not be sent.
  const file = { id: '7', ...complete, tagIds: '2,5', customerBudget: 3 as never, serviceNode: 'n_baojia' }
  const request = toCustomerRequest(toCustomerForm(file))
  expect(request).toMatchObject({ id: '7', tagIds: ['2', '5'], customerBudget: '3', houseTypeAttachmentList: [] })
  expect(request).not.toHaveProperty('serviceNode')
})
