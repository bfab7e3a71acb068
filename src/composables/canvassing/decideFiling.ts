import type { Household } from '@/api/canvassing'
import type { Filing, OwnerForm } from '../documents/household'
import { isMasked, revealPhone } from '../record/revealPhone'

/**
 * How the owner is to be saved; null when not at all. Whoever is newly filed as a customer may be on file already,
 * which `ask` finds out.
 */
export async function decideFiling(
  { id, buildingId, whetherFiling }: Household,
  owner: OwnerForm,
  ask: (tel: string, buildingId?: string) => Promise<Filing | null>,
) {
  const isFiled = owner.whetherFiling === '1'
  if (!isFiled || whetherFiling === '1') return { whetherFiling: isFiled ? '1' : '0' } satisfies Filing
  if (isMasked(owner.tel)) owner.tel = (await revealPhone({ realestateCustomerId: id })) ?? owner.tel
  if (isMasked(owner.tel)) return null
  const filing = await ask(owner.tel, buildingId)
  if (filing?.whetherFiling === '0' && !filing.cCustomerId) owner.whetherFiling = '0'
  return filing
}
