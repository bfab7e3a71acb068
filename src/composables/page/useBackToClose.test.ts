import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { back, currentPage, push, replaceAll, startNavigation } from '@/core/navigation'
import { useBackToClose } from './useBackToClose'

it('closes what lies on top, one layer for each "back", and then the page', async () => {
  await startNavigation({ before: () => null, after: () => {} })
  await replaceAll('login')
  await push('contact-us')
  const panel = ref(true)
  const picture = ref(true)
  const Layer = (shown: typeof panel) => ({
    setup() {
      useBackToClose(
        () => shown.value,
        () => (shown.value = false),
      )
      return () => null
    },
  })
  mount(Layer(panel))
  mount(Layer(picture))
  const seen = async () => (await back(), [panel.value, picture.value, currentPage()!.route.name])
  expect(await seen()).toEqual([true, false, 'contact-us'])
  expect(await seen()).toEqual([false, false, 'contact-us'])
  expect(await seen()).toEqual([false, false, 'login'])
})
