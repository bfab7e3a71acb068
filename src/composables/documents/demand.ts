/*
 * Turns a customer's stored demand into a form, describes the fields of that form, and turns it
 * back into a request that tells records to create from those to update and delete. toDemandForm
 * keeps the server's records in stored and the ids at stake in replacedIds, and toDemandRequest
 * needs both to reuse ids and to find what is left over. The count of rooms lives twice, in
 * houseTypeDescription and in the lengths of kitchen and restroom; after the description is
 * edited, renewRooms or restoreRoomCounts brings the two together again.
 */
import type { CustomerDemand, CustomerDemandRequest } from '@/api/demand'
import type { RequirementType } from '@/api/quotation'
import { AREA, buildDemandItems, DEMAND_CODE_DICTIONARIES, type CustomerDemandItem } from '@/core/demand/questions'
import {
  newRoom,
  openingName,
  readRoom,
  SPACE_KINDS,
  spaceName,
  spaceOf,
  writeRoom,
  type DemandRoom,
  type DemandSpacePanel,
  type OpeningKind,
  type SpaceKind,
} from '@/core/demand/rooms'
import { splitCodes } from '@/core/format'
import type { KitOption } from '@/core/kit'
import type { DocField, DocFields, FieldContext } from '../forms/docFields'
import type { Check } from '../forms/useSubmit'
import { describeRooms, roomCounts } from '../record/customerLabels'

/**
 * A dictionary that several questions share is listed once.
 */
export const DEMAND_DICTIONARIES = [...new Set(Object.values(DEMAND_CODE_DICTIONARIES))] as string[]

const LARGEST_HOME = 9999
/**
 * In millimetres, as the headings of the rooms say, so 100 metres.
 */
const LONGEST_WALL = 100_000
/**
 * Counted for doors and windows separately, in one room.
 */
const MOST_OPENINGS = 10

/** The questionnaire while it is filled in. */
export interface DemandForm extends Omit<CustomerDemand, 'customerDemandList'> {
  requirementType: RequirementType
  /**
   * Counts by kind, such as "bedroom-3,kitchen-1,restroom-0".
   */
  houseTypeDescription: string
  /**
   * Without the measures of rooms, which are held by kitchen and restroom.
   */
  answers: CustomerDemandItem[]
  /**
   * The place in the list is the number of the room less one; both reading and writing pass index
   * + 1.
   */
  kitchen: DemandRoom[]
  restroom: DemandRoom[]
  /** The answers to the same questions that the server has. */
  stored: CustomerDemandItem[]
  /** The ids of those that go unless the form still holds them. */
  replacedIds: string[]
}

type Asked = Pick<DemandForm, 'customerId' | 'requirementType' | 'quotationSchemeId' | 'quotationSchemeName'>

/** Answers to other questions than those that are asked now make room for new ones. */
export function toDemandForm(record: Partial<CustomerDemand>, asked: Asked): DemandForm {
  const { customerDemandList = [], requirementType: answered, ...house } = record
  // A record that was never answered has no requirementType, so it isn't the same either and gets
  // new questions.
  const isSame = answered === asked.requirementType
  const stored = isSame ? customerDemandList : []
  const isPart = asked.requirementType === 'part'
  // Rooms that are to be measured are counted anew; otherwise the home is what the customer's file says.
  const counts = isPart && answered && !isSame ? {} : roomCounts(house.houseTypeDescription)
  // Only a questionnaire about part of a home measures rooms. A kind without a count gives NaN,
  // which becomes 0.
  const countOf = (kind: SpaceKind) => (isPart ? Number(counts[kind]) || 0 : 0)
  const read = (kind: SpaceKind) =>
    Array.from({ length: countOf(kind) }, (_, index) => readRoom(stored, kind, index + 1))
  /** Rooms may have been taken out of the customer's file since: nobody sees what is stored of them. */
  const isHidden = (item: CustomerDemandItem) => {
    // With restroom-0 a stored measure of bathroom 1 is hidden, since 1 > 0. Its id stays out of
    // replacedIds, otherwise saving would delete something nobody was shown. When the
    // questionnaire changes nothing is hidden and all the old records go.
    const space = spaceOf(item)
    return isSame && !!space && space.number > countOf(space.kind)
  }
  // What is asked comes after the record and wins over its customerId and scheme; the description
  // is written anew from the same counts that the rooms are read by.
  return {
    ...house,
    ...asked,
    houseTypeDescription: describeRooms(counts),
    answers: isSame
      ? stored.filter((item) => !spaceOf(item))
      : buildDemandItems(asked.requirementType, house.houseArea),
    kitchen: read('kitchen'),
    restroom: read('restroom'),
    stored,
    replacedIds: customerDemandList.flatMap((item) => (item.id && !isHidden(item) ? item.id : [])),
  }
}

