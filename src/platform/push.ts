import { Capacitor } from '@capacitor/core'
import { loadNotifications } from './notifications'
import { phonePlugin } from './plugin'
import { facility, onPhoneEvent, type PhoneEvents } from './shell'

export type PushEvent = PhoneEvents['pushMessage']

/** The name under which the push service knows this device. */
export const getPushClientId = facility('getPushClientId', async () => (await phonePlugin.pushClientId()).id)

/** A message arrived, or the user tapped a notification. */
export function onPushMessage(run: (event: PushEvent) => unknown) {
  onPhoneEvent('pushMessage', run)
  // The tap may be what started the app. A browser's notifications go with their page.
  if (Capacitor.isNativePlatform()) void loadNotifications()
}
