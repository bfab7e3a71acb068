/** People of other companies. */
export const OUTSIDE = ['ProjectManagerOutside', 'WorkerOutside']

/** Contracts and payments of customers are none of their business. */
export const WITHOUT_MONEY = [...OUTSIDE, 'Worker']
