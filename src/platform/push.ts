import { phonePlugin } from './plugin'
import { facility, onPhoneEvent, type PhoneEvents } from './shell'

export type PushEvent = PhoneEvents['pushMessage']

/** The name under which the push service knows this device. */
export const getPushClientId = facility('getPushClientId', async () => (await phonePlugin.pushClientId()).id)

/** A message arrived, or the user tapped a notification. */
export const onPushMessage = (run: (event: PushEvent) => unknown) => onPhoneEvent('pushMessage', run)
