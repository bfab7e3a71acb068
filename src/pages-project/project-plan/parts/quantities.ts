import type { WorkSpace, SchemeWork } from '@/api/quotation'

/** The work with another quantity, to the hundredth, and the days that it then takes. */
export function withQuantity(work: SchemeWork, quantity: number): SchemeWork {
  const qty = Math.round(quantity * 100) / 100
  const { calculationType, calculatedValue = 0 } = work
  const days = { multiply: qty * calculatedValue, divide: qty / calculatedValue }[calculationType ?? 'divide']
  if (!calculationType || !Number.isFinite(days)) return { ...work, qty }
  return { ...work, qty, quantityEstimation: days.toFixed(2) }
}

/** What there is nothing of is not done at all. */
export const toBeDone = (spaces: WorkSpace[]) =>
  spaces.map((space) => ({ ...space, workList: (space.workList ?? []).filter(({ qty }) => qty !== 0) }))
