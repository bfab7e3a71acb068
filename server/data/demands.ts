/*
 * Makes up what customers with a site have said about the home they want. The wishes in the
 * customer's file decide the kind of requirement, that kind decides the questions, and the
 * dictionaries supply answers picked by chance. Partial jobs also get the measures of kitchens and
 * bathrooms. The result is a map by customer id, so customers without a site have no entry.
 */
import type { RequirementType } from '../../src/api/quotation.ts'
import { buildDemandItems, DEMAND_CODE_DICTIONARIES, type CustomerDemandItem } from '../../src/core/demand/questions.ts'
import { SPACE_KINDS, writeRoom, type DemandRoom } from '../../src/core/demand/rooms.ts'
import { collection } from '../database.ts'
import type { Random } from '../random.ts'
import { customers, type Customer } from './customers.ts'
import { dictionaries } from './dictionaries.ts'
import { ESTIMATED, projectTemplates } from './planTemplates.ts'

interface StoredDemand {
  requirementType: RequirementType
  projectTemplateId?: string
  items: (CustomerDemandItem & { id: string })[]
}

/**
 * The first match wins: "partial,decoration" gives "overall", "partial,soft" gives "part", and
 * "soft" alone falls through to "decoration". The wish "decoration" and the requirement
 * "decoration" are thus different things.
 */
export function requirementOf({ customerDemand }: Customer): RequirementType {
  const wishes = customerDemand.split(',')
  if (wishes.includes('decoration')) return 'overall'
  return wishes.includes('partial') ? 'part' : 'decoration'
}

const ROOM: DemandRoom = {
  length: 2900,
  width: 1800,
  height: 2650,
  door: [{ length: 2100, width: 800 }],
  window: [{ length: 1200, width: 900 }],
}

/** Up to two kitchens and two bathrooms; which of them there are stands in the customer's file. */
const measures = () =>
  SPACE_KINDS.flatMap((kind) =>
    [1, 2].flatMap((number) => {
      // Doors and windows come as lists of their own; flat joins them with the base into one run
      // of items.
      const { base, door, window } = writeRoom(ROOM, kind, number, [])
      return [base, ...door, ...window].flat()
    }),
  )

function demandOf(customer: Customer, random: Random): StoredDemand {
  const requirementType = requirementOf(customer)
  // Only questions with a dictionary get a random answer. The others keep the value that
  // buildDemandItems gave them.
  const answers = buildDemandItems(requirementType, customer.houseArea).map((item) => {
    const options = dictionaries[DEMAND_CODE_DICTIONARIES[item.demandCode] ?? '']
    return options ? { ...item, demandValue: random.pick(options).value } : item
  })
  // The measures go last, and ids are given after that by position: the third item of a customer
  // has the customer's id followed by 12. Starting at 10 keeps the suffix at two digits for the
  // first 90 items.
  const items = requirementType === 'part' ? [...answers, ...measures()] : answers
  return {
    requirementType,
    projectTemplateId: projectTemplates.find(({ category }) => category === ESTIMATED)?.id,
    items: items.map((item, index) => ({ ...item, id: `${customer.id}${index + 10}` })),
  }
}

/** By the ids of the customers. Those with a site have said what they want. */
export const demands = collection('demands', (db, random) => {
  const launched = customers(db).filter(({ projectId }) => projectId)
  return new Map(launched.map((customer) => [customer.id, demandOf(customer, random)]))
})
