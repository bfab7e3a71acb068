import { computed, inject, useId } from 'vue'
import { isHeld, openDialog, type Dialog } from '@/core/dialogs'
import { closeOnBack } from '@/core/layers'
import type { PageEntry } from '@/core/navigation'
import { whileOpen } from './useBackToClose'
import { pageKey } from './usePage'

/** For the control kit's popups: they stand beside the page's content, which rests, and Tab passes by their shade. */
const placeIn = ({ scroller }: PageEntry) => ({
  teleport: scroller?.parentElement ?? undefined,
  overlayProps: { role: 'presentation', tabindex: undefined } as object,
})

/**
 * For whatever opens over a page and must be dealt with first: it holds the focus and gives it back, "back" closes it,
 * and what lies below rests meanwhile. Its element takes the answer, `v-bind="dialog"`, and has a heading or an
 * `aria-label`. What can lie over another one without a page tells its `level`.
 */
export function useDialog(isOpen: () => boolean, close: () => void, level?: number) {
  const page = inject(pageKey, undefined)
  const dialog: Dialog = { id: useId(), page, level }

  whileOpen(isOpen, () => {
    const ends = [closeOnBack(close, page), openDialog(dialog)]
    return () => ends.forEach((end) => end())
  })

  return computed(() => ({
    id: dialog.id,
    role: 'dialog',
    'aria-modal': true,
    tabindex: -1,
    inert: isOpen() && isHeld(page, dialog),
    ...(page && placeIn(page)),
  }))
}
