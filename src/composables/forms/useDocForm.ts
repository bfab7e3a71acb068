import { computed, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import type { ProcessStartInfo } from '@/api/approval'
import { apiWorkflowAgree } from '@/api/workflow'
import { showToast, withOverlay } from '@/core/feedback'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'
import { approvalsChanged } from '../approval/approvalsChanged'
import { APPROVAL_UNKNOWN, useApprovalStart, type ApprovalQuery } from '../approval/useApprovalStart'
import { usePage } from '../page/usePage'
import { useRecovery } from '../page/useRecovery'
import type { FieldContext, PageFields } from './docFields'
import { followedUp, isFollowingUp } from './followUps'
import { isBlank, requiredChecks } from './requiredFields'
import { useDictionaries } from './useDictionaries'
import { useEdits, type FollowEdit } from './useEdits'
import { useSubmit, type Check } from './useSubmit'
import { useUnsaved } from './useUnsaved'

type DocMode = Exclude<FieldContext['mode'], 'approve'>

export interface Saving {
  mode: DocMode
  /** Saved as it is, to be submitted later. */
  draft: boolean
  /** Null when no approval applies. */
  startInfo: ProcessStartInfo | null
  /** Sent before without a change, and unanswered: it may have arrived, and what is asked about it now would count it in. */
  again: boolean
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
  /** What a new document begins with. The user may already be filling it in: what has been changed stays. */
  preset?: (doc: Doc) => Promise<Partial<Doc>>
  /** Half of that would be wrong: the form opens once all of it is there. */
  awaitsPreset?: boolean
  /** Further things that checks need to know. */
  prepare?: () => Promise<unknown>
  /** Which approval applies; null when none can. Asked for a returned document only with `inReEdit`. */
  approval?: (doc: Doc) => ApprovalQuery | null
  /** Dictionaries from which the user may choose. */
  dictionaries?: string[]
  fields: (doc: Doc, context: FieldContext) => PageFields<Doc>
  onEdit?: FollowEdit<Doc>
  /** Whether the document can be saved as a draft, and whether drafts name their approvers already. */
  drafts?: (doc: Doc) => boolean
  approveDrafts?: boolean
  /** Brings in order what has been typed, before it is checked. */
  settle?: (doc: Doc) => void
  /** Whether the fields with a star have to be filled in for that; always, unless it says otherwise. */
  mustBeComplete?: (saving: Pick<Saving, 'mode' | 'draft'>) => boolean
  /** What else must hold, in order; the text of the first that fails is shown. */
  checks?: (doc: Doc, saving: Pick<Saving, 'mode' | 'draft'>) => Check[]
  /** A last question before the document is sent. */
  confirm?: (doc: Doc, saving: Saving) => Promise<boolean>
  send: (doc: Doc, saving: Saving) => Promise<ApiResponse<Answer>>
  /** Lets the user have their way in spite of a refusal: true sends once more, false ends the attempt. */
  overrule?: (refusal: ApiResponse<Answer>) => Promise<boolean | undefined>
  /** Stands in the overlay meanwhile. */
  sendingText?: string | ((saving: Saving) => string)
  failText?: (saving: Saving) => string
  /** Shown for `okMs` before `done` runs. */
  okToast?: (saving: Saving) => string
  okMs?: number
  /** The events, and where the form leaves to. */
  done: (doc: Doc, saving: Saving, answer?: Answer) => unknown
}

/** A form that saves a business document, starts its approval and re-edits it when it was returned. */
export function useDocForm<Doc extends object, Stored, Answer>(definition: DocFormDefinition<Doc, Stored, Answer>) {
  const page = usePage()
  const { noProcessDef, taskId = '', processInstanceId = '', title } = page.query
  const { recordId } = definition
  const mode = ref<DocMode>(noProcessDef === 'yes' ? 'reEdit' : recordId ? 'change' : 'new')
  const doc = ref(definition.blank()) as Ref<Doc>
  const opened = JSON.parse(JSON.stringify(doc.value)) as Doc
  const isFilledIn = (field: keyof Doc) =>
    !isBlank(doc.value[field]) && JSON.stringify(doc.value[field]) !== JSON.stringify(opened[field])
  const state = ref<'loading' | 'error' | 'ready' | 'saved'>('loading')
  const approval = useApprovalStart(() => {
    const asked = definition.approval?.(doc.value) ?? null
    return mode.value === 'reEdit' && !asked?.inReEdit ? null : asked
  })
  const { load: loadDictionaries, dictionary } = useDictionaries(definition.dictionaries)
  const unsaved = useUnsaved(() => doc.value)
  /** The field, or words that name it, for which the form could not be sent; a new record each time. */
  const problem = shallowRef<{ about: string }>()
  const fields = computed(() => definition.fields(doc.value, { mode: mode.value, config: approval.config, dictionary }))
  let saving: Saving = { mode: mode.value, draft: false, startInfo: null, again: false }
  let loading: Promise<void>
  let isTouched = false

  page.title = (recordId && definition.editTitle) || title || page.title

  /** Whatever changes before the user has done anything is the page's own doing. */
  watch(doc, () => isTouched || unsaved.settle(), { deep: true })

  async function read(): Promise<Partial<Doc> | undefined> {
    if (!recordId) return definition.preset?.(doc.value)
    const stored = definition.load && (await dataOf(definition.load(recordId)))
    if (!stored) throw new Error('The document could not be loaded')
    return definition.toDoc!(stored)
  }

  async function begin() {
    const known: Partial<Doc> = (await read()) ?? {}
    const isWritten = unsaved.isChanged()
    for (const field of Object.keys(known) as (keyof Doc)[])
      if (recordId || !isFilledIn(field)) doc.value[field] = known[field]!
    if (!isWritten) unsaved.settle()
  }

  async function prepare() {
    const [hasDictionaries] = await Promise.all([loadDictionaries(), definition.prepare?.()])
    if (!hasDictionaries) throw new Error('The dictionaries could not be loaded')
  }

  async function fill() {
    const wasMissing = state.value === 'error'
    state.value = 'loading'
    // Whatever is still on its way at a retry would come over what has been typed since.
    const outcomes = await Promise.allSettled([begin(), prepare()])
    if (outcomes.some(({ status }) => status === 'rejected')) return void (state.value = 'error')
    state.value = 'ready'
    void approval.learn()
    if (wasMissing) announceRecovery()
  }
  const load = () => (loading = fill())
  const announceRecovery = useRecovery(() => state.value === 'error', load)

  /** Goes on with a saved document as the server has it now; what it no longer says is gone. */
  async function reopen() {
    try {
      const known = { ...definition.blank(), ...(await read()) }
      for (const key of Object.keys(doc.value)) if (!(key in known)) Reflect.deleteProperty(doc.value, key)
      Object.assign(doc.value, known)
      unsaved.settle()
      state.value = 'ready'
    } catch {
      state.value = 'error'
    }
  }

  /** Takes the returned document's approval task on to the next approver. */
  async function resubmit(reply: ApiResponse<Answer>) {
    if (!reply.status) return reply
    const agreed = await apiWorkflowAgree({ taskId, processInstanceId, comments: '' })
    // Also when it was refused: the document has been saved, and its approval may have moved on elsewhere.
    approvalsChanged()
    return agreed.status ? reply : agreed
  }

  const startsApproval = () => !saving.draft || !!definition.approveDrafts

  const { busy, submit } = useSubmit<Answer>({
    settle: () => definition.settle?.(doc.value),
    checks: () => [
      ...((definition.mustBeComplete?.(saving) ?? true) ? requiredChecks(fields.value, doc.value) : []),
      ...(definition.checks?.(doc.value, saving) ?? []),
    ],
    onProblem: (about) => (problem.value = { about }),
    async prepare() {
      const startInfo = startsApproval() ? await approval.startInfo() : null
      if (startInfo === false) return false
      saving = { ...saving, startInfo }
      return true
    },
    content: () => [doc.value, saving.draft, saving.startInfo],
    confirm: async () => (await definition.confirm?.(doc.value, saving)) ?? true,
    async send(again) {
      saving = { ...saving, again }
      const reply = await definition.send(doc.value, saving)
      return mode.value === 'reEdit' ? resubmit(reply) : reply
    },
    overrule: definition.overrule,
    get sendingText() {
      const { sendingText } = definition
      return typeof sendingText === 'function' ? sendingText(saving) : sendingText
    },
    get failText() {
      return definition.failText?.(saving) ?? '提交失败'
    },
    get okToast() {
      return definition.okToast?.(saving)
    },
    okMs: definition.okMs,
    done(answer) {
      state.value = 'saved'
      unsaved.settle()
      return definition.done(doc.value, saving, answer)
    },
  })

  async function save(draft: boolean) {
    if (state.value === 'loading') await withOverlay(() => loading)
    if (isFollowingUp()) await withOverlay(followedUp)
    if (state.value !== 'ready' || busy.value) return
    saving = { mode: mode.value, draft, startInfo: null, again: false }
    // What must be filled in can depend on it.
    const isKnown = approval.state !== 'unknown' || (await withOverlay(approval.learn))
    if (!isKnown && startsApproval()) return showToast(APPROVAL_UNKNOWN)
    await submit()
  }

  void load()

  return reactive({
    doc,
    mode,
    state,
    /** A new document can be filled in while its presets are on their way. */
    isOpen: computed(
      () =>
        state.value !== 'error' && (state.value !== 'loading' || (mode.value === 'new' && !definition.awaitsPreset)),
    ),
    approval,
    busy,
    problem,
    fields,
    onEdit: useEdits(doc, definition.onEdit),
    touch: () => void (isTouched = true),
    hasDrafts: computed(() => mode.value !== 'reEdit' && !!definition.drafts?.(doc.value)),
    load,
    reopen,
    /** What stands there is a new document from now on: it has been saved, or has been withdrawn and is only here. */
    startAnew() {
      if (state.value !== 'saved') {
        isTouched = true
        unsaved.unsettle()
      }
      mode.value = 'new'
      state.value = 'ready'
    },
    submit: () => save(false),
    saveDraft: () => save(true),
  })
}
