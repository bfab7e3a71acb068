import { readStored, removeStored, storedKeys, writeStored } from '@/platform/storage'
import { currentSession } from './session'

/** What was stored in a session carries it. */
interface SessionValue {
  ofSession: number | null
  value?: unknown
}

const isSessionValue = (stored: unknown): stored is SessionValue =>
  typeof stored === 'object' && stored !== null && 'ofSession' in stored

function read(key: string): unknown {
  const text = readStored(key)
  if (!text) return null
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Keeps the value as long as the session lasts: in another there is nothing under the key. */
export function setStorageJson(key: string, value: unknown) {
  writeStored(key, JSON.stringify({ ofSession: currentSession(), value } satisfies SessionValue))
}

/** Keeps what belongs to the phone, whoever uses it. */
export function setPhoneStorageJson(key: string, value: unknown) {
  writeStored(key, JSON.stringify(value) ?? 'null')
}

/** The value stored under the key; text that is no JSON is handed back as it stands. */
export function getStorageJson<T = unknown>(key: string): T | null {
  const stored = read(key)
  if (!isSessionValue(stored)) return stored as T | null
  return stored.ofSession === currentSession() ? ((stored.value ?? null) as T | null) : null
}

export const removeStorage = removeStored

/** What other sessions have left is of use to nobody. */
export function forgetOtherSessions() {
  for (const key of storedKeys()) {
    const stored = read(key)
    if (isSessionValue(stored) && stored.ofSession !== currentSession()) removeStored(key)
  }
}
