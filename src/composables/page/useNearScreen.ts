import { onBeforeUnmount, onMounted, shallowRef, type ShallowRef } from 'vue'

/** How far from the screen an element counts as near, in screens. */
const NEAR = '100%'

const arrivals = new WeakMap<Element, () => void>()
let observer: IntersectionObserver | undefined

function onMove(moves: IntersectionObserverEntry[]) {
  for (const { target } of moves.filter(({ isIntersecting }) => isIntersecting)) {
    observer!.unobserve(target)
    arrivals.get(target)?.()
  }
}

/** Becomes true once the user has come near the element, and stays so. */
export function useNearScreen(element: Readonly<ShallowRef<Element | null>>) {
  const isNear = shallowRef(false)
  onMounted(() => {
    // Browsers that know no `scrollMargin` tell it when the element comes into sight.
    observer ??= new IntersectionObserver(onMove, { rootMargin: NEAR, scrollMargin: NEAR })
    arrivals.set(element.value!, () => (isNear.value = true))
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => element.value && observer?.unobserve(element.value))
  return isNear
}
