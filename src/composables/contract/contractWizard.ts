import { push, type PageParams } from '@/core/navigation'

interface House {
  houseProjectName?: string
  address?: string
  houseNum?: string
}

interface Opening extends PageParams {
  /** That of the house, unless the contract names another one. */
  projectAddress?: string
}

/** Opens the wizard of online contracts. */
export function openContractWizard(house: House, { projectAddress, ...params }: Opening) {
  const { houseProjectName, address = '', houseNum = '' } = house
  return push('electronic-contract', {
    ...params,
    projectAddress: projectAddress || (houseProjectName ? address + houseNum : address),
  })
}
