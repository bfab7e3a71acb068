import { readStored, removeStored, writeStored } from '@/platform/storage'

export function setStorageJson(key: string, value: unknown) {
  writeStored(key, JSON.stringify(value) ?? 'null')
}

/** The value stored under the key; text that is no JSON is handed back as it stands. */
export function getStorageJson<T = unknown>(key: string): T | null {
  const text = readStored(key)
  if (!text) return null
  try {
    return JSON.parse(text) as T | null
  } catch {
    return text as T
  }
}

export const removeStorage = removeStored
