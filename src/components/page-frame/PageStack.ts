import {
  defineComponent,
  Fragment,
  getCurrentInstance,
  getTransitionRawChildren,
  h,
  resolveTransitionHooks,
  setTransitionHooks,
  useTransitionState,
} from 'vue'
import { navigation, type Motion } from '@/core/navigation'

const TIMING = { duration: 220, easing: 'cubic-bezier(0.2, 0.7, 0.3, 1)' }
const OUTSIDE = { transform: 'translateX(100%)' }
const INSIDE = { transform: 'none' }

const ENTER: Partial<Record<Motion, Keyframe[]>> = { push: [OUTSIDE, INSIDE], fade: [{ opacity: 0 }, { opacity: 1 }] }
/** A page that is replaced stays as it is until the new one has faded in over it. */
const LEAVE: Partial<Record<Motion, Keyframe[]>> = { pop: [INSIDE, OUTSIDE], fade: [INSIDE, INSIDE] }

function animate(page: Element, frames: Keyframe[] | undefined, done: () => void) {
  if (!frames || matchMedia('(prefers-reduced-motion: reduce)').matches) return done()
  page.animate(frames, TIMING).finished.then(done, done)
}

const motions = {
  onEnter: (page: Element, done: () => void) => animate(page, ENTER[navigation.motion], done),
  onLeave(page: Element, done: () => void) {
    page.toggleAttribute('inert', true)
    animate(page, LEAVE[navigation.motion], done)
  },
}

/**
 * Pages come and go as the navigation moves. `transition-group` does that too, but to find out how it has the
 * browser lay out everything anew, several times for each page.
 */
export default defineComponent((_, { slots }) => {
  const stack = getCurrentInstance()!
  const state = useTransitionState()
  return () => {
    const pages = slots.default?.() ?? []
    for (const page of getTransitionRawChildren(pages)) {
      setTransitionHooks(page, resolveTransitionHooks(page, motions, state, stack))
    }
    return h(Fragment, pages)
  }
})
