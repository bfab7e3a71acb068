import { customerCanView, customerSignatureNeed } from '@/api/options'
import type { RectificationNotice } from '@/api/siteRecord'
import { formatDate } from '@/core/date'
import type { DocFields, FieldContext } from '../forms/docFields'

export const rectificationFields = (
  { taskInfoList = [], receiverList, rectificationDate, customerCanLook = false }: RectificationNotice,
  { config }: FieldContext,
): DocFields<RectificationNotice> => [
  { is: 'line', label: '整改节点任务', value: taskInfoList.map(({ name }) => name).join('、') },
  { is: 'line', label: '处理交期', value: formatDate(rectificationDate, 'yyyy/MM/dd') },
  { is: 'line', label: '整改人', value: receiverList?.map(({ receiverName }) => receiverName).join('、') },
  {
    is: 'list',
    key: 'rectificationItemList',
    heading: (_, index) => `整改项${index + 1}`,
    folds: true,
    fields: () => [
      { is: 'text', label: '', key: 'beforeContent' },
      { is: 'files', label: '', key: 'beforeAttachmentList', accept: 'media' },
      { is: 'text', label: '整改后', key: 'afterContent' },
      { is: 'files', label: '', key: 'afterAttachmentList', accept: 'media' },
    ],
  },
  {
    is: 'radio',
    label: '需要客户签字确认',
    value: config?.customerConfirmSignature,
    options: customerSignatureNeed,
  },
  { is: 'radio', label: '给不给客户看', value: customerCanLook, options: customerCanView },
]
