/*
 * Covers the fallbacks for contract names, the naming of work types and the test for a complete
 * address. A fake server supplies the dictionary or fails to.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { getContractTypeName, houseInfoGuard } from './projectPanels'
import { workTypeName } from '@/api/workTypes'

// A new store each time, so a dictionary held by one case's store can't answer for the next.
beforeEach(() => setActivePinia(createPinia()))

const type = 'root_erp_customer_contract_type'
/**
 * Renames only contract_decoration, which is also what a missing code stands for; other codes fall
 * through to the built-in name, then to the code itself.
 */
const renamed = ok([{ code: type, children: [{ value: 'contract_decoration', label: '半包合同' }] }])

it.each([
  ['the name that the company gave it', renamed, undefined, '半包合同'],
  ['its usual name', renamed, 'contract_package', '整装合同'],
  ['its usual name without a dictionary', refused(), 'contract_custom', '定制合同'],
  ['its usual name without a network', new Error(), 'contract_custom', '定制合同'],
  ['its code', renamed, 'contract_other', 'contract_other'],
])('calls a type of contract by %s', async (_, answer, code, name) => {
  fakeServer(() => answer)
  expect(await getContractTypeName(code)).toBe(name)
})

it('calls a kind of work as the site is built', () => {
  expect(workTypeName('mugong', 'construction_package')).toBe('木工项目')
  expect(workTypeName('mugong', 'construction_own')).toBe('木工')
  expect(workTypeName('guanlifei')).toBe('')
})

it('knows a house only with all of its address', () => {
  const house = { address: '滨盛路', region: '330108', houseProjectName: '滨盛名庭', houseNum: '15幢' }
  expect([house, { ...house, houseNum: '' }].map(houseInfoGuard)).toEqual([true, false])
})
