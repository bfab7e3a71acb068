import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createEntry, navigation, runHooks } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useSubmit } from './useSubmit'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it('goes on at once when the user goes back during the last toast, and leaves that step to the page', async () => {
  const page = createEntry(routeByName('write-signature'), '', 1)
  navigation.stack = [page]
  const done = vi.fn()
  let form!: ReturnType<typeof useSubmit>
  mount({
    setup() {
      form = useSubmit({
        send: async () => ({ status: true, code: '200', message: '', data: 1 }),
        okToast: '操作成功',
        done,
      })
      return () => null
    },
  })
  void form.submit()
  await flushPromises()
  expect(done).not.toHaveBeenCalled()

  expect(runHooks(page, 'backPress')).toEqual([true])
  await flushPromises()
  expect(done).toHaveBeenCalledOnce()
  expect(runHooks(page, 'backPress')).toEqual([])
  await vi.runAllTimersAsync()
  expect(done).toHaveBeenCalledOnce()
})
