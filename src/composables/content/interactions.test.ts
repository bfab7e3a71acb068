/*
 * Taps one article three times and compares what it shows with what the server was sent and which
 * event was told.
 */
import { expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onAppEvent } from '../page/appEvents'
import { toggleFavourite } from './interactions'

const mark = { category: 'HOME_RENOVATION_ENCYCLOPEDIA', urlType: 'PICTURE' as const }

it('shows a mark at once, counts a double tap once, and takes back what was not stored', async () => {
  // In order of use: two replies for marking, then the mark's count is cancelled, and taking it
  // out of the favourites is refused.
  const answers = [ok(), ok(), ok(), refused()]
  const sent = fakeServer(() => answers.shift())
  const told: string[] = []
  onAppEvent('updateCollectLList', () => told.push('updateCollectLList'))
  const article = { id: '1', isCollect: false, collectCount: 4 }

  // Not awaited, so the next line sees the article before any reply, and the second tap finds it
  // busy.
  const first = toggleFavourite(article, mark)
  expect(article).toMatchObject({ isCollect: true, collectCount: 5 })
  await toggleFavourite(article, mark)
  await first
  expect(article).toMatchObject({ isCollect: true, collectCount: 5 })
  expect(sent.map(({ path }) => path.split('/').slice(-2).join('/'))).toEqual(['behavior/save', 'userFavorites/create'])

  await toggleFavourite(article, mark)
  // Went down to 4 and came back to 5 on the refusal, without a second event.
  expect(article).toMatchObject({ isCollect: true, collectCount: 5 })
  expect(told).toHaveLength(1)
})
