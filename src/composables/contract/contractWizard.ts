import { push, type PageEntry, type PageParams } from '@/core/navigation'
import { useAppStore } from '@/stores/appState'
import { maskPhone } from '../record/revealPhone'

const KEY = 'customerTel'

/** Opens the wizard of online contracts. Others may read its address: a phone number stands there masked. */
export function openContractWizard({ customerTel, ...params }: PageParams & { customerTel?: string }) {
  useAppStore().setPageParams(KEY, customerTel)
  return push('electronic-contract', { ...params, customerTel: maskPhone(customerTel) })
}

/** The customer's number as the opener had it; masked once the app has been loaded anew. */
export function phoneForWizard({ customerTel = '' }: PageEntry['query']) {
  const known = useAppStore().getPageParams<string>(KEY)
  return known && maskPhone(known) === customerTel ? known : customerTel
}
