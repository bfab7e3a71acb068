/*
 * Checks which address goes to the wizard: the one named with the contract wins, else the house's
 * own, with the house number appended only if the project has a name.
 */
import { expect, it, vi } from 'vitest'
import { push } from '@/core/navigation'
import { openContractWizard } from './contractWizard'

// Everything but push stays real.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const HOUSE = { houseProjectName: '运河宸园', address: '湖墅南路186号', houseNum: '2幢' }
const CUSTOMER = { customerId: '7', customerTel: '13812345678' }

it.each([
  [HOUSE, '', '湖墅南路186号2幢'],
  [{ ...HOUSE, houseProjectName: '' }, '', '湖墅南路186号'],
  [HOUSE, '金华路58号', '金华路58号'],
])('tells the wizard who the customer is and, of %o and "%s", where they live', (house, named, projectAddress) => {
  void openContractWizard(house, { ...CUSTOMER, projectAddress: named })
  expect(push).toHaveBeenLastCalledWith('electronic-contract', { ...CUSTOMER, projectAddress })
})
