/*
 * Mounts bare components that draw nothing but register a layer through `useBackToClose`, then
 * calls `back()` and reads which refs have turned false and which route is current. The page stack
 * is shared by the cases: only the first calls `startNavigation`, and each sets its own bottom
 * page with `replaceAll`, so the first one has to run before the others.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref, type Ref } from 'vue'
import { back, currentPage, push, replaceAll, startNavigation } from '@/core/navigation'
import { useBackToClose } from './useBackToClose'
import { pageKey } from './usePage'

const Layer = (shown: Ref<boolean>) => ({
  setup() {
    useBackToClose(
      () => shown.value,
      () => (shown.value = false),
    )
    return () => null
  },
})

it('closes what lies on top, one layer for each "back", and then the page', async () => {
  await startNavigation({ before: () => null, after: () => {} })
  await replaceAll('login')
  await push('contact-us')
  const panel = ref(true)
  const picture = ref(true)
  mount(Layer(panel))
  mount(Layer(picture))
  // The comma expression waits for `back()` before it reads the three values, so each call is one
  // step back and what it left.
  const seen = async () => (await back(), [panel.value, picture.value, currentPage()!.route.name])
  expect(await seen()).toEqual([true, false, 'contact-us'])
  expect(await seen()).toEqual([false, false, 'contact-us'])
  expect(await seen()).toEqual([false, false, 'login'])
})

it('lets a page close while something opens over the page below', async () => {
  await replaceAll('login')
  const shown = ref(false)
  // `currentPage()` is evaluated here, before the push, so the layer belongs to the login page
  // although it opens under the next one.
  mount(Layer(shown), { global: { provide: { [pageKey as symbol]: currentPage() } } })
  await push('contact-us')
  shown.value = true
  await back()
  expect([shown.value, currentPage()!.route.name]).toEqual([true, 'login'])
  await back()
  expect(shown.value).toBe(false)
})

it('closes what lies over all pages first, also when another page has come meanwhile', async () => {
  await replaceAll('login')
  const question = ref(true)
  mount(Layer(question))
  await push('contact-us')
  await back()
  expect([question.value, currentPage()!.route.name]).toEqual([false, 'contact-us'])
})
