import { computed } from 'vue'
import { useLoad } from '@/composables/page/useLoad'
import { withOverlay } from '@/core/feedback'
import { asList } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'
import { useChanges } from './changes'

/** Lines of one kind that the quotation holds; their fields can be typed into. */
export function useLines<Line extends object>(fetch: () => Promise<ApiResponse<Line[]>>) {
  const changes = useChanges()
  const list = useLoad(() => changes.read(fetch(), (): unknown => list.data))

  return {
    list,
    lines: computed(() => asList(list.data)),
    /** Whether they are there, if need be once they have been asked for again: what is saved over them must know them. */
    async areRead() {
      if (list.state !== 'ready') await withOverlay(list.load)
      return list.state === 'ready'
    },
  }
}
