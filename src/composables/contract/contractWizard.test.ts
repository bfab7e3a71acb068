import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { push } from '@/core/navigation'
import { openContractWizard, phoneForWizard } from './contractWizard'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const HOUSE = { houseProjectName: '运河宸园', address: '湖墅南路186号', houseNum: '2幢' }

beforeEach(() => setActivePinia(createPinia()))

it('tells the wizard a phone number that its address only names masked', () => {
  void openContractWizard(HOUSE, { customerId: '7', customerTel: '13812345678' })
  const query = { customerId: '7', customerTel: '138****5678', projectAddress: '湖墅南路186号2幢' }
  expect(push).toHaveBeenLastCalledWith('electronic-contract', query)
  expect(phoneForWizard(query)).toBe('13812345678')
  expect(phoneForWizard(query), 'after a reload').toBe('138****5678')
})

it('takes no number that was meant for another customer', () => {
  void openContractWizard(HOUSE, { customerId: '7', customerTel: '13812345678' })
  expect(phoneForWizard({ customerId: '8', customerTel: '139****0000' })).toBe('139****0000')
  void openContractWizard(HOUSE, { customerId: '7', customerTel: '13812345678' })
  expect(phoneForWizard({ customerId: '8' })).toBe('')
})
