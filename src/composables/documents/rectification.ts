/*
 * Describes one form for three stages of a rectification notice: writing it, reporting the repair,
 * and approving it. The stage follows from `mode` and from whether `choose` is given, and it
 * decides which inputs are locked and which parts of an item appear. The small predicates tell
 * whether an item has a description and a repair, where either words or files are enough.
 */
import { customerCanView, customerSignatureNeed } from '@/api/options'
import type { RectificationItem, RectificationNotice } from '@/api/siteRecord'
import type { DocFields, FieldContext } from '../forms/docFields'

export type Rectification = Omit<RectificationNotice, 'createTime' | 'creator' | 'creatorId'>

/**
 * A function rather than a constant, so that each added item gets file lists of its own.
 */
export const blankFault = (): RectificationItem => ({
  beforeContent: '',
  beforeAttachmentList: [],
  afterContent: '',
  afterAttachmentList: [],
})

/**
 * Text of spaces alone counts as none.
 */
export const isDescribed = ({ beforeContent, beforeAttachmentList }: RectificationItem) =>
  !!(beforeContent?.trim() || beforeAttachmentList?.length)

export const isRepaired = ({ afterContent, afterAttachmentList }: RectificationItem) =>
  !!(afterContent?.trim() || afterAttachmentList?.length)

/** A fault without its repair: once the others are reported, nobody can add it. */
export const isLeftOpen = (item: RectificationItem) => isDescribed(item) && !isRepaired(item)

interface Context extends Pick<FieldContext, 'mode' | 'config'> {
  /** Missing once the notice has been written: what follows is its repair. */
  choose?: { nodes: () => unknown; receivers: () => unknown }
}

export function rectificationFields(
  { taskInfoList = [], receiverList = [] }: Rectification,
  { mode, config, choose }: Context,
): DocFields<Rectification> {
  const isApproved = mode === 'approve'
  // Neither approving nor able to choose means that the notice stands and its repair is being
  // entered.
  const isRepair = !isApproved && !choose
  const nodes = taskInfoList.map(({ name }) => name)
  // Shared by the files before and after the repair; each use adds its own key. `about` carries
  // the node names, joined by commas.
  const files = {
    is: 'files',
    label: isApproved ? '' : '图片/视频',
    accept: 'media',
    watermark: 'rectification',
    about: nodes.join(),
  } as const

  // During the repair the description moves into the item's heading, so its input is dropped. The
  // earlier files stay visible but locked, and vanish when there are none.
  const fault = ({ beforeAttachmentList }: RectificationItem): DocFields<RectificationItem> => [
    !isRepair && { is: 'text', label: '', key: 'beforeContent', placeholder: '请输入整改内容', max: 500 },
    (!isRepair || !!beforeAttachmentList?.length) && { ...files, key: 'beforeAttachmentList', disabled: isRepair },
  ]
  const repair: DocFields<RectificationItem> = [
    {
      is: 'text',
      label: isApproved ? '整改后：' : '请录入整改后内容',
      key: 'afterContent',
      placeholder: '输入整改描述',
      max: 500,
    },
    { ...files, key: 'afterAttachmentList' },
  ]

  return [
    {
      is: 'pick',
      label: isApproved ? '整改节点任务' : '节点',
      required: '请选择整改节点',
      text: nodes.join('、'),
      disabled: !choose,
      pick: () => choose?.nodes(),
    },
    { is: 'date', label: '处理交期', required: '请选择整改时间', key: 'rectificationDate', disabled: !choose },
    {
      is: 'pick',
      label: '整改人',
      required: true,
      text: receiverList.map(({ receiverName }) => receiverName).join('、'),
      disabled: !choose,
      pick: () => choose?.receivers(),
    },
    {
      is: 'list',
      key: 'rectificationItemList',
      // An item without words falls back to its number, counted from 1: index 0 becomes 整改项1.
      heading: ({ beforeContent }, index) => (isRepair && beforeContent) || `整改项${index + 1}`,
      folds: isApproved,
      // While a notice is being written an item shows its repair only if it already has one.
      // Without `choose` the repair fields are there for every item.
      fields: (item) => [...fault(item), ...(choose && !isRepaired(item) ? [] : repair)],
      add: choose && { text: '新增整改项', blank: blankFault, removing: '确定删除整改项吗？' },
    },
    (isApproved || !!config?.enableStatus) && {
      is: 'radio',
      label: '需要客户签字确认',
      value: config?.customerConfirmSignature,
      options: customerSignatureNeed,
    },
    {
      is: 'radio',
      label: '给不给客户看',
      key: 'customerCanLook',
      options: customerCanView,
      disabled: !choose || !!config?.customerConfirmSignature,
    },
  ]
}
