/*
 * Checks how the chosen to-do state follows the server's answers: it leaves "inProgress" by itself
 * once that list is empty, but does not return there by itself.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import { useTodos } from './useTodos'

it('shows all to-dos once none is in progress, and then moves only when the user chooses', async () => {
  const inProgress = [{ id: '1' }]
  // The spread gives each reply its own array, so changing the list affects later replies only.
  fakeServer(({ data }) => ok({ records: data.myTodoTaskStatus === 'inProgress' ? [...inProgress] : [{ id: '2' }] }))
  let todos!: ReturnType<typeof useTodos>
  mount({ setup: () => ((todos = useTodos()), () => null) }, onPage('workbench'))
  await flushPromises()
  expect(todos.chosen).toBe('inProgress')

  inProgress.length = 0
  await todos.pages.refresh()
  expect(todos.chosen).toBe('')

  inProgress.push({ id: '3' })
  await todos.pages.refresh()
  expect(todos.chosen).toBe('')

  todos.choose('inProgress')
  // The refresh before has already loaded this record, so choosing shows it without waiting.
  expect(todos.records).toMatchObject([{ id: '3' }])
})
