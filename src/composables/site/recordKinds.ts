import type { AuditType } from '@/api/approval'
import type { SubTag } from '../record/useRecordTabs'

interface RecordKind {
  /** As the site's tabs and the to-dos call it. */
  name: string
  /** Documents from whose approval a link leads to the kind's feed; null where it leads elsewhere. */
  auditType: AuditType | null
  /** Messages that open the feed. */
  message: string | null
  /** Whether the office's console offers the kind. Hidden ones open there for whoever names them in the address. */
  inConsole: 'offered' | 'hidden' | 'missing'
}

/** In the order of the site's tags. */
export const RECORD_KINDS = {
  broadcast: { name: '播报', auditType: 'PROJECT_BROADCAST', message: null, inConsole: 'offered' },
  inspection: { name: '巡检', auditType: 'PROJECT_INSPECTION', message: 'deviceProblem', inConsole: 'offered' },
  acceptance: { name: '验收', auditType: null, message: null, inConsole: 'offered' },
  rectification: { name: '整改', auditType: null, message: 'rectification', inConsole: 'hidden' },
  penaltyTicket: { name: '罚单', auditType: null, message: 'penaltyTicket', inConsole: 'hidden' },
  postpone: { name: '延期', auditType: 'PROJECT_TASK_DELAY', message: 'projectTaskDelay', inConsole: 'hidden' },
  suspendResume: { name: '停工', auditType: null, message: 'stopOrReturnProject', inConsole: 'missing' },
} satisfies Record<string, RecordKind>

/** The kinds of record in a site's feed, as its tags and the folders of their panels are called. */
export type FeedKind = keyof typeof RECORD_KINDS

const codes = Object.keys(RECORD_KINDS) as FeedKind[]

export const findKind = (field: 'name' | 'auditType' | 'message', value?: string) =>
  codes.find((code) => RECORD_KINDS[code][field] === value)

/** The feeds as tags of a site's page, with what the page has to add to some. */
export const feedTags = (more: Partial<Record<FeedKind, Partial<SubTag>>>) =>
  codes.map((code) => ({ name: RECORD_KINDS[code].name, ...more[code], code }))
