import type { QuotaWork } from '@/api/quota'
import type { SchemeSpace } from '@/api/scheme'
import type { ExtraWork } from '@/api/schemeExtras'
import { amountOf } from '@/core/money'

/** Work from the library, with how much of it as it was typed. */
export interface PickedWork extends QuotaWork {
  qty: number | string
}

/** Adds what has been chosen for a room. What was there keeps its quantity and goes only when the user takes it out. */
export function withChosen(picked: PickedWork[], chosen: QuotaWork[], { spaceAreaNum }: SchemeSpace): PickedWork[] {
  const known = new Set(picked.map(({ id }) => id))
  return [...picked, ...chosen.filter(({ id }) => !known.has(id)).map((work) => ({ ...work, qty: spaceAreaNum || 0 }))]
}

export function asExtraWork(spaceId: string, { id, name, unit, materialSalesPrice, qty }: PickedWork): ExtraWork {
  const amount = amountOf(qty)
  return {
    spaceId,
    quotationWorkId: id,
    workName: name,
    unit,
    qty: amount.toNumber(),
    unitPrice: materialSalesPrice,
    workTotalAmount: amount.times(amountOf(materialSalesPrice)).round(2).toNumber(),
  }
}
