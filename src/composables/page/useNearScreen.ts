import { onBeforeUnmount, onMounted, shallowRef, type ShallowRef } from 'vue'

/** How far from the screen an element counts as near, in screens. */
const NEAR = '100%'

const arrivals = new WeakMap<Element, () => void>()
/** One for each page, which cuts off what lies beyond it: seen from outside, nothing of it would ever be near. */
const observers = new WeakMap<Element | Document, IntersectionObserver>()

function onMove(moves: IntersectionObserverEntry[], observer: IntersectionObserver) {
  for (const { target } of moves.filter(({ isIntersecting }) => isIntersecting)) {
    observer.unobserve(target)
    arrivals.get(target)?.()
  }
}

function observerOf(element: Element) {
  const root = element.closest('[data-page]') ?? document
  // Browsers that know no `scrollMargin` tell it when the element comes into sight.
  const options = { root, rootMargin: NEAR, scrollMargin: NEAR }
  if (!observers.has(root)) observers.set(root, new IntersectionObserver(onMove, options))
  return observers.get(root)!
}

/** Becomes true once the user has come near the element, and stays so. */
export function useNearScreen(element: Readonly<ShallowRef<Element | null>>) {
  const isNear = shallowRef(false)
  let observer: IntersectionObserver | undefined
  onMounted(() => {
    observer = observerOf(element.value!)
    arrivals.set(element.value!, () => (isNear.value = true))
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => element.value && observer?.unobserve(element.value))
  return isNear
}
