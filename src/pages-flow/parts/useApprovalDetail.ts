import { computed, reactive, ref } from 'vue'
import type { AuditType, ProcessInstanceComment, WorkflowTaskInfo } from '@/api/approval'
import { apiCustomerInfo, type Customer } from '@/api/customer'
import type { EnumItem } from '@/api/dictionary'
import { apiProjectInfoInfoBycustomerid } from '@/api/project'
import {
  apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId,
  apiWorkflowGetProcessInstanceComment,
  apiWorkflowProcessInstanceInfoByProcessInstanceId,
  apiWorkflowTaskInfoInfo,
} from '@/api/workflow'
import { useImageVideoCountRule } from '@/composables/forms/useImageVideoCountRule'
import { usePage } from '@/composables/page/usePage'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'
import { useAppStore } from '@/stores/appState'
import { AUDIT_TYPES } from './auditTypes'
import { isOwnTurn } from './ownTurn'

const VIEW = 'view_audit_detail'

/** Where an approval stands; the rest of its record may change without it. */
const standingOf = ({ processStatus, auditStatus, activityId, currentUserId }: WorkflowTaskInfo) =>
  [processStatus, auditStatus, activityId, currentUserId].join()

/** One approval with its customer and its log: a task of the user's, or a whole process opened for viewing. */
export function useApprovalDetail() {
  const { query } = usePage()
  const store = useAppStore()
  const { getImageVideoConfig, uploadTip } = useImageVideoCountRule()

  const state = ref<'loading' | 'error' | 'ready'>('loading')
  const task = ref<WorkflowTaskInfo>()
  const code = ref<AuditType>()
  const customer = ref<Customer & { customerStatusName?: string }>()
  const siteId = ref('')
  const customerConfirmSignature = ref<number>()
  /** Null when it could not be had. */
  const log = ref<ProcessInstanceComment[] | null>()
  const isPending = computed(() => !!task.value && isOwnTurn(task.value))

  function readRecord(): Promise<ApiResponse<WorkflowTaskInfo | null>> {
    const { id = '', source, processInstanceId } = query
    return source === VIEW && processInstanceId
      ? apiWorkflowProcessInstanceInfoByProcessInstanceId({ processInstanceId })
      : apiWorkflowTaskInfoInfo({ id })
  }

  /** Nothing for a kind that the server doesn't list; fails when it could not be asked. */
  async function codeOf(label: string) {
    const codeIn = (kinds: EnumItem[]) => kinds.find(({ desc }) => desc === label)?.name as AuditType | undefined
    return codeIn(await store.getDictEnums('AuditTypeEnum')) ?? codeIn(await store.getDictEnums('AuditTypeEnum', true))
  }

  async function loadCustomer(id: string) {
    const found = await dataOf(apiCustomerInfo({ id }))
    if (!found) return
    const status = await store
      .getDictItemByCode('root_erp_customer_status', found.customerStatus ?? '')
      .catch(() => null)
    customer.value = { ...found, customerStatusName: status?.label }
  }

  async function loadSite({ projectId = '', customerId = '' }: WorkflowTaskInfo) {
    siteId.value = projectId
    if (!projectId) siteId.value = (await dataOf(apiProjectInfoInfoBycustomerid({ customerId })))?.id ?? ''
  }

  async function loadSignatureConfig(auditType: AuditType, customerId: string) {
    const query = { auditType, customerId }
    const reply = await apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId(query).catch(() => null)
    if (reply?.status) customerConfirmSignature.value = reply.data?.customerConfirmSignature ?? 0
  }

  async function loadLog() {
    const { processInstanceId } = task.value!
    log.value = (await dataOf(apiWorkflowGetProcessInstanceComment({ processInstanceId }))) ?? log.value ?? null
  }

  async function load() {
    state.value = 'loading'
    const record = await dataOf(readRecord())
    const auditType = record && (await codeOf(record.auditType).catch(() => null))
    if (!record || auditType === null) return void (state.value = 'error')
    const { customerId = query.customerId, customerName = '', tel } = record
    // The header stands from the start, so that nothing below it moves.
    if (customerId) customer.value ??= { id: customerId, name: customerName, tel }
    task.value = {
      ...record,
      customerId,
      processInstanceId: record.processInstanceId || query.processInstanceId || '',
      taskId: query.taskId || record.taskId,
    }
    code.value = auditType
    const type = auditType && AUDIT_TYPES[auditType]
    await Promise.all([
      loadLog(),
      customerId && loadCustomer(customerId),
      type?.siteBound && loadSite(task.value),
      type?.form && getImageVideoConfig(),
      type?.needsSignatureConfig && customerId && loadSignatureConfig(auditType!, customerId),
    ])
    state.value = 'ready'
  }

  /** Whether it has gone on since it was loaded. */
  async function hasMoved() {
    if (state.value !== 'ready') return false
    void loadLog()
    const record = await dataOf(readRecord())
    return !!record && standingOf(record) !== standingOf(task.value!)
  }

  return reactive({
    state,
    task,
    code,
    customer,
    siteId,
    log,
    loadLog,
    load,
    hasMoved,
    type: computed(() => code.value && AUDIT_TYPES[code.value]),
    /** Missing when the phone can't show the document: its kind has no form here, or not the one that it was written in. */
    form: computed(() => {
      const form = code.value && AUDIT_TYPES[code.value].form
      return !form?.codes || form.codes.includes(task.value?.formCode ?? '') ? form : undefined
    }),
    /** Waits for the user. */
    isPending,
    /** Has come back to its initiator. */
    isReturned: computed(() => task.value?.activityId === 'root'),
    isReadOnly: computed(() => {
      const { processStatus, activityId } = task.value ?? {}
      return query.source === VIEW || !isPending.value || processStatus === '审核通过' || activityId === 'root'
    }),
    context: computed(() => ({
      task: task.value!,
      uploadTip: uploadTip.value,
      customerConfirmSignature: customerConfirmSignature.value,
    })),
  })
}

export type ApprovalDetail = ReturnType<typeof useApprovalDetail>
