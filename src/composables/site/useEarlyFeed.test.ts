/*
 * Tests the handover of a feed's early answer to its panel: `keep` stores it, and `takeOr` either
 * yields it or asks with the panel's own question. The ids 'early' and 'own' tell which of the two
 * was used.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { onPage } from '@/test/pages'
import { useEarlyFeed } from './useEarlyFeed'

function openPage() {
  // Assigned while `mount` runs `setup`, hence before it is returned.
  let feed!: ReturnType<typeof useEarlyFeed>
  const setup = () => {
    feed = useEarlyFeed()
    return () => null
  }
  mount(defineComponent({ setup }), onPage('project-detail'))
  return feed
}

const answer = (id: string) => Promise.resolve({ status: true as const, data: { records: [{ id }] } })
const own = () => answer('own')

// The clock stands still unless a test moves it, so an answer's age is exactly the time advanced.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('stands in for the first question of the panel that it is for, and for no other', async () => {
  const feed = openPage()
  feed.keep('broadcast', answer('early'))
  // Both calls start before either is awaited: the first empties the slot at once, so the second
  // has to ask.
  const both = [feed.takeOr('broadcast', own), feed.takeOr('broadcast', own)]
  expect(await Promise.all(both)).toEqual([await answer('early'), await own()])
  feed.keep('broadcast', answer('early'))
  expect(await feed.takeOr('acceptance', own)).toEqual(await own())
})

it.each([
  ['refused', async () => ({ status: false as const }), 0],
  ['lost', () => Promise.reject(new Error()), 0],
  ['old', () => answer('early'), 60_000],
])('leaves the question to the panel where the answer is %s', async (_, early, ms) => {
  const feed = openPage()
  feed.keep('broadcast', early())
  // 60,000 ms is past the 10,000 ms limit; with 0 the answer is fresh, and its content alone rules
  // it out.
  vi.advanceTimersByTime(ms)
  expect(await feed.takeOr('broadcast', own)).toEqual(await own())
})
