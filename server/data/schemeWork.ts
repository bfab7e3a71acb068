/*
 * Gives every customer the same list of extra work, room by room, and estimates the days each work
 * takes. The texts are parsed into work entries and stored in a map by customer id; the sum of
 * days for one kind of work is then read from that map. Entries and lookups meet in subCategoryId,
 * not in the work's name.
 */
import type { WorkSpace, SchemeWork } from '../../src/api/quotation.ts'
import { collection, type Database } from '../database.ts'
import { customers } from './customers.ts'
import { workId } from './planTemplates.ts'

type Work = SchemeWork & { subCategoryId: string }
export type ExtraSpace = WorkSpace & { workList: Work[] }

/** What customers want done beyond the package, room by room: name of the work and how much of it. */
const EXTRAS: Record<string, string> = {
  客厅: '墙面找平 12, 乳胶漆涂刷 18, 吊顶安装 6',
  主卧: '墙面找平 8, 乳胶漆涂刷 10',
  厨房: '墙地砖铺贴 5, 水电管路敷设 6',
  卫生间: '墙地砖铺贴 4, 水电管路敷设 4',
}
/**
 * With 'divide' the value is how much is done in a day, with 'multiply' the days that one unit
 * takes. Each work named in the extras needs a row here, or parsing it throws.
 */
const RATES: Record<string, Pick<SchemeWork, 'unit' | 'calculationType' | 'calculatedValue'>> = {
  墙面找平: { unit: '㎡', calculationType: 'divide', calculatedValue: 40 },
  乳胶漆涂刷: { unit: '㎡', calculationType: 'divide', calculatedValue: 60 },
  吊顶安装: { unit: '㎡', calculationType: 'multiply', calculatedValue: 0.05 },
  墙地砖铺贴: { unit: '㎡', calculationType: 'multiply', calculatedValue: 0.06 },
  水电管路敷设: { unit: 'm', calculationType: 'multiply', calculatedValue: 0.02 },
}

/**
 * 墙面找平 12 is divided by 40 and gives '0.30'; 吊顶安装 6 times 0.05 gives '0.30' as well. The estimate
 * is a string with two decimals, so the sum over rooms adds rounded values: 墙面找平 comes to 0.30 +
 * 0.20 = 0.5 days.
 */
function workFor(entry: string): Work {
  const [workName = '', amount] = entry.split(' ')
  const [rate, qty] = [RATES[workName]!, Number(amount)]
  const days = rate.calculationType === 'divide' ? qty / rate.calculatedValue! : qty * rate.calculatedValue!
  return { workName, subCategoryId: workId(workName), qty, ...rate, quantityEstimation: days.toFixed(2) }
}

/** By the customers' ids. */
export const schemeWork = collection(
  'schemeWork',
  (db) =>
    new Map(
      customers(db).map(({ id }) => [
        id,
        Object.entries(EXTRAS).map(([spaceName, works]): ExtraSpace => {
          // Parsed anew for each customer, so changing one customer's work leaves the others'
          // alone.
          return { spaceName, workList: works.split(', ').map(workFor) }
        }),
      ]),
    ),
)

/** How many days a kind of work takes beyond the package. */
export const extraDays = (db: Database, customerId: string, subCategoryId: string) =>
  (schemeWork(db).get(customerId) ?? [])
    .flatMap(({ workList }) => workList)
    .filter((work) => work.subCategoryId === subCategoryId)
    .reduce((days, { quantityEstimation }) => days + Number(quantityEstimation), 0)
