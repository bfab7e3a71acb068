import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { pageKey } from '@/composables/page/usePage'
import { fakeServer, ok } from '@/test/fakeServer'
import { useTodos } from './useTodos'

it('shows all to-dos once none is in progress, and then moves only when the user chooses', async () => {
  const inProgress = [{ id: '1' }]
  fakeServer(({ data }) => ok({ records: data.myTodoTaskStatus === 'inProgress' ? [...inProgress] : [{ id: '2' }] }))
  let todos!: ReturnType<typeof useTodos>
  const page = createEntry(routeByName('workbench'), '', 0)
  mount({ setup: () => ((todos = useTodos()), () => null) }, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  expect(todos.chosen).toBe('inProgress')

  inProgress.length = 0
  await todos.pages.refresh()
  expect(todos.chosen).toBe('')

  inProgress.push({ id: '3' })
  await todos.pages.refresh()
  expect(todos.chosen).toBe('')

  todos.choose('inProgress')
  expect(todos.records).toMatchObject([{ id: '3' }])
})
