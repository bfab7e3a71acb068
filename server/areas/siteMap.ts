/*
 * Builds two views over all projects, without narrowing them to the caller: the estates with site
 * counters, and the sites marked with an asterisk. Both pass the projects through withOwner before
 * they pick the fields to send.
 */
import { projects } from '../data/customers.ts'
import { BUILDING, FINISHED } from '../data/projects.ts'
import type { Service } from '../service.ts'
import { withOwner, withPictures } from './projects.ts'

/** Where the company builds, for everybody who works there. */
export function siteMapArea(rest: Service) {
  rest.post('/projectInfo/floor/list', ({ db }) => {
    const sites = projects(db).map((project) => withOwner(db, project))
    const count = (status: number) => sites.filter(({ constructionStatus }) => constructionStatus === status).length
    // Sites that share an estate name collapse into one entry, whose coordinates come from the
    // last of them. Three sites in two estates give a projectCount of 3 but two entries in
    // floorViewList.
    const estates = new Map(sites.map((site) => [site.houseProjectName, site]))
    return {
      projectCount: sites.length,
      beUnderConstructionCount: count(BUILDING),
      completedCount: count(FINISHED),
      floorViewList: [...estates.values()].map(({ houseProjectName, addressLat, addressLng }) => ({
        houseProjectName,
        addressLat,
        addressLng,
      })),
    }
  })

  // Sites of equal status keep their stored order, and a site without a camera status gets an
  // empty cameraList.
  rest.post('/bulletin/board/queryAsteriskProject', ({ db }) =>
    projects(db)
      .filter(({ asterisk }) => asterisk === '1')
      // Where people are at work there is most to see.
      .toSorted((one, other) => one.constructionStatus - other.constructionStatus)
      .map((project) => withPictures(db, withOwner(db, project)))
      .map(({ id, name, constructionStatusName, cameraOnlineStatus, customerDrawList }) => ({
        id,
        name,
        constructionStatusName,
        cameraList: cameraOnlineStatus ? [{ onlineStatus: cameraOnlineStatus }] : [],
        customerDrawList,
      })),
  )
}
