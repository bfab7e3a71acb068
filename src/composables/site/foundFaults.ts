import type { RectificationItem } from '@/api/siteRecord'
import { getStorageJson, setStorageJson } from '@/core/storage'
import { usePage } from '../page/usePage'

const KEY = 'work-site-rectification-rectificationItemList'

interface FoundFaults {
  id: string
  items: RectificationItem[]
}

/**
 * Leaves what an acceptance or an inspection has found to the notice that is opened with this `faultsId`. Kept outside
 * the page, since phones load the app anew whenever they need its memory, as for the camera.
 */
export function handOverFaults(items: RectificationItem[]) {
  const id = String(Date.now())
  setStorageJson(KEY, { id, items } satisfies FoundFaults)
  return id
}

/** What the page's notice was opened with; nothing when it wasn't, or when others have been found since. */
export function foundFaults() {
  const { faultsId } = usePage().query
  const found = getStorageJson<Partial<FoundFaults>>(KEY)
  return faultsId && found?.id === faultsId ? found.items : undefined
}
