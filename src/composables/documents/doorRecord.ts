/*
 * Describes the form for what is learned at a door, checks it, turns it into the record to be sent
 * and lists a stored record for reading. All four go through topicsOf, which derives from the
 * answers so far which further questions apply. A value typed earlier therefore stays in the form
 * when its question disappears, comes back with the question, and is blanked only on the way into
 * the record.
 */
import type { DoorRecord } from '@/api/canvassing'
import type { UploadedFile } from '@/api/file'
import { isMobilePhone, splitCodes } from '@/core/format'
import type { InfoRow, KitOption } from '@/core/kit'
import type { DocFields, FieldContext } from '../forms/docFields'
import { byValue } from '../forms/useDictionaries'
import type { Check } from '../forms/useSubmit'

const STATUS = 'RealEstateDecorateStatusEnum'
const TYPE = 'RealEstateDecorateTypeEnum'
const STAGE = 'RealEstateDecorateStageEnum'
const SPACES = 'root_erp_space'
/**
 * The one value of SPACES that spacesOf leaves out.
 */
const WHOLE_HOME = 'quanwu'
/**
 * The dictionaries that the fields and the rows below look up; they have to be loaded before
 * labels can be found.
 */
export const DOOR_DICTIONARIES = [STATUS, TYPE, STAGE, SPACES]

type Dictionary = FieldContext['dictionary']

/**
 * Numbers, not text: topicsOf compares the intention with 1 and labelIn looks for an equal value.
 */
const WISHES = [
  { label: '是', value: 1 },
  { label: '否', value: 0 },
]
/**
 * The values steer what follows: "part" asks for spaces, "replace_appliance" for details, and
 * "all" for nothing more.
 */
const REDECORATION: KitOption<string>[] = [
  { label: '局改', value: 'part' },
  { label: '全改', value: 'all' },
  { label: '更换家配电器', value: 'replace_appliance' },
]

/** What somebody learns at a door. */
export const blankDoorRecord = () => ({
  /** When it was first sent. */
  recordDt: undefined as number | undefined,
  decorateRemark: '',
  photoList: [] as UploadedFile[],
  decorateStatus: '',
  decorateType: '',
  decorator: '',
  decoratorPrincipal: '',
  decoratorTel: '',
  decorateStage: '',
  redecorateIntention: undefined as number | undefined,
  redecorateType: '' as NonNullable<DoorRecord['redecorateType']>,
  /** Joined by ",". */
  redecorateSpace: '',
  redecorateRemark: '',
})

export type DoorRecordForm = ReturnType<typeof blankDoorRecord>

/**
 * Spaces are asked for only when part of a home is changed, so the whole home is no choice among
 * them. Reading uses the same list and doesn't name it either.
 */
const spacesOf = (dictionary: Dictionary) => dictionary(SPACES).filter(({ value }) => value !== WHOLE_HOME)

/** What else there is to tell follows from what has been told. */
function topicsOf({
  decorateStatus,
  decorateType,
  redecorateIntention,
  redecorateType,
}: Pick<DoorRecord, 'decorateStatus' | 'decorateType' | 'redecorateIntention' | 'redecorateType'>) {
  // Somebody who has moved in counts as decorated, so "lived" brings the same questions as
  // "decorated".
  const isDecorated = decorateStatus === 'decorated' || decorateStatus === 'lived'
  // Both 0 and undefined mean that nothing more is asked, though only 0 is an answer.
  const wantsChange = redecorateIntention === 1
  return {
    isDecorated,
    isByOthers: isDecorated && decorateType === 'other_company',
    wantsChange,
    inSpaces: wantsChange && redecorateType === 'part',
    ofAppliances: wantsChange && redecorateType === 'replace_appliance',
  }
}

export function doorRecordFields(
  doc: DoorRecordForm,
  { dictionary, isOldEstate }: { dictionary: Dictionary; isOldEstate: boolean },
): DocFields<DoorRecordForm> {
  const { isDecorated, isByOthers, wantsChange, inSpaces, ofAppliances } = topicsOf(doc)
  return [
    {
      is: 'group',
      label: '扫楼记录',
      fields: [
        { is: 'text', label: '添加装修情况', key: 'decorateRemark', placeholder: '请输入添加装修情况' },
        { is: 'files', label: '添加照片', key: 'photoList', max: 10, size: 10 },
        {
          is: 'choice',
          label: '装修状态',
          key: 'decorateStatus',
          required: true,
          placeholder: '请选择装修状态',
          options: byValue(dictionary(STATUS)),
        },
        isDecorated && {
          is: 'choice',
          label: '施工类型',
          key: 'decorateType',
          required: true,
          placeholder: '请选择施工类型',
          options: byValue(dictionary(TYPE)),
        },
        ...(isByOthers
          ? ([
              {
                is: 'line',
                label: '施工方',
                key: 'decorator',
                required: '请填写施工方',
                placeholder: '请输入施工方',
                max: 10,
              },
              { is: 'line', label: '负责人', key: 'decoratorPrincipal', placeholder: '请输入责任人', max: 10 },
              { is: 'phone', label: '电话', key: 'decoratorTel', placeholder: '请输入手机号码', owner: {} },
              {
                is: 'choice',
                label: '阶段',
                key: 'decorateStage',
                placeholder: '请选择阶段',
                options: byValue(dictionary(STAGE)),
              },
            ] satisfies DocFields<DoorRecordForm>)
          : []),
      ],
    },
    isOldEstate && {
      is: 'group',
      label: '',
      fields: [
        { is: 'choice', label: '是否有整改需求', key: 'redecorateIntention', required: true, options: WISHES },
        wantsChange && {
          is: 'choice',
          label: '整改类型',
          key: 'redecorateType',
          required: true,
          options: REDECORATION,
        },
        inSpaces && { is: 'several', label: '整改空间', key: 'redecorateSpace', options: spacesOf(dictionary) },
        ofAppliances && {
          is: 'text',
          label: '',
          key: 'redecorateRemark',
          placeholder: '请输入沟通细节',
          max: 200,
        },
      ],
    },
  ]
}

