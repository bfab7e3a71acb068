import { post } from './define'

export const apiBulletinBoardDragonTigerRankingByTenantId = post('/bulletin/board/dragonTigerRankingByTenantId')
export const apiBulletinBoardCustomerPerformance = post('/bulletin/board/customerPerformance')
export const apiBulletinBoardCustomerPerformanceOrg = post('/bulletin/board/customerPerformanceOrg')
export const apiBulletinBoardCustomerContract = post('/bulletin/board/customerContract')
export const apiBulletinBoardProjectManagerRanking = post('/bulletin/board/projectManagerRanking')
