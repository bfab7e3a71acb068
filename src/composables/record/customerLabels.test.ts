/*
 * Runs customerLabels against a real app store filled by hand, once with a full customer and once
 * with almost nothing. The store is set up once for the whole module, since the tests only read
 * it.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useAppStore } from '@/stores/appState'
import { customerLabels } from './customerLabels'

const entries = (names: Record<string, string>) => Object.entries(names).map(([value, label]) => ({ label, value }))

setActivePinia(createPinia())
const app = useAppStore()
app.setDecorDictMap({
  root_erp_customer_source: entries({ 103: '第三方推荐', 200: '其他' }),
  root_erp_follow_status: entries({ 0: '待跟进' }),
  root_erp_customer_demand: entries({ soft: '软装', whole: '整装' }),
  root_erp_decoration_styles: entries({ modern: '现代', cream: '奶油风' }),
  root_erp_customer_budget: entries({ 3: '10-20万' }),
})

it('reads a customer’s codes, also those joined in one field', () => {
  const customer = {
    id: '1',
    name: '周女士',
    customerSource: '200',
    customerSourceNotes: '朋友',
    followupStatus: 0,
    customerDemand: 'whole,gone,soft',
    decorationStyles: 'cream,modern',
    customerBudget: '1,3',
    houseTypeDescription: 'bedroom-3,livingroom-2,kitchen',
  }
  // Demands keep the customer's order and lose the unknown "gone", styles follow the dictionary's
  // order, and of the budget "1,3" only the last code counts.
  expect(customerLabels(customer, app)).toMatchObject({
    customerSourceName: '其他-朋友',
    followStatusName: '待跟进',
    customerDemandList: ['整装', '软装'],
    decorationStylesName: '现代,奶油风',
    customerBudgetName: '10-20万',
    houseTypeName: '3室2厅0卫0厨0阳台',
  })
  // The notes are still there but belong to source 200 only; "bedroom-0,kitchen" holds no count
  // above zero, so the house type is unknown.
  const other = customerLabels({ ...customer, customerSource: '103', houseTypeDescription: 'bedroom-0,kitchen' }, app)
  expect([other.customerSourceName, other.houseTypeName]).toEqual(['第三方推荐', '暂无'])
})

it('makes up for a customer of whom little is known', () => {
  expect(customerLabels({ id: '1', name: '' }, app)).toMatchObject({
    followStatusName: '无',
    customerDemandList: [],
    customerSourceName: '',
    houseTypeName: '暂无',
  })
})
