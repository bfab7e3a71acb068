/*
 * Lets several requests fail, makes one of them succeed, and checks that this brings the others
 * too. They are linked only through the counter in `useRecovery`, which is shared by the whole
 * module: lists, dictionaries, forms and plain loads all take part without knowing of each other.
 * Answers are handed out in a fixed order or switched by a flag, and `flushPromises` lets the
 * requests that follow run to their end.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import type { ApiResponse } from '@/core/rest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import { useDictionaries } from '../forms/useDictionaries'
import { useDocForm } from '../forms/useDocForm'
import { usePagedList } from '../lists/usePagedList'
import { useLoad } from './useLoad'

it('asks once for all that had failed when one of it has come, however late the others are', async () => {
  let isDown = true
  let asked = 0
  // `isDown` is read only after the steps, so an answer depends on how things stand when it
  // arrives, not when it was asked for.
  const answer = async <T>(data: T, steps = 0): Promise<ApiResponse<T>> => {
    for (let step = 0; step < steps; step++) await Promise.resolve()
    return isDown ? Promise.reject(new Error('no answer')) : { status: true, code: '200', message: '', data }
  }
  // The three need a different number of microtasks, so late ones come back when the first has
  // long recovered. Their success must not start another round.
  const figures = [0, 20, 40].map((steps) => useLoad(() => answer(3, steps)))
  // The comma expression counts the request and then rejects, so this one stays missing in every
  // round.
  const broken = useLoad(() => (asked++, Promise.reject(new Error('gone'))))
  const list = usePagedList({ fetch: () => answer({ records: [{ id: 1 }] }) })
  await list.reload()
  await flushPromises()
  expect([...figures, list].map(({ state }) => state)).toEqual(['error', 'error', 'error', 'error'])

  isDown = false
  // Setting it up has already asked once, and only requests from the recovery on are to count.
  asked = 0
  await list.retry()
  await flushPromises()
  expect(figures.map(({ data }) => data)).toEqual([3, 3, 3])
  expect([list.rows, broken.state, asked]).toEqual([[{ id: 1 }], 'error', 1])

  // What still fails is asked for again with the next retry.
  isDown = true
  // Success is announced only after an error, so this load first has to fail. That failure
  // announces nothing, and `asked` stays at 1 until the next load succeeds.
  await figures[0]!.load()
  isDown = false
  await figures[0]!.load()
  await flushPromises()
  expect(asked).toBe(2)
})

it('brings the names of what is shown as well', async () => {
  setActivePinia(createPinia())
  fakeServer(() => refused())
  const { load, dictionary } = useDictionaries(['StateEnum'])
  // The refusal goes to the request that `useLoad` makes by itself at once, and the 3 to
  // `figure.load()` below.
  const answers: ApiResponse<number>[] = [refused(), ok(3)] as never
  const figure = useLoad(async () => answers.shift()!)
  expect(await load()).toBe(false)
  fakeServer(() => ok({ StateEnum: [{ name: 'A', desc: '甲' }] }))
  await figure.load()
  await flushPromises()
  expect(dictionary('StateEnum')).toMatchObject([{ label: '甲' }])
})

it('brings what a form stands against together with the form', async () => {
  setActivePinia(createPinia())
  const answers: ApiResponse<number>[] = [refused(), ok(3)] as never
  // Rejects the first time, which puts the form into its error state, and returns undefined from
  // then on.
  const prepare = vi.fn<() => Promise<void>>().mockRejectedValueOnce(new Error())
  const setup = () => {
    const figure = useLoad(async () => answers.shift()!)
    const form = useDocForm({
      blank: () => ({}),
      fields: () => [],
      prepare,
      send: async () => ok() as never,
      done() {},
    })
    return { figure, form }
  }
  const { vm } = mount(defineComponent({ setup, render: () => null }), onPage('request-funds'))
  await flushPromises()
  expect([vm.figure.state, vm.form.state]).toEqual(['error', 'error'])
  // Only the form is asked for again; the figure follows because it is still in error, and takes
  // the second answer.
  await vm.form.load()
  await flushPromises()
  expect([vm.figure.data, vm.form.state]).toEqual([3, 'ready'])
})
