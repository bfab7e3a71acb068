/*
 * Describes the fields for an estate: its basic data, further details, a slot for its buildings
 * and the person in charge. Texts and codes are read from the estate when the fields are built,
 * while choosing a place or a person is left to functions from the context.
 */
import type { Building, RealEstate } from '@/api/canvassing'
import type { UploadedFile } from '@/api/file'
import type { FieldContext, PageFields } from '../forms/docFields'
import { byValue } from '../forms/useDictionaries'

/**
 * Exported because the options come from a dictionary that has to be loaded under this name.
 */
export const ESTATE_TYPES = 'RealEstateTypeEnum'

/**
 * Fixed here, unlike the types of estates, which come from the dictionary.
 */
const ATTRIBUTES = [
  { label: '新小区', value: 'new_house' },
  { label: '老小区', value: 'old_house' },
]

/** An estate as it is filled in. Its list holds the buildings that the server doesn't know yet. */
export type EstateForm = RealEstate & { buildingList: Building[]; cover: UploadedFile[] }

interface EstateContext extends Pick<FieldContext, 'dictionary'> {
  /** From the country down. */
  regionName?: string
  /**
   * Runs from the icon beside the name; what it returns isn't used here.
   */
  choosePlace: () => unknown
  /**
   * The field has no key and shows principal with principalId as its code, so whoever is chosen
   * has to be written to both.
   */
  choosePrincipal: () => unknown
}

export function estateFields(estate: EstateForm, context: EstateContext): PageFields<EstateForm> {
  // regionName comes from outside since the estate keeps only the code. It is shown without its
  // dots, "浙江省.杭州市" as "浙江省杭州市", and only while a region is set.
  const { dictionary, regionName, choosePlace, choosePrincipal } = context
  return [
    {
      is: 'group',
      label: '基本信息',
      fields: [
        {
          is: 'line',
          label: '楼盘名称',
          key: 'name',
          required: true,
          placeholder: '楼盘定位',
          aid: { icon: 'dingwei', name: '在地图上选择', run: choosePlace },
        },
        {
          is: 'region',
          label: '所在地区',
          required: '请选择所在地',
          placeholder: '请选择省市区街道',
          text: estate.region && regionName?.replaceAll('.', ''),
          code: estate.region,
          // A choice without a code leaves the region as it was. Only the code is stored, so the
          // name in the context has to be renewed by its owner.
          choose: ({ code }) => code && (estate.region = code),
        },
        { is: 'text', label: '详细地址', key: 'address', required: true, placeholder: '请输入详细地址' },
        {
          is: 'choice',
          label: '楼盘属性',
          key: 'attribute',
          required: true,
          placeholder: '请选择楼盘属性',
          options: ATTRIBUTES,
        },
      ],
      more: [
        { is: 'line', label: '楼盘开发商', key: 'realEstateDeveloper', placeholder: '请输入开发商' },
        { is: 'line', label: '物业信息', key: 'realEstateManager', placeholder: '请输入物业信息' },
        {
          is: 'choice',
          label: '楼盘类型',
          key: 'type',
          placeholder: '请选择楼盘类型',
          options: byValue(dictionary(ESTATE_TYPES)),
        },
        { is: 'files', label: '楼盘封面图', key: 'cover', max: 1, size: 10 },
        { is: 'text', label: '楼盘简介', key: 'introduce', max: 200, placeholder: '请输入楼盘简介' },
      ],
    },
    { is: 'slot', name: 'buildings' },
    {
      is: 'group',
      label: '小区扫楼负责人',
      fields: [
        {
          is: 'pick',
          label: '小区长',
          required: true,
          text: estate.principal,
          code: estate.principalId,
          placeholder: '请选择小区长',
          pick: choosePrincipal,
        },
      ],
    },
  ]
}
