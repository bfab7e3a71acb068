/*
 * Plays both sides of a picker against a mocked navigation module while the event bus stays real.
 * What currentPage returns decides whose turn it is: the opener's while pick starts, the picker's
 * while answerPick runs. answerPick remembers pages by object identity, so a test gets a page that
 * can still answer by making a new object.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { PageEntry } from '@/core/navigation'
import { onAppEvent } from '../page/appEvents'
import { answerPick, pick } from './pick'

/**
 * Hoisted because the vi.mock factory runs before ordinary constants of this module exist.
 */
const { navigation } = vi.hoisted(() => ({
  navigation: { currentPage: vi.fn(), back: vi.fn(), push: vi.fn(async () => {}) },
}))
vi.mock('@/core/navigation', () => navigation)

const hall = [{ id: '7', name: '滨江旗舰店' }]
const open = (query: PageEntry['query']) => navigation.currentPage.mockReturnValue({ query })
const heard = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  // clearAllMocks forgets calls but keeps implementations; without a reset, the expectation that
  // the first test puts into back would run in later tests too.
  heard.mockReset()
  navigation.back.mockReset()
})

it('answers before it closes, once, however often the button is tapped', async () => {
  open({})
  // Checked at the moment of closing, so a back that came before the event would fail here.
  navigation.back.mockImplementation(() => expect(heard).toHaveBeenCalledWith(hall))
  const stop = onAppEvent('refresh_select_dept_list', heard)
  await Promise.all([
    answerPick('refresh_select_dept_list', hall, { pages: 2 }),
    answerPick('refresh_select_dept_list', hall),
  ])
  stop()
  expect(heard).toHaveBeenCalledOnce()
  expect(navigation.back.mock.calls).toEqual([[2]])
})

it('lets the opener go on once the user is back there', async () => {
  const opener = { hooks: { show: new Set<() => void>() } }
  navigation.currentPage.mockReturnValue(opener)
  // pick reads the opener synchronously, which is why the current page may be swapped for the
  // picker right after.
  void pick('refresh_select_dept_list', 'dept-select').then(heard)
  open({})
  await answerPick('refresh_select_dept_list', hall)
  expect(heard).not.toHaveBeenCalled()
  opener.hooks.show.forEach((show) => show())
  await Promise.resolve()
  expect(heard).toHaveBeenCalledWith(hall)
})

it('answers under the name that the opener asked for', async () => {
  open({ emitKey: 'select_dept' })
  const stops = [onAppEvent('select_dept', heard), onAppEvent('refresh_select_dept_list', () => expect.unreachable())]
  await answerPick('refresh_select_dept_list', hall)
  stops.forEach((stop) => stop())
  expect(heard).toHaveBeenCalledWith(hall)
})

it('closes nothing more when the user has left before the delay is over', async () => {
  vi.useFakeTimers()
  open({})
  const answering = answerPick('refresh_select_dept_list', hall, { after: 500 })
  // An equal but different object: the page that answered is no longer the current one, so back is
  // skipped.
  open({})
  await vi.runAllTimersAsync()
  await answering
  vi.useRealTimers()
  expect(navigation.back).not.toHaveBeenCalled()
})
