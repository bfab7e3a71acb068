import { computed, nextTick, reactive, ref, shallowRef, watch } from 'vue'
import type { AuditType, NextActivityUser, ProcessStartInfo, WorkflowAuditConfig } from '@/api/approval'
import {
  apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId,
  apiWorkflowAuditConfigListWorkflowAuditConfigByCustomerId,
} from '@/api/workflow'
import { showToast, withOverlay } from '@/core/feedback'
import { asList } from '@/core/reply'

/** What the user hears while it can't be learnt whether a document needs an approval. */
export const APPROVAL_UNKNOWN = '审批流程获取失败，请稍后重试'

/** Where the customer's configuration stands: alone, in a list, or alone where the list is empty. Users choose from lists. */
type Lookup = 'single' | 'list' | 'choose'

export interface ApprovalQuery {
  auditType: AuditType
  customerId: string
  lookup?: Lookup
  /** The configuration that counts, for pages on which the document itself names it. */
  config?: WorkflowAuditConfig
  /** What the choice of a process is called; usually "审核流程". */
  chooserLabel?: string
  /** False leaves out the remark for the approvers. */
  remark?: boolean
  /** Also counts for a document that its approval has sent back. */
  inReEdit?: boolean
  /** The document needs its approval only at a later step: here it is enough to know of it, if that can be. */
  later?: boolean
}

/** What the part on the page knows: the process's next approvers and the remark. */
export interface AuditFlowPartHandle {
  /** Settles when the approvers that are being asked for have arrived. */
  getNextAuditor: () => Promise<void>
  validAuditor: () => boolean
  getData: () => { nextActivityUserList: NextActivityUser[]; comment: string }
}

/** The answer as a list; null when it could not be learnt. */
export async function findConfigs(
  asked: Pick<ApprovalQuery, 'auditType' | 'customerId' | 'lookup'>,
): Promise<WorkflowAuditConfig[] | null> {
  const { auditType, customerId, lookup = 'single' } = asked
  const query = { auditType, customerId }
  if (lookup !== 'single') {
    const reply = await apiWorkflowAuditConfigListWorkflowAuditConfigByCustomerId(query).catch(() => null)
    const list = reply?.status ? asList(reply.data) : null
    if (lookup === 'list' || list?.length) return list
  }
  const single = await apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId(query).catch(() => null)
  if (!single?.status) return null
  return single.data ? [single.data] : []
}

/**
 * The approval that saving a document starts. Only a successful answer without a process means that none
 * applies: as long as it is not known, saving asks again.
 */
export function useApprovalStart(query: () => ApprovalQuery | null) {
  const state = ref<'unknown' | 'none' | 'applies'>('unknown')
  const processes = ref<WorkflowAuditConfig[]>([])
  const config = ref<WorkflowAuditConfig>()
  const processDefinitionId = ref('')
  const part = shallowRef<AuditFlowPartHandle | null>(null)
  let latest = 0
  let learning: Promise<boolean>

  async function find(): Promise<boolean> {
    const turn = ++latest
    const asked = query()
    let found: WorkflowAuditConfig[] | null = asked?.config ? [asked.config] : []
    // What is known takes no time: the part on the page then stays, with all that was typed into it.
    if (asked && !asked.config) found = await findConfigs(asked)
    if (turn !== latest) return learning
    if (!found && !asked?.later) return false
    const [first] = found ?? []
    processes.value = found && found.length > 1 ? found : []
    config.value = first
    processDefinitionId.value = first?.processDefinitionId ?? ''
    state.value = first?.processTemplateId && !asked?.later ? 'applies' : 'none'
    return true
  }
  const learn = () => (learning = find())

  /** Another customer or kind of document may need an approval where the one before needed none. */
  watch(
    () => JSON.stringify(query()),
    () => {
      if (!latest) return
      state.value = 'unknown'
      void learn()
    },
  )

  /** Asks again where it hasn't been learnt; false when it can't be, which the user then knows. */
  async function ensureKnown() {
    const isKnown = state.value !== 'unknown' || (await withOverlay(learn))
    if (!isKnown) showToast(APPROVAL_UNKNOWN)
    return isKnown
  }

  /** What the save request carries; null when no approval applies, false when the document can't be sent yet. */
  async function startInfo(): Promise<ProcessStartInfo | null | false> {
    if (!(await ensureKnown())) return false
    if (state.value === 'none') return null
    // The part may have only just appeared, or could not learn the approvers before.
    await nextTick()
    if (!part.value?.getData().nextActivityUserList.length) await part.value?.getNextAuditor()
    if (!part.value?.validAuditor()) return false
    return { ...part.value.getData(), processDefinitionId: processDefinitionId.value }
  }

  const setPart = (handle: unknown) => (part.value = handle as AuditFlowPartHandle | null)
  const chooseProcess = (id: string) => (processDefinitionId.value = id)

  return reactive({
    state,
    query: computed(query),
    processes,
    config,
    processDefinitionId,
    setPart,
    chooseProcess,
    learn,
    ensureKnown,
    startInfo,
  })
}

export type ApprovalStart = ReturnType<typeof useApprovalStart>
