import { facility } from './shell'

/** Opens the dialler with the number. */
export const dial = facility('dial', async (number: string) => {
  location.href = `tel:${encodeURIComponent(number)}`
})

const BUZZ_MS = 15
/** Gives the hand a short sign, where the phone can. */
export const vibrate = facility('vibrate', async () => {
  navigator.vibrate?.(BUZZ_MS)
})
