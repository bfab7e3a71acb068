import { groupRows } from '../groups'
import type { CustomerDemandItem } from './questions'

/** A kitchen or bathroom with its measures; doors and windows are pairs of length and width. */
export interface DemandSpacePanel {
  name: string
  base: CustomerDemandItem[]
  door: CustomerDemandItem[][]
  window: CustomerDemandItem[][]
}

type Measure = string | number

/** A hole in the wall, in millimetres. */
export interface Opening {
  length: Measure
  width: Measure
}

/** A kitchen or bathroom in which something is to be done, in millimetres. */
export interface DemandRoom extends Opening {
  height: Measure
  door: Opening[]
  window: Opening[]
}

const SPACES = {
  kitchen: { name: '厨房', type: 'CHU_FANG_KONG_JIAN_XIN_XI', code: 'CHU_FANG_KONG_JIAN', digit: 1 },
  restroom: { name: '卫', type: 'WEI_KONG_JIAN_XIN_XI', code: 'WEI_FANG_KONG_JIAN', digit: 2 },
}
export type SpaceKind = keyof typeof SPACES
export const SPACE_KINDS = Object.keys(SPACES) as SpaceKind[]
export const spaceName = (kind: SpaceKind, number: number) => `${SPACES[kind].name}${number}空间`

const OPENINGS = { door: { name: '门洞', code: 'MEN_GDONG' }, window: { name: '窗洞', code: 'CHUAN_GDONG' } }
export type OpeningKind = keyof typeof OPENINGS
export const openingName = (kind: OpeningKind) => OPENINGS[kind].name
const SIDES = { length: { name: '长', code: 'CHANG' }, width: { name: '宽', code: 'KUAN' } }
const EDGES = { ...SIDES, height: { name: '高', code: 'GAO' } }

export const newRoom = (): DemandRoom => ({ length: 1, width: 1, height: 1, door: [], window: [] })

const entriesOf = <Table extends object>(table: Table) => Object.entries(table) as [keyof Table, Table[keyof Table]][]
const typeOf = (kind: SpaceKind, number: number) => `${SPACES[kind].type}_${number}`

/** The room that an answer measures; nothing for plain answers. */
export function spaceOf({ demandType = '' }: Partial<CustomerDemandItem>) {
  const kind = SPACE_KINDS.find((kind) => demandType.startsWith(`${SPACES[kind].type}_`))
  return kind && { kind, number: Number(demandType.split('_').at(-1)) }
}

/** A room from its measures, which are stored as answers of their own. */
export function readRoom(items: CustomerDemandItem[], kind: SpaceKind, number: number): DemandRoom {
  const own = items.filter(({ demandType }) => demandType === typeOf(kind, number))
  const valueOf = (from: CustomerDemandItem[], code: string) =>
    from.find(({ demandCode }) => demandCode === code)?.demandValue ?? undefined
  const room = newRoom()
  for (const [edge, { code }] of entriesOf(EDGES)) {
    room[edge] = valueOf(own, `${SPACES[kind].code}_${code}`) ?? room[edge]
  }
  for (const [opening, { code }] of entriesOf(OPENINGS)) {
    const sides = own.filter(({ demandCode = '' }) => demandCode.startsWith(code))
    const pairs = groupRows(sides, ({ sortNum }) => String(sortNum))
    room[opening] = pairs
      .sort((one, other) => Number(one.key) - Number(other.key))
      .map(({ rows }) => ({ length: valueOf(rows, `${code}_CHANG`) ?? '', width: valueOf(rows, `${code}_KUAN`) ?? '' }))
  }
  return room
}

/**
 * The other way round: where a measure belongs stands in its number, 213 for the third door of the first bathroom.
 * Measures that are stored already keep their ids.
 */
export function writeRoom(room: DemandRoom, kind: SpaceKind, number: number, stored: CustomerDemandItem[]) {
  const { name, code, digit } = SPACES[kind]
  const demandType = typeOf(kind, number)
  const item = (demandCode: string, demandCodeName: string, value: Measure, place: number): CustomerDemandItem => {
    const sortNum = Number(`${digit}${number}${place}`)
    const isSame = (entry: CustomerDemandItem) =>
      entry.demandType === demandType && entry.demandCode === demandCode && entry.sortNum === sortNum
    const demandValue = value === '' ? '' : Number(value)
    return { id: stored.find(isSame)?.id, demandCode, demandCodeName, demandType, demandValue, sortNum }
  }
  const openings = (kind: OpeningKind) =>
    room[kind].map((opening, index) =>
      entriesOf(SIDES).map(([side, { name, code }]) =>
        item(`${OPENINGS[kind].code}_${code}`, OPENINGS[kind].name + name, opening[side], index + 1),
      ),
    )
  const base = entriesOf(EDGES).map(([edge, side], index) =>
    item(`${code}_${side.code}`, side.name, room[edge], index + 1),
  )
  return { name, base, door: openings('door'), window: openings('window') } satisfies DemandSpacePanel
}