/**
 * The number may stay empty. It is checked only while its field is there, otherwise a bad number
 * such as "1381" would block the form with nothing on the screen to correct.
 */
export const doorRecordChecks = (doc: DoorRecordForm): Check[] => [
  [!topicsOf(doc).isByOthers || !doc.decoratorTel || isMobilePhone(doc.decoratorTel), '手机号格式不正确'],
]

/** What was typed into fields that have gone since is no part of the record. */
export function toDoorRecord(doc: DoorRecordForm, reCustomerId: string): DoorRecord {
  // The same topics as for the fields, so what is sent matches what is asked. Answers that no
  // longer apply go out as an empty string or an empty list rather than being left out. With
  // "part" the text "kitchen,bathroom" becomes a list of two and the remark is blank; with
  // "replace_appliance" it is the other way round.
  const { isDecorated, isByOthers, wantsChange, inSpaces, ofAppliances } = topicsOf(doc)
  const { decorateType, decorator, decoratorPrincipal, decoratorTel, decorateStage } = doc
  return {
    id: '',
    reCustomerId,
    recordDt: doc.recordDt,
    decorateRemark: doc.decorateRemark,
    photoList: doc.photoList,
    decorateStatus: doc.decorateStatus,
    decorateType: isDecorated ? decorateType : '',
    ...(isByOthers
      ? { decorator, decoratorPrincipal, decoratorTel, decorateStage }
      : { decorator: '', decoratorPrincipal: '', decoratorTel: '', decorateStage: '' }),
    redecorateIntention: doc.redecorateIntention,
    redecorateType: wantsChange ? doc.redecorateType : '',
    redecorateSpace: inSpaces ? splitCodes(doc.redecorateSpace) : [],
    redecorateRemark: ofAppliances ? doc.redecorateRemark : '',
  }
}

/**
 * Compares strictly, so the text "1" finds nothing among WISHES, whose values are numbers. Without
 * a match there is no label.
 */
const labelIn = (choices: KitOption<string | number>[], chosen?: string | number) =>
  choices.find(({ value }) => value === chosen)?.label

/** The same to read; pictures, the recording and its analysis are drawn by slots. */
export function doorRecordRows(record: DoorRecord, dictionary: Dictionary): InfoRow[] {
  // In a record the spaces are a list, unlike the joined text in the form; a record without them
  // counts as having none.
  const { redecorateIntention, redecorateSpace = [] } = record
  // A stored record has the same four answers as the form, so the rows show under the conditions
  // that the fields do.
  const { isDecorated, isByOthers, wantsChange, inSpaces, ofAppliances } = topicsOf(record)
  // The names come in the order of the dictionary, not of the record, and a code that the
  // dictionary doesn't have is dropped.
  const spaces = spacesOf(dictionary).flatMap(({ label, value }) => (redecorateSpace.includes(value) ? label : []))
  // Rows with a false when don't apply to this record. The wish itself goes by undefined, not by
  // truth, so that a 0 is still read as 否.
  return [
    { label: '装修情况', value: record.decorateRemark },
    { label: '照片', slot: 'photos' },
    { label: '装修状态', value: labelIn(byValue(dictionary(STATUS)), record.decorateStatus) },
    { label: '施工类型', value: labelIn(byValue(dictionary(TYPE)), record.decorateType), when: isDecorated },
    { label: '施工方', value: record.decorator, when: isByOthers },
    { label: '负责人', value: record.decoratorPrincipal, when: isByOthers },
    { label: '电话', value: record.decoratorTel, when: isByOthers },
    { label: '阶段', value: labelIn(byValue(dictionary(STAGE)), record.decorateStage), when: isByOthers },
    {
      label: '是否有整改需求',
      value: labelIn(WISHES, redecorateIntention),
      when: redecorateIntention !== undefined,
    },
    { label: '整改类型', value: labelIn(REDECORATION, record.redecorateType), when: wantsChange },
    { label: '整改空间', value: spaces.join('、'), when: inSpaces },
    { label: '沟通细节', value: record.redecorateRemark, when: ofAppliances },
  ]
}
