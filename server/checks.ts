import { Refusal } from './service.ts'

/** Refuses a form with the text of the first check that fails. */
export function check(checks: [passed: unknown, problem: string][]) {
  const failed = checks.find(([passed]) => !passed)
  if (failed) throw new Refusal(failed[1])
}

/** An amount of money as forms hold it, typed or counted. */
export const isAmount = (amount: unknown) => /^\d+(\.\d+)?$/.test(String(amount))

const MOST_DAYS = 999
/** Plans are walked through day by day: a key that was held down must not keep the service from everybody. */
export function checkDays(days: unknown, name: string) {
  if (Number(days) > MOST_DAYS) throw new Refusal(`${name}不能超过${MOST_DAYS}天`)
}
