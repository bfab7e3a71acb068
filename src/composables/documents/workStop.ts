import type { Resumption, StopResumeRecord } from '@/api/siteRecord'
import { formatDate } from '@/core/date'
import { dayStart } from '@/core/plan/calendar'
import { useAppStore } from '@/stores/appState'
import type { DocFields, FieldContext } from '../forms/docFields'
import { followLetter } from './letter'

export const STOP_REASONS = 'root_erp_project_stop_work_reason'

export type WorkStop = Omit<StopResumeRecord, 'createTime' | 'creator' | 'creatorId'>

/** In words; empty until the dictionary has been loaded. */
export const stopReason = ({ reason }: Pick<WorkStop, 'reason'>) => useAppStore().getDictItemName(STOP_REASONS, reason)

export const workStopFields = (_: WorkStop, { mode, dictionary }: FieldContext): DocFields<WorkStop> => [
  { is: 'choice', label: '停工原因', required: true, key: 'reason', options: dictionary(STOP_REASONS) },
  {
    is: 'date',
    label: '停工日期',
    required: true,
    key: 'stopReturnDate',
    from: dayStart(Date.now()),
    // The site has been standing still since that day.
    disabled: mode === 'change',
  },
  {
    is: 'text',
    label: '停工说明',
    required: mode === 'approve' ? '请填写停工说明' : true,
    key: 'description',
    placeholder: '输入停工说明',
    max: mode === 'approve' ? 500 : 300,
  },
  { is: 'files', label: '图片', key: 'attachments' },
]

/** The explanation for the owner names the reason and the day; empty until both are known. */
function stopLetter(stop: WorkStop, when: '在' | '将在') {
  const [reason, day] = [stopReason(stop), formatDate(stop.stopReturnDate)]
  return reason && day ? `尊敬的业主，因${reason}，您家项目${when}${day}停工` : ''
}

export function explainStop(stop: WorkStop, edited: string, before: WorkStop) {
  if (!['reason', 'stopReturnDate'].includes(edited)) return
  const earlier = [stopLetter(before, '在'), stopLetter(before, '将在')]
  stop.description = followLetter(stop.description, earlier, stopLetter(stop, edited === 'reason' ? '将在' : '在'))
}

export type WorkResumption = Pick<Resumption, 'stopReturnDate' | 'description' | 'attachments'> & {
  /** The works can't go on before they have stopped, nor in the past. */
  firstDay: number
}

export function toResumption(stop?: WorkStop): WorkResumption {
  const firstDay = dayStart(Math.max(Date.now(), stop?.stopReturnDate ?? 0))
  const resumption = { firstDay, stopReturnDate: firstDay, attachments: [] }
  return { ...resumption, description: resumptionLetter(resumption) }
}

export const resumptionFields = ({ firstDay }: WorkResumption): DocFields<WorkResumption> => [
  { is: 'date', label: '复工日期', required: true, key: 'stopReturnDate', from: firstDay },
  { is: 'text', label: '复工说明', required: true, key: 'description', placeholder: '输入复工说明', max: 300 },
  { is: 'files', label: '图片', key: 'attachments' },
]

const resumptionLetter = ({ stopReturnDate }: Pick<WorkResumption, 'stopReturnDate'>) =>
  `尊敬的业主，您的工地已于${formatDate(stopReturnDate)}复工`

export function explainResumption(doc: WorkResumption, edited: string, before: WorkResumption) {
  if (edited !== 'stopReturnDate') return
  doc.description = followLetter(doc.description, [resumptionLetter(before)], resumptionLetter(doc))
}
