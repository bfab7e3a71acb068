import { restClient, type ApiResponse } from '@/core/rest'
import { get, read } from './define'

export interface DictItem {
  /** Entries of enumerations have none. */
  id?: string
  label: string
  value: string
  /** The number by which some records name an entry of an enumeration. */
  code?: string | number
  /** Whether it may still be chosen; others are only shown on old records. */
  isOptional?: boolean
  children?: DictItem[]
}

/** An item of a server enumeration. */
export interface EnumItem {
  name: string
  value?: string | number
  desc: string
}

export type DictMap = Record<string, DictItem[]>

export const apiDictSelectDictTreeByType = read<{ code: string; children: DictItem[] }[], { typeList: string[] }>(
  '/dict/selectDictTreeByType',
)
export const apiDictEnums = get<Record<string, EnumItem[]>>('/dict/enums')

/** Flat dictionaries; pages without a session ask anonymously. */
export const selectDictMapByCon = (dictTypeList: string[], anonymous: boolean): Promise<ApiResponse<DictMap>> =>
  restClient.post(
    anonymous ? '/foreigntrade/anonymous/dict/selectDictMapByCon' : '/ucenterapi/internal/dict/selectDictMapByCon',
    { dictTypeList },
  )
export const getDictHierarchyCacheList = get<DictItem[], { type: string }>(
  '/kovabase/internal/dictHierarchy/getDictHierarchyCacheList',
)
