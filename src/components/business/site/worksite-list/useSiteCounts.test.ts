/*
 * Checks the titles and the order of the status tabs, before and after the counts arrive.
 */
import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { useSiteCounts } from './useSiteCounts'

it('names every tab in its place, also where the server leaves the name out', async () => {
  // Deliberately out of order, and status 0 comes without a name, so its title must come from the
  // composable's own table.
  const statuses = [
    { constructionStatus: 2, constructionStatusName: '已竣工', constructionStatusCount: 3 },
    { constructionStatus: 0, constructionStatusCount: 25 },
    { constructionStatusName: '全部', constructionStatusCount: 28 },
  ]
  fakeServer(({ path }) => ok(path.endsWith('/constructionStatusCount') ? statuses : []))
  const counts = useSiteCounts()
  expect(counts.statuses[0]!.title).toBe('全部(-)')
  await counts.load('myManage')
  expect(counts.statuses.map(({ title }) => title)).toEqual(['全部(28)', '施工中(25)', '已竣工(3)'])
})
