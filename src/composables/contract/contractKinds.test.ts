/*
 * Checks the order of fallbacks for a contract type's name: the label in the company's dictionary,
 * then the built-in name, then the bare code, with a missing code read as contract_decoration.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { getContractTypeName } from './contractKinds'

beforeEach(() => setActivePinia(createPinia()))

const type = 'root_erp_customer_contract_type'
/**
 * The dictionary knows this one code, so the cases for contract_package and contract_other get
 * past it.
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
