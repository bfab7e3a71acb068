import { reactive, ref, type Ref } from 'vue'
import type { ProcessStartInfo } from '@/api/approval'
import { apiWorkflowAgree } from '@/api/workflow'
import { withOverlay } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'
import { emitAppEvent } from './appEvents'
import { useApprovalStart, type ApprovalQuery } from './useApprovalStart'
import { usePage } from './usePage'
import { useSubmit, type Check } from './useSubmit'

/** "reEdit": a document that its approval has sent back to the initiator. */
export type DocMode = 'new' | 'change' | 'reEdit'

export interface Saving {
  mode: DocMode
  /** Saved as it is, to be submitted later. */
  draft: boolean
  /** Null when no approval applies. */
  startInfo: ProcessStartInfo | null
}

export interface DocFormDefinition<Doc extends object, Answer = unknown> {
  /** A new, empty document. */
  blank: () => Doc
  /** The id of the document to edit, from the page's parameters. */
  recordId?: string
  /** Answers the stored document; a refusal leaves the form unsendable until it is loaded. */
  load?: (id: string) => Promise<ApiResponse<Doc>>
  /** Fills a new document: default texts, what the opener has chosen. */
  preset?: (doc: Doc) => unknown
  /** Which approval applies; null when none can. Not asked for a returned document. */
  approval?: (doc: Doc) => ApprovalQuery | null
  /** In order; the text of the first that fails is shown. */
  checks: (doc: Doc, saving: Pick<Saving, 'mode' | 'draft'>) => Check[]
  confirm?: (doc: Doc) => Promise<boolean>
  send: (doc: Doc, saving: Saving) => Promise<ApiResponse<Answer>>
  failText?: string
  /** The events, the toast and where the form leaves to. */
  done: (saving: Saving, answer: Answer) => unknown
}

/** A form that saves a business document, starts its approval and re-edits it when it was returned. */
export function useDocForm<Doc extends object, Answer = unknown>(definition: DocFormDefinition<Doc, Answer>) {
  const page = usePage()
  const { noProcessDef, taskId = '', processInstanceId = '', title } = page.query
  const mode: DocMode = noProcessDef === 'yes' ? 'reEdit' : definition.recordId ? 'change' : 'new'
  const doc = ref(definition.blank()) as Ref<Doc>
  const state = ref<'loading' | 'error' | 'ready'>('loading')
  const approval = useApprovalStart(() => (mode === 'reEdit' ? null : (definition.approval?.(doc.value) ?? null)))
  let saving: Saving = { mode, draft: false, startInfo: null }

  if (title) page.title = title

  async function load() {
    state.value = 'loading'
    const { recordId, load: loadRecord, preset } = definition
    if (recordId && loadRecord) {
      const reply = await withOverlay(() => loadRecord(recordId)).catch(() => null)
      if (!reply?.status) {
        state.value = 'error'
        return
      }
      doc.value = reply.data
    } else {
      await preset?.(doc.value)
    }
    state.value = 'ready'
    await approval.learn()
  }

  /** Takes the returned document's approval task on to the next approver. */
  async function resubmit(reply: ApiResponse<Answer>) {
    if (!reply.status) return reply
    const agreed = await apiWorkflowAgree({ taskId, processInstanceId, comments: '' })
    if (!agreed.status) return agreed
    emitAppEvent('refresh_audit_flow_detail')
    emitAppEvent('refresh_audit_flow_list')
    return reply
  }

  const { busy, submit } = useSubmit<Answer>({
    checks: () => definition.checks(doc.value, saving),
    async confirm() {
      const startInfo = await approval.startInfo()
      if (startInfo === false) return false
      saving = { ...saving, startInfo }
      return (await definition.confirm?.(doc.value)) ?? true
    },
    async send() {
      const reply = await definition.send(doc.value, saving)
      return mode === 'reEdit' ? resubmit(reply) : reply
    },
    failText: definition.failText ?? '提交失败',
    done: (answer) => definition.done(saving, answer),
  })

  function save(draft: boolean) {
    if (state.value !== 'ready' || busy.value) return
    saving = { mode, draft, startInfo: null }
    return submit()
  }

  void load()

  return reactive({
    doc,
    mode,
    state,
    approval,
    busy,
    load,
    submit: () => save(false),
    saveDraft: () => save(true),
  })
}
