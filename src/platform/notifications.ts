import { facility, phone } from './shell'

export interface Notice {
  title: string
  content: string
  payload?: unknown
}

async function load() {
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  await LocalNotifications.addListener('localNotificationActionPerformed', ({ notification }) => {
    const { title, body, extra } = notification
    phone.emit('pushMessage', { type: 'click', data: { title, content: body, payload: extra } })
  })
  // In a record, because the plugin answers to every name, "then" included.
  return { LocalNotifications }
}

let loaded: ReturnType<typeof load> | undefined
let lastId = 0

export const loadNotifications = () => (loaded ??= load())

/** Shows a notification of the phone; a tap on it arrives as a push message of the type "click". */
export const notify = facility('notify', async ({ title, content, payload }: Notice) => {
  const { LocalNotifications } = await loadNotifications()
  const { display } = await LocalNotifications.requestPermissions()
  if (display !== 'granted') throw new Error('notify:fail auth deny')
  await LocalNotifications.schedule({ notifications: [{ id: ++lastId, title, body: content, extra: payload }] })
})
