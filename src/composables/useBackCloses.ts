import { onBackPress } from './usePage'

/** "Back" first closes what lies above the page, and only then leaves the page. */
export function useBackCloses(isOpen: () => boolean, close: () => void) {
  onBackPress(() => {
    if (!isOpen()) return false
    close()
    return true
  })
}
