import { computed, nextTick, reactive, type Component } from 'vue'
import { showToast, withOverlay } from '@/core/feedback'
import { useCode } from './useCode'

/**
 * A part of a page whose code is fetched when it is first needed. The template draws it with
 * `<component :is="part.component" :ref="part.attach" />`; `part.ready()` answers the drawn part.
 */
export function useOnDemand<Part>(load: () => Promise<{ default: Component }>) {
  const file = useCode(load)
  let drawn: Part | null = null

  async function ready(): Promise<Part | null> {
    if (!file.code) {
      await withOverlay(file.load)
      if (file.hasFailed) {
        showToast('加载失败，请检查网络后重试')
        return null
      }
      await nextTick()
    }
    return drawn
  }

  const component = computed(() => file.code?.default)
  return reactive({ component, ready, attach: (part: unknown) => void (drawn = part as Part | null) })
}