/**
 * The base measures first, then those of doors and windows, in one flat list.
 */
const measuresOf = ({ base, door, window }: DemandSpacePanel) => [base, ...door, ...window].flat()

export function toDemandRequest(form: DemandForm): CustomerDemandRequest {
  // stored and replacedIds only serve the comparison and are kept out of what is sent.
  const { answers, kitchen, restroom, stored, replacedIds, tagIds, ...house } = form
  // writeRoom gets the stored records along with the number of the room, so that a measure that
  // had a record there goes out under its old id.
  const write = (rooms: DemandRoom[], kind: SpaceKind) =>
    rooms.map((room, index) => writeRoom(room, kind, index + 1, stored))
  const houseTypeInfoObj = { kitchen: write(kitchen, 'kitchen'), restroom: write(restroom, 'restroom') }
  // The area may still be text, and Number makes "89.5" into 89.5. An empty one becomes 0, which
  // demandChecks then takes for missing.
  const items = [
    ...answers.map((answer) =>
      answer.demandCode === AREA ? { ...answer, demandValue: Number(answer.demandValue) } : answer,
    ),
    ...Object.values(houseTypeInfoObj).flat().flatMap(measuresOf),
  ]
  // An id that no item carries any more is deleted. Take the first of two doors out, and the
  // second is written under the first one's ids while its own two are missing here.
  const kept = items.map(({ id }) => id)
  return {
    ...house,
    tagIds: splitCodes(tagIds),
    houseTypeInfoObj,
    createCustomerDemandList: items.filter(({ id }) => !id),
    updateCustomerDemandList: items.filter(({ id }) => id),
    deleteCustomerDemandList: replacedIds.filter((id) => !kept.includes(id)),
  }
}

/** A dictionary's "0" is an answer, a measure of 0 is none. */
const isMissing = ({ demandValue }: CustomerDemandItem) => !demandValue

export function demandChecks(form: DemandForm): Check[] {
  // The check looks at the request, not the form, so it sees the values just as they would be
  // sent. New records are searched before updated ones, and only the first gap is told.
  const { createCustomerDemandList, updateCustomerDemandList } = toDemandRequest(form)
  const missing = [...createCustomerDemandList, ...updateCustomerDemandList].find(isMissing)
  const space = missing && spaceOf(missing)
  // Names the room, since the same measure occurs in several; an answer outside the rooms goes by
  // its own name alone.
  const where = space ? spaceName(space.kind, space.number) : ''
  return [[!missing, `${where}${missing?.demandCodeName}不能为空`]]
}

/** The kinds of rooms whose count has been changed: what was measured in them no longer fits. */
export const recountedRooms = ({ houseTypeDescription, ...form }: DemandForm) =>
  SPACE_KINDS.filter((kind) => Number(roomCounts(houseTypeDescription)[kind]) !== form[kind].length)

/**
 * Rooms of a recounted kind are all replaced by blank ones, even those that would still fit the
 * new count; a kind whose count is unchanged keeps its measures. stored stays as it is, so old ids
 * can still be reused or deleted on saving.
 */
