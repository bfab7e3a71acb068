/*
 * Turns received push messages into local notifications and taps into page openings. Both kinds
 * arrive at one listener, registered once; the counters live in the module, so all messages share
 * one limit.
 */
import { notify } from '@/platform/notifications'
import { onPushMessage, type PushEvent } from '@/platform/push'
import { openMessage } from './messageRouting'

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
  // Windows are fixed, not sliding: with the first message at 0 ms, an eleventh at 5000 ms is
  // dropped for good, while one at 5001 ms starts a new count.
  if (now - windowStart > WINDOW_MS) {
    windowStart = now
    shown = 0
  }
  if (shown >= MOST_IN_WINDOW) return
  shown++
  notify({ title: title || '通知', content: content ?? '', payload }).catch(() => {})
}

/** Shows received messages as notifications, a few at a time, and opens the page of a tapped one. */
export function registerPushHandler() {
  if (installed) return
  installed = true
  onPushMessage(({ type, data }) => {
    if (type === 'receive') return showNotification(data)
    const businessId = businessIdOf(data.payload)
    if (businessId) void openMessage(businessId, 'push')
  })
}
