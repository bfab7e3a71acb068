import { computed, reactive, ref } from 'vue'
import type { AuditType, ProcessInstanceComment, WorkflowTaskInfo } from '@/api/approval'
import { apiCustomerInfo, type Customer } from '@/api/customer'
import { apiProjectInfoInfoBycustomerid } from '@/api/project'
import {
  apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId,
  apiWorkflowGetProcessInstanceComment,
  apiWorkflowProcessInstanceInfoByProcessInstanceId,
  apiWorkflowTaskInfoInfo,
} from '@/api/workflow'
import { useImageVideoCountRule } from '@/composables/useImageVideoCountRule'
import { usePage } from '@/composables/usePage'
import type { ApiResponse } from '@/core/rest'
import { useAppStore } from '@/stores/appState'
import { AUDIT_TYPES } from './auditTypes'

const VIEW = 'view_audit_detail'
const NOTHING = { status: false } as const

/** The data of a reply; nothing when it failed, which the client has told the user. */
const dataOf = async <T>(call: Promise<ApiResponse<T>>) => {
  const reply = await call.catch(() => NOTHING)
  return reply.status ? reply.data : null
}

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
  const customerConfirmSignature = ref(0)
  const log = ref<ProcessInstanceComment[]>([])

  function readRecord(): Promise<ApiResponse<WorkflowTaskInfo | null>> {
    const { id = '', source, processInstanceId } = query
    return source === VIEW && processInstanceId
      ? apiWorkflowProcessInstanceInfoByProcessInstanceId({ processInstanceId })
      : apiWorkflowTaskInfoInfo({ id })
  }

  async function codeOf(label: string) {
    const find = async (force: boolean) =>
      (await store.getDictEnums('AuditTypeEnum', force).catch(() => [])).find(({ desc }) => desc === label)
    return ((await find(false)) ?? (await find(true)))?.name as AuditType | undefined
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
    const reply = await apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId(query).catch(() => NOTHING)
    if (reply.status) customerConfirmSignature.value = reply.data?.customerConfirmSignature ?? 0
  }

  async function loadLog(processInstanceId: string) {
    log.value = (await dataOf(apiWorkflowGetProcessInstanceComment({ processInstanceId }))) ?? log.value
  }

  async function load() {
    state.value = 'loading'
    const record = await dataOf(readRecord())
    if (!record) return void (state.value = 'error')
    const { customerId = query.customerId, customerName = '', tel, processInstanceId } = record
    // The header stands from the start, so that nothing below it moves.
    if (customerId) customer.value ??= { id: customerId, name: customerName, tel }
    const auditType = await codeOf(record.auditType)
    const type = auditType && AUDIT_TYPES[auditType]
    const around = [
      loadLog(processInstanceId),
      customerId && loadCustomer(customerId),
      type?.siteBound && loadSite(record),
      type?.form && getImageVideoConfig(),
    ]
    // Without it a form would tell the approver that no signature is needed.
    if (type?.needsSignatureConfig && customerId) await loadSignatureConfig(auditType!, customerId)
    task.value = { ...record, customerId }
    code.value = auditType
    state.value = 'ready'
    await Promise.all(around)
  }

  return reactive({
    state,
    task,
    code,
    customer,
    siteId,
    log,
    load,
    type: computed(() => code.value && AUDIT_TYPES[code.value]),
    /** Waits for the user. */
    isPending: computed(() => task.value?.auditStatus === '待审核'),
    /** Has come back to its initiator. */
    isReturned: computed(() => task.value?.activityId === 'root'),
    isReadOnly: computed(() => {
      const { auditStatus, processStatus, activityId } = task.value ?? {}
      return query.source === VIEW || auditStatus === '已审核' || processStatus === '审核通过' || activityId === 'root'
    }),
    context: computed(() => ({
      task: task.value!,
      uploadTip: uploadTip.value,
      customerConfirmSignature: customerConfirmSignature.value,
    })),
  })
}

export type ApprovalDetail = ReturnType<typeof useApprovalDetail>
