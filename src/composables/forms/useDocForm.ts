import { computed, reactive, ref, type Ref } from 'vue'
import type { ProcessStartInfo } from '@/api/approval'
import { apiWorkflowAgree } from '@/api/workflow'
import { askUser, withOverlay } from '@/core/feedback'
import { back } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'
import { emitAppEvent } from '../page/appEvents'
import type { DocField, DocFields } from './docFields'
import { isUploading } from '../upload/uploadState'
import { useApprovalStart, type ApprovalQuery } from '../approval/useApprovalStart'
import { onBackPress, usePage } from '../page/usePage'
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

export interface DocFormDefinition<Doc extends object, Stored, Answer> {
  /** A new document. */
  blank: () => Doc
  /** The id of the document to edit, from the page's parameters, and the page's title then. */
  recordId?: string
  editTitle?: string
  /** Answers the stored document; without one the form can't be sent. */
  load?: (id: string) => Promise<ApiResponse<Stored | null>>
  toDoc?: (stored: Stored) => Doc
  /** What a new document begins with. The user may already be filling it in. */
  preset?: (doc: Doc) => Promise<Partial<Doc>>
  /** Further things that checks need to know. */
  prepare?: () => Promise<unknown>
  /** Which approval applies; null when none can. Not asked for a returned document. */
  approval?: (doc: Doc) => ApprovalQuery | null
  fields: (doc: Doc) => DocFields<Doc>
  /** Whether the document can be saved as a draft, and whether drafts name their approvers already. */
  drafts?: (doc: Doc) => boolean
  approveDrafts?: boolean
  /** In order; the text of the first that fails is shown. */
  checks: (doc: Doc, saving: Pick<Saving, 'mode' | 'draft'>) => Check[]
  /** A last question before the document is sent. */
  confirm?: (doc: Doc) => Promise<boolean>
  send: (doc: Doc, saving: Saving) => Promise<ApiResponse<Answer>>
  failText?: (saving: Saving) => string
  /** The events, the toast and where the form leaves to. */
  done: (doc: Doc, saving: Saving, answer?: Answer) => unknown
}

/** A form that saves a business document, starts its approval and re-edits it when it was returned. */
export function useDocForm<Doc extends object, Stored, Answer>(definition: DocFormDefinition<Doc, Stored, Answer>) {
  const page = usePage()
  const { noProcessDef, taskId = '', processInstanceId = '', title } = page.query
  const { recordId } = definition
  const mode: DocMode = noProcessDef === 'yes' ? 'reEdit' : recordId ? 'change' : 'new'
  const doc = ref(definition.blank()) as Ref<Doc>
  const state = ref<'loading' | 'error' | 'ready' | 'saved'>('loading')
  const approval = useApprovalStart(() => (mode === 'reEdit' ? null : (definition.approval?.(doc.value) ?? null)))
  let saving: Saving = { mode, draft: false, startInfo: null }
  let loading: Promise<void>
  let untouched = JSON.stringify(doc.value)

  page.title = (recordId && definition.editTitle) || title || page.title

  const isChanged = () => JSON.stringify(doc.value) !== untouched

  async function read(): Promise<Partial<Doc> | undefined> {
    if (!recordId) return definition.preset?.(doc.value)
    const reply = await definition.load?.(recordId).catch(() => null)
    if (!reply?.status || !reply.data) throw new Error('The document could not be loaded')
    return definition.toDoc!(reply.data)
  }

  async function begin() {
    const known = await read()
    const isWritten = isChanged()
    Object.assign(doc.value, known)
    if (!isWritten) untouched = JSON.stringify(doc.value)
  }

  async function fill() {
    state.value = 'loading'
    try {
      await Promise.all([begin(), definition.prepare?.()])
      state.value = 'ready'
      void approval.learn()
    } catch {
      state.value = 'error'
    }
  }
  const load = () => (loading = fill())

  /** Takes the returned document's approval task on to the next approver. */
  async function resubmit(reply: ApiResponse<Answer>) {
    if (!reply.status) return reply
    const agreed = await apiWorkflowAgree({ taskId, processInstanceId, comments: '' })
    // Also when it was refused: the document has been saved, and its approval may have moved on elsewhere.
    emitAppEvent('refresh_audit_flow_detail')
    emitAppEvent('refresh_audit_flow_list')
    return agreed.status ? reply : agreed
  }

  const { busy, submit } = useSubmit<Answer>({
    checks: () => definition.checks(doc.value, saving),
    async confirm() {
      const startInfo = saving.draft && !definition.approveDrafts ? null : await approval.startInfo()
      if (startInfo === false) return false
      saving = { ...saving, startInfo }
      return (await definition.confirm?.(doc.value)) ?? true
    },
    async send() {
      const reply = await definition.send(doc.value, saving)
      return mode === 'reEdit' ? resubmit(reply) : reply
    },
    get failText() {
      return definition.failText?.(saving) ?? '提交失败'
    },
    done(answer) {
      state.value = 'saved'
      return definition.done(doc.value, saving, answer)
    },
  })

  async function save(draft: boolean) {
    if (state.value === 'loading') await withOverlay(() => loading)
    if (state.value !== 'ready' || busy.value) return
    saving = { mode, draft, startInfo: null }
    await submit()
  }

  async function askToLeave() {
    const leaves = await askUser({
      content: '填写的内容还没有保存，确定离开吗？',
      confirmText: '离开',
      cancelText: '继续填写',
    })
    if (!leaves) return
    state.value = 'saved'
    await back()
  }
  onBackPress(() => {
    if (state.value === 'saved' || !(isUploading() || isChanged())) return false
    void askToLeave()
    return true
  })

  void load()

  return reactive({
    doc,
    mode,
    state,
    approval,
    busy,
    fields: computed(() => definition.fields(doc.value).filter((field): field is DocField<Doc> => !!field)),
    hasDrafts: computed(() => mode !== 'reEdit' && !!definition.drafts?.(doc.value)),
    load,
    submit: () => save(false),
    saveDraft: () => save(true),
  })
}
