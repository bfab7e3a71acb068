/*
 * Lists the homes behind the figures of the boards. Each route first takes what the boards count
 * for the user, through onBoard and the functions of the boards, then hands the customers to
 * homes. That narrows them by the query's filters and turns them into cards with homeOf.
 */
import type { FloorProjectCard, FloorProjectQuery } from '../../src/api/siteMap.ts'
import { cameras } from '../data/cameras.ts'
import { customers, projects, type Customer } from '../data/customers.ts'
import { delayOf } from '../data/plan.ts'
import type { Database } from '../database.ts'
import { passes } from '../filters.ts'
import type { Call, Service } from '../service.ts'
import { salesOf, sitesOf, type BoardCall } from './boards.ts'

type EstateCall = Call<FloorProjectQuery>

/** Of whatever the user serves or manages. */
const onBoard = ({ input, db, user }: EstateCall): BoardCall => ({
  input: { tableType: '', deptIdList: [], timeFrame: input.timeFrame ?? '' },
  db,
  user,
})

function homeOf(db: Database, { id: customerId, houseProjectName, houseNum, projectId }: Customer): FloorProjectCard {
  const site = projects(db).find(({ id }) => id === projectId)
  // A customer without a site gets a short card with the full house number and no project fields.
  if (!site) return { customerId, houseProjectName, address: houseNum }
  // The address keeps what follows the last 单元, so 3栋2单元501 becomes 501. A number without that
  // word stays whole.
  return {
    projectId,
    customerId,
    projectName: site.name,
    houseProjectName,
    // The site is called by its building already.
    address: houseNum.split('单元').at(-1),
    lastSnapshotUrl: cameras(db).find((camera) => camera.projectId === projectId)?.lastSnapshotUrl,
    projectConstructionStatus: site.constructionStatus as FloorProjectCard['projectConstructionStatus'],
    cameraOnlineStatus: site.cameraOnlineStatus,
  }
}

/** What the boards have counted in an estate, home by home. */
export function estateBoardArea(rest: Service) {
  function homes({ input, db }: EstateCall, counted: Customer[]) {
    const { houseProjectName, eqRegion, constructionStatus, extensionStatusList } = input
    return counted
      .filter(({ projectId, ...home }) => {
        // The site may be undefined here, which is why its status and delay are read
        // conditionally.
        const site = projects(db).find(({ id }) => id === projectId)
        return (
          passes(home.houseProjectName, houseProjectName) &&
          passes(home.region, eqRegion) &&
          passes(site?.constructionStatus, constructionStatus) &&
          passes(site && delayOf(db, site).extensionStatus, extensionStatusList)
        )
      })
      .map((customer) => homeOf(db, customer))
  }

  rest.post<FloorProjectQuery>('/bulletin/board/floorCustomer', (call) => homes(call, salesOf(onBoard(call)).customers))
  rest.post<FloorProjectQuery>('/bulletin/board/v2/floorProjectList', (call) => {
    // The board yields sites, while homes expects customers, so they are matched by customerId.
    // The Set keeps a customer with several sites from being listed more than once.
    const built = new Set(sitesOf(onBoard(call)).map(({ customerId }) => customerId))
    return homes(
      call,
      customers(call.db).filter(({ id }) => built.has(id)),
    )
  })
}
