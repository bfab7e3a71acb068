import type { AuditStatus } from '@/api/approval'
import type { UploadedFile } from '@/api/file'
import { apiProjectAttachmentBatchDelete } from '@/api/project'
import { askForText, askUser, showToast } from '@/core/feedback'
import type { InfoRow, Tone } from '@/core/kit'
import type { ApiResponse } from '@/core/rest'
import { announceChange } from '../customer/changes'
import { useAppEvent } from '../page/appEvents'
import { callAndTell, confirmCall } from '../page/serverCalls'
import { useFresh, type Shown } from '../page/useFresh'
import { useRecordContext } from '../record/recordContext'

/** What panels show of money that was booked or asked for, whatever the server calls it. */
export interface MoneyEntry {
  createTime: number
  amount: string | number | undefined
  creator?: string
  avatar?: string
  post?: string
  /** How it stands with the money, in a word. */
  state?: string
  tone?: Tone
  tags?: (string | undefined)[]
  text?: string
  lines?: InfoRow[]
  pictures?: UploadedFile[]
  /** How far the approval has got, where a stamp says it. */
  stamp?: AuditStatus | ''
  processInstanceId?: string
}

interface Voiding<Record> {
  /** The actions as the permission codes call them. */
  rights: { void: string; remove?: string }
  /** Whether a record can still be voided. */
  isOpen: (record: Record) => boolean
  /** What it means to void one; without such a warning, the user has to say why. */
  warning?: string
  cancel: (record: Record, reason: string) => Promise<ApiResponse>
  /** Left out where voided records are kept for good. */
  remove?: (record: Record) => Promise<ApiResponse>
  /** Follows a refusal too: somebody else may have been quicker. */
  refresh: (record: Record) => unknown
}

/** Records of money are not deleted at once: first they are voided and stay in sight. */
export function useVoiding<Record extends { auditStatus?: string }>(voiding: Voiding<Record>) {
  const { rights, isOpen, warning, cancel, remove, refresh } = voiding
  const context = useRecordContext()
  const may = (right?: string) => context.platform === 'B' && !!right && context.can(right)

  async function askForReason() {
    const confirmText = '确认作废'
    if (!warning) return askForText('请输入作废原因', { confirmText })
    return (await askUser({ title: '温馨提示', content: warning, confirmText })) ? '' : null
  }

  async function voidRecord(record: Record) {
    const reason = await askForReason()
    if (reason === null) return
    await callAndTell({
      call: () => cancel(record, reason),
      okText: '作废成功',
      // Whoever has signed or paid may not have any more.
      done: () => announceChange('customer'),
    })
    await refresh(record)
  }

  async function removeRecord(record: Record) {
    if (!(await askUser({ title: '是否删除该记录吗？' }))) return
    await callAndTell({ call: () => remove!(record), okText: '删除成功' })
    await refresh(record)
  }

  /** What the user may do with a record, as `money-record` offers it. */
  return (record: Record) => [
    ...(isOpen(record) && may(rights.void) ? [{ text: '作废', run: () => voidRecord(record) }] : []),
    ...(record.auditStatus === 'cancel' && may(rights.remove)
      ? [{ text: '删除', run: () => removeRecord(record) }]
      : []),
  ]
}

/** Files of a voided record can be taken out one by one. */
export function removeFile(file: { id?: string } | undefined, done: () => unknown, kind = '图片') {
  const id = file?.id
  if (!id) return showToast(`${kind} ID 不存在，无法删除`)
  return confirmCall({
    title: '温馨提示',
    content: `确定删除该${kind}吗？`,
    call: () => apiProjectAttachmentBatchDelete({ idList: [id] }),
    okText: '删除成功',
    failText: '删除失败',
    done,
  })
}

/** So long it takes until the server's lists and totals know of a payment that has just been saved. */
const ENTERED_MS = 1000

/** Keeps what a panel shows of money fresh, also when somebody has paid, asked for some or been asked for it. */
export function useFreshMoney(...panel: Shown[]) {
  for (const shown of panel) useFresh(shown)
  const renew = () => panel.forEach((shown) => void shown.refresh())
  useAppEvent('updatePayRecordsList', () => void setTimeout(renew, ENTERED_MS))
}
