import { ref, watch, type Ref, type WatchSource } from 'vue'

/**
 * What the user changes in a dialog before it counts. It begins anew whenever the dialog opens, so that nothing is left
 * there of what was cancelled.
 */
export function useDraft<Draft>(isOpen: WatchSource<boolean>, begin: () => Draft) {
  const draft = ref(begin()) as Ref<Draft>
  watch(isOpen, (open) => {
    if (open) draft.value = begin()
  })
  return draft
}
