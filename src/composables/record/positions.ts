/** People of other companies. */
export const OUTSIDE = ['ProjectManagerOutside', 'WorkerOutside']

/** Contracts and payments of customers are none of the business of who only builds. */
const WITHOUT_MONEY = [...OUTSIDE, 'Worker']
export const seesMoney = (position = '') => !WITHOUT_MONEY.includes(position)