export function renewRooms(form: DemandForm) {
  for (const kind of recountedRooms(form)) {
    form[kind] = Array.from({ length: Number(roomCounts(form.houseTypeDescription)[kind]) }, newRoom)
  }
}

/**
 * The opposite of renewRooms: the measured rooms stay and the description goes back to their
 * number. Counts of other rooms, such as bedrooms, are kept as edited.
 */
export function restoreRoomCounts(form: DemandForm) {
  const { houseTypeDescription, kitchen, restroom } = form
  const counts = { ...roomCounts(houseTypeDescription), kitchen: kitchen.length, restroom: restroom.length }
  form.houseTypeDescription = describeRooms(counts)
}

const openingsField = (kind: OpeningKind): DocField<DemandRoom> => ({
  is: 'list',
  key: kind,
  heading: (_, index) => `${openingName(kind)}${index + 1}`,
  columns: 2,
  // Neither measure is required here; an opening with one of them empty is caught by demandChecks,
  // which names the room as well.
  fields: () => [
    { is: 'number', label: `${openingName(kind)}长`, key: 'length', placeholder: '请输入', most: LONGEST_WALL },
    { is: 'number', label: `${openingName(kind)}宽`, key: 'width', placeholder: '请输入', most: LONGEST_WALL },
  ],
  add: { text: openingName(kind), blank: () => ({ length: '', width: '' }), most: MOST_OPENINGS, optional: true },
})

const SIDES = [
  { label: '长', key: 'length' },
  { label: '宽', key: 'width' },
  { label: '高', key: 'height' },
] as const

const roomsField = (kind: SpaceKind): DocField<DemandForm> => ({
  is: 'list',
  key: kind,
  heading: (_, index) => `${spaceName(kind, index + 1)}信息(单位mm)`,
  columns: 3,
  // The words name the room through spaceName, as demandChecks does, so that a missing side of the
  // second kitchen isn't taken for one of the first.
  fields: (_, index) => [
    ...SIDES.map(({ label, key }) => ({
      ...{ is: 'number' as const, label, key, placeholder: '请输入', most: LONGEST_WALL },
      required: `${spaceName(kind, index + 1)}${label}不能为空`,
    })),
    openingsField('door'),
    openingsField('window'),
  ],
})

interface Context extends Pick<FieldContext, 'dictionary'> {
  templates: KitOption<string>[]
  location: DocFields<DemandForm>
}

/**
 * The area is typed as a number up to LARGEST_HOME; other questions are chosen from the dictionary
 * that belongs to their code. The key is demandValue because the field edits the answer itself,
 * not the form.
 */
function answerField({ demandCode, demandCodeName: label = '' }: CustomerDemandItem, { dictionary }: Context) {
  const options = dictionary(DEMAND_CODE_DICTIONARIES[demandCode] ?? '')
  const row = { label, required: `${label}不能为空`, key: 'demandValue' } as const
  const field: DocField<CustomerDemandItem> =
    demandCode === AREA ? { ...row, is: 'number', most: LARGEST_HOME } : { ...row, is: 'radio', options }
  return [field]
}

/**
 * The lists of rooms are there for both questionnaires, but toDemandForm leaves them empty unless
 * only part of the home is asked about.
 */
export function demandFields({ requirementType }: DemandForm, context: Context): DocFields<DemandForm> {
  const isPart = requirementType === 'part'
  return [
    isPart && {
      is: 'choice',
      label: '工期预估模板',
      required: true,
      key: 'projectTemplateId',
      options: context.templates,
    },
    ...context.location,
    {
      is: 'rooms',
      label: '户型',
      // Part of a home may have neither.
      required: !isPart,
      key: 'houseTypeDescription',
      kinds: isPart ? SPACE_KINDS : undefined,
    },
    ...SPACE_KINDS.map(roomsField),
    { is: 'list', key: 'answers', fields: (answer) => answerField(answer, context) },
  ]
}
