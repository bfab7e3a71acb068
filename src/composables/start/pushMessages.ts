import { watch } from 'vue'
import { navigation } from '@/core/navigation'
import { entryRoute } from '@/core/routes'
import { notify } from '@/platform/notifications'
import { onPushMessage, type PushEvent } from '@/platform/push'
import { useUserStore } from '@/stores/userState'

const WINDOW_MS = 5000
const MOST_IN_WINDOW = 10

let installed = false
let windowStart = 0
let shown = 0

function businessIdOf(payload: unknown) {
  try {
    const content = typeof payload === 'string' ? JSON.parse(payload) : payload
    return String((content as { businessId?: unknown } | null)?.businessId ?? '')
  } catch {
    return ''
  }
}

function showNotification({ title, content, payload }: PushEvent['data']) {
  const now = Date.now()
  if (now - windowStart > WINDOW_MS) {
    windowStart = now
    shown = 0
  }
  if (shown >= MOST_IN_WINDOW) return
  shown++
  notify({ title: title || '通知', content: content ?? '', payload }).catch(() => {})
}

const isStarting = () => navigation.stack.some(({ route }) => route === entryRoute)

/** A tap may be what started the app, and the start closes every page when it ends. */
async function openTapped(payload: unknown) {
  const businessId = businessIdOf(payload)
  if (!businessId) return
  if (isStarting()) await new Promise((resolve) => watch(isStarting, resolve, { once: true }))
  // It was for whoever is gone.
  if (!useUserStore().isLogined) return
  const { openMessage } = await import('./messageRouting')
  await openMessage(businessId, 'push')
}

/** Shows received messages as notifications, a few at a time, and opens the page of a tapped one. */
export function registerPushHandler() {
  if (installed) return
  installed = true
  onPushMessage(({ type, data }) => {
    if (type === 'receive') showNotification(data)
    else void openTapped(data.payload)
  })
}
