/*
 * Describes the form for a building that salespeople canvass and converts the edited building into
 * a request. The rows report to the caller when a field is left and when operators are chosen or
 * removed, so the caller holds the state. Floor and households are typed in the form and become
 * numbers on the way out.
 */
import type { Building, BuildingRequest } from '@/api/canvassing'
import type { DocFields } from '../forms/docFields'

interface BuildingContext {
  /** The user has filled in a field. */
  leave: (field: 'number' | 'floor' | 'householdsPerFloor') => unknown
  chooseOperators: () => unknown
  removeOperator: (id: string) => unknown
}

/**
 * Ids and names of the operators are parallel lists matched by position, so both must change
 * together. An id without a name at its index gets an empty one.
 */
export const buildingFields = (
  { operatorIdList, operatorList }: Building,
  { leave, chooseOperators, removeOperator }: BuildingContext,
): DocFields<Building> => [
  {
    is: 'line',
    label: '楼号',
    key: 'number',
    required: '请输入楼栋号',
    max: 10,
    placeholder: '请输入楼栋号',
    left: () => leave('number'),
  },
  {
    is: 'number',
    label: '楼层数',
    key: 'floor',
    required: true,
    max: 3,
    whole: true,
    placeholder: '请输入楼层数',
    left: () => leave('floor'),
  },
  {
    is: 'number',
    label: '每层户数',
    key: 'householdsPerFloor',
    required: true,
    max: 2,
    whole: true,
    placeholder: '请输入每层户数',
    left: () => leave('householdsPerFloor'),
  },
  {
    is: 'people',
    label: '扫楼业务员',
    required: '请选择业务员',
    people: operatorIdList.map((userId, at) => ({ userId, userName: operatorList[at] ?? '' })),
    choose: chooseOperators,
    remove: removeOperator,
  },
]

/**
 * Names of operators are left out of the request. `Number` turns a typed '12' into 12, but an
 * empty field into 0.
 */
export const toBuildingRequest = ({
  id,
  realEstateId = '',
  number,
  floor,
  householdsPerFloor,
  operatorIdList,
}: Building): BuildingRequest => ({
  id,
  realEstateId,
  number,
  floor: Number(floor),
  householdsPerFloor: Number(householdsPerFloor),
  operatorIdList,
})
