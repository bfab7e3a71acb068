/*
 * Runs the `show` hooks of a page entry by hand against a reactive object whose `refresh` is a
 * spy, and counts the calls.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { wait } from '@/core/clock'
import { createEntry, runHooks } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useFresh } from './useFresh'
import { pageKey } from './usePage'

it('asks once when the user comes back, also with a choice for which the page asks by itself', async () => {
  const shown = reactive({ state: 'ready', refresh: vi.fn() })
  const page = createEntry(routeByName('project'), '', 0)
  const setup = () => (useFresh(shown), () => null)
  mount({ setup }, { global: { provide: { [pageKey as symbol]: page } } })

  runHooks(page, 'show')
  // One microtask is less than `wait(0)` takes, so the state turns to loading between the two
  // checks that `useFresh` makes, and the second one holds the request back.
  await Promise.resolve()
  shown.state = 'loading'
  await wait(0)
  expect(shown.refresh).not.toHaveBeenCalled()

  shown.state = 'ready'
  runHooks(page, 'show')
  await wait(0)
  expect(shown.refresh).toHaveBeenCalledOnce()
})
