import { facility } from './shell'

/** Opens the dialler with the number. */
export const dial = facility('dial', async (number: string) => {
  location.href = `tel:${encodeURIComponent(number)}`
})
