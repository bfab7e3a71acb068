/*
 * Describes the forms for halting work on a site and for taking it up again, and words the
 * messages to the owner. A resumption is derived from a stop: its earliest day is worked out
 * first, then serves as the preset date, as the lower limit of the date field and as the day named
 * in the text.
 */
import type { Resumption, StopResumeRecord } from '@/api/siteRecord'
import { formatDate } from '@/core/date'
import { dayStart } from '@/core/plan/calendar'
import { useAppStore } from '@/stores/appState'
import type { DocFields, FieldContext } from '../forms/docFields'

/**
 * The options of the choice and the name put into the explanation are both looked up under this
 * key, so they have to stay on the same dictionary.
 */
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

/** The explanation for the owner names the reason and the day. */
export function explainStop(stop: WorkStop, edited: string) {
  const [reason, day] = [stopReason(stop), formatDate(stop.stopReturnDate)]
  // Editing the text itself leaves it alone, but a later change of reason or day overwrites it.
  // Without a name for the reason or a day, the old text stays.
  if (!['reason', 'stopReturnDate'].includes(edited) || !reason || !day) return
  stop.description = `尊敬的业主，因${reason}，您家项目${edited === 'reason' ? '将' : ''}在${day}停工`
}

export type WorkResumption = Pick<Resumption, 'stopReturnDate' | 'description' | 'attachments'> & {
  /** The works can't go on before they have stopped, nor in the past. */
  firstDay: number
}

export function toResumption(stop?: WorkStop): WorkResumption {
  // The later of now and the stop counts, cut to the start of its day: on 10 March at 15:30, a
  // stop on 15 March at 09:00 gives 15 March. Without a stop, the 0 loses and today is taken.
  const firstDay = dayStart(Math.max(Date.now(), stop?.stopReturnDate ?? 0))
  const resumption = { firstDay, stopReturnDate: firstDay, attachments: [] }
  return { ...resumption, description: explainResumption(resumption) }
}

export const resumptionFields = ({ firstDay }: WorkResumption): DocFields<WorkResumption> => [
  { is: 'date', label: '复工日期', required: true, key: 'stopReturnDate', from: firstDay },
  { is: 'text', label: '复工说明', required: true, key: 'description', placeholder: '输入复工说明', max: 300 },
  { is: 'files', label: '图片', key: 'attachments' },
]

export const explainResumption = ({ stopReturnDate }: Pick<WorkResumption, 'stopReturnDate'>) =>
  `尊敬的业主，您的工地已于${formatDate(stopReturnDate)}复工`
