import { nextTick, reactive, shallowRef, type Component } from 'vue'
import { showToast, withOverlay } from '@/core/feedback'

/**
 * A part of a page whose code is fetched when it is first needed. The template draws it with
 * `<component :is="part.component" :ref="part.attach" />`; `part.ready()` answers the drawn part.
 */
export function useOnDemand<Part>(load: () => Promise<{ default: Component }>) {
  const component = shallowRef<Component>()
  let drawn: Part | null = null

  async function ready(): Promise<Part | null> {
    if (!component.value) {
      const loaded = await withOverlay(load).catch(() => null)
      if (!loaded) {
        showToast('加载失败，请检查网络后重试')
        return null
      }
      component.value = loaded.default
      await nextTick()
    }
    return drawn
  }

  return reactive({ component, ready, attach: (part: unknown) => void (drawn = part as Part | null) })
}
