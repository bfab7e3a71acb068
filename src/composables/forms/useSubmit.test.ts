/*
 * Drives `submit` through a mounted component, since `useSubmit` registers its back hooks and
 * unmount handler during setup. Each test puts one page on the navigation stack, holds an attempt
 * at a chosen step and checks what "back", leaving or a repeat does there. Fake timers keep the
 * success toast open until a test ends it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createEntry, holdsBack, navigation, runHooks } from '@/core/navigation'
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

  // The hook answers true, so this "back" is used up by ending the toast; the empty list below
  // shows that the next one is free.
  expect(runHooks(page, 'backPress')).toEqual([true])
  await flushPromises()
  expect(done).toHaveBeenCalledOnce()
  expect(runHooks(page, 'backPress')).toEqual([])
  // The toast's own timer may still fire, but its promise is already resolved, so `done` must not
  // run twice.
  await vi.runAllTimersAsync()
  expect(done).toHaveBeenCalledOnce()
})

it('keeps its page while the answer is on its way, and sends nothing once the page has been left', async () => {
  const page = createEntry(routeByName('write-signature'), '', 1)
  navigation.stack = [page]
  let agree!: (agreed: boolean) => void
  let answer!: (reply: { status: true }) => void
  const send = vi.fn(() => new Promise<{ status: true }>((resolve) => (answer = resolve)))
  const done = vi.fn()
  let form!: ReturnType<typeof useSubmit>
  const shown = mount({
    setup() {
      form = useSubmit({ confirm: () => new Promise((resolve) => (agree = resolve)), send, done })
      return () => null
    },
  })
  void form.submit()
  // During the question nothing has been sent yet, so the page may still go.
  expect(holdsBack(page)).toBe(false)
  agree(true)
  await flushPromises()
  expect(holdsBack(page)).toBe(true)
  answer({ status: true })
  await flushPromises()
  expect(holdsBack(page)).toBe(false)
  expect(done).toHaveBeenCalledOnce()

  void form.submit()
  shown.unmount()
  // The yes comes after unmounting: `isLeft` ends the attempt, and `send` stays at the one call
  // from before.
  agree(true)
  await flushPromises()
  expect(send).toHaveBeenCalledOnce()
})

it('confirms nothing anew that is sent again for want of an answer, unless it has been changed, even back', async () => {
  navigation.stack = [createEntry(routeByName('write-signature'), '', 1)]
  let content = ''
  const asked: string[] = []
  let form!: ReturnType<typeof useSubmit>
  mount({
    setup() {
      form = useSubmit({
        content: () => content,
        confirm: async () => (asked.push(content), content !== 'dear'),
        send: () => Promise.reject(new Error('offline')),
      })
      return () => null
    },
  })
  // The loop assigns the outer `content` that both closures read. The first "cheap" is asked and
  // fails, the second skips the question, "dear" clears the mark and is declined, so the last
  // "cheap" is asked again.
  for (content of ['cheap', 'cheap', 'dear', 'cheap']) await form.submit()
  expect(asked).toEqual(['cheap', 'dear', 'cheap'])
})
