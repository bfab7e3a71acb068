import { push, type PageEntry, type PageParams } from '@/core/navigation'
import { useAppStore } from '@/stores/appState'
import { maskPhone } from '../record/revealPhone'

const KEY = 'customerTel'

interface House {
  houseProjectName?: string
  address?: string
  houseNum?: string
}

interface Opening extends PageParams {
  customerTel?: string
  /** That of the house, unless the contract names another one. */
  projectAddress?: string
}

/** Opens the wizard of online contracts. Others may read its address: a phone number stands there masked. */
export function openContractWizard(house: House, { customerTel, projectAddress, ...params }: Opening) {
  const { houseProjectName, address = '', houseNum = '' } = house
  useAppStore().setPageParams(KEY, customerTel)
  return push('electronic-contract', {
    ...params,
    customerTel: maskPhone(customerTel),
    projectAddress: projectAddress || (houseProjectName ? address + houseNum : address),
  })
}

/** The customer's number as the opener had it; masked once the app has been loaded anew. */
export function phoneForWizard({ customerTel = '' }: PageEntry['query']) {
  const known = useAppStore().getPageParams<string>(KEY)
  return known && maskPhone(known) === customerTel ? known : customerTel
}
