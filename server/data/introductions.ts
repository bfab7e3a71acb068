/*
 * Gives sites that are being built or are finished a floor plan, a tour video and two pictures of
 * homes, in that order.
 */
import type { IntroductionFile } from '../../src/api/introduction.ts'
import { collection } from '../database.ts'
import { projects } from './customers.ts'
import { BUILDING, FINISHED } from './projects.ts'

const picture = (path: string, name: string) => ({
  name: `${name}.png`,
  suffix: '.png',
  path: `VELK/images/${path}.png`,
})

/** The pictures and videos that introduce a site to people who may become customers, by the site's id. */
export const introductions = collection('introductions', (db, random) => {
  // Sites in another state get no key at all, so looking them up yields undefined, not an empty
  // list.
  const shown = projects(db).filter(({ constructionStatus }) => [BUILDING, FINISHED].includes(constructionStatus))
  return new Map<string, IntroductionFile[]>(
    shown.map(({ id }) => [
      id,
      [
        picture(`plans/plan-${random.whole(2, 4)}`, '户型图'),
        { name: '工地巡览.mp4', suffix: '.mp4', path: 'VELK/videos/site-tour.mp4' },
        ...random.some([1, 2, 3, 4, 5, 6, 7, 8], 2).map((number) => picture(`homes/home-${number}`, `效果图${number}`)),
      ],
    ]),
  )
})
