/*
 * Holds the actions of a contract's page in one table and picks those that fit the state of the
 * contract. Each action is run with the page, whose own callbacks reload it, close it or open its
 * sheets. The two grave ones first ask through `confirmCall`; once the server has agreed, they
 * announce the change and then go on with the page. The order of the table is the order in which
 * the actions are offered.
 */
import { apiCustomerContractCancel, type CustomerContract } from '@/api/contract'
import { apiCustomerContractCancelEsign, apiCustomerContractDelete } from '@/api/contractSigning'
import { isElectronic } from '@/composables/contract/contractKinds'
import { openContractWizard } from '@/composables/contract/contractWizard'
import { isSigned, isUnsent, isUnsigned } from '@/composables/contract/signState'
import { announceChange } from '@/composables/customer/changes'
import { confirmCall } from '@/composables/page/serverCalls'
import { showToast } from '@/core/feedback'
import { isWebAddress } from '@/core/hosts'
import type { ApiResponse } from '@/core/rest'
import { openOutside } from '@/platform/browser'
import { downloadContract, viewContract } from './contractFile'

/** The page on which the contract stands. */
export interface ContractPage {
  contract: CustomerContract
  reload: () => unknown
  /** Tells why the page closes. */
  leave: (reason: string, ms: number) => unknown
  share: () => unknown
  supplement: () => unknown
}

export interface ContractAction {
  /**
   * A function where the wording depends on the contract, as for the download.
   */
  label: string | ((contract: CustomerContract) => string)
  icon: string
  /** Ends the contract. */
  isGrave?: boolean
  /**
   * An action without it is offered for every contract.
   */
  when?: (contract: CustomerContract) => boolean
  run: (page: ContractPage) => unknown
}

const DANGER = 'var(--danger)'
const LEAVE_AFTER = 800
/**
 * By pdfGenerateStatus; a status that is not listed reads as the plain '下载'.
 */
const DOWNLOADS: Partial<Record<number, string>> = { 0: '生成中', 2: '重新生成' }

/** The number tells apart contracts that are called alike. */
const about = (question: string, { contractNo = '' }: CustomerContract) => `${question}\n合同编号：${contractNo}`

/** The wizard goes on with it. */
function edit({ contract }: ContractPage) {
  const { id, customerId, projectAddress, customerContractElectronic = {} } = contract
  return openContractWizard(contract, {
    customerId,
    customerName: contract.customerName || customerContractElectronic.customerName,
    customerTel: contract.customerTel || customerContractElectronic.customerTel,
    projectAddress,
    contractId: id,
  })
}

/** Where both sides sign that the contract ends, if they have to. */
export function furtherStep(data: unknown) {
  // The data may be a bare string, a record or nothing. Null would break the destructuring, while
  // a string simply has none of these fields.
  const { url, redirectUrl, jumpUrl, signUrl } = (data ?? {}) as Partial<Record<string, unknown>>
  const addresses = [data, url, redirectUrl, jumpUrl, signUrl].filter((text) => typeof text === 'string')
  // An id such as '100120043' is a string too, but no web address, so it yields undefined.
  // Trimming comes first, so that blanks around an address don't rule it out.
  return addresses.map((text) => text.trim()).find(isWebAddress)
}

const voidSigned = ({ contract, reload }: ContractPage) =>
  confirmCall({
    title: '温馨提示',
    content: about('确定要作废当前合同吗？', contract),
    confirmText: '继续作废',
    confirmColor: DANGER,
    busyText: '作废中...',
    call: () => apiCustomerContractCancel({ id: contract.id }),
    failText: '作废失败',
    done({ data }: ApiResponse) {
      // Announced before anything is opened: the contract has changed even if the browser then
      // fails to open.
      announceChange('contracts')
      const address = furtherStep(data)
      // The page is not reloaded on this path; a browser that won't open only leads to a toast.
      if (address) return openOutside(address).catch(() => showToast('打开浏览器失败'))
      showToast('已作废')
      return reload()
    },
  })

/** A draft is deleted; what the customer has seen stays, and is cancelled. */
function withdraw({ contract, leave }: ContractPage) {
  const { id } = contract
  // The verb runs through all the texts: '删除' gives '确认删除', '删除中...', '删除失败' and '已删除'. The two
  // calls name the contract differently, one by `id`, the other by `contractId`.
  const [verb, question, call] = isUnsent(contract)
    ? (['删除', '确定要删除当前草稿合同吗？', () => apiCustomerContractDelete({ id })] as const)
    : (['取消', '确定要取消当前合同吗？', () => apiCustomerContractCancelEsign({ contractId: id })] as const)
  return confirmCall({
    title: '温馨提示',
    content: about(question, contract),
    confirmText: `确认${verb}`,
    confirmColor: DANGER,
    busyText: `${verb}中...`,
    call,
    failText: `${verb}失败`,
    done() {
      announceChange('contracts')
      leave(`已${verb}`, LEAVE_AFTER)
    },
  })
}

const ACTIONS: ContractAction[] = [
  { label: '查看文件', icon: 'view', run: ({ contract }) => viewContract(contract) },
  {
    // A missing status counts as 1, which has no entry and so gives '下载'. It takes `??`, since 0
    // is a status of its own: '生成中'.
    label: (contract) => (isElectronic(contract) && DOWNLOADS[contract.pdfGenerateStatus ?? 1]) || '下载',
    icon: 'download',
    run: ({ contract }) => downloadContract(contract),
  },
  { label: '编辑', icon: 'xiugai', when: isUnsent, run: edit },
  { label: '作废', icon: 'tingzhi', isGrave: true, when: isSigned, run: voidSigned },
  {
    label: '补充协议',
    icon: 'hetongbaojia',
    when: (contract) => isSigned(contract) && contract.docType === 'main',
    run: ({ supplement }) => supplement(),
  },
  { label: '取消合同', icon: 'guanbi', isGrave: true, when: isUnsigned, run: withdraw },
  { label: '转发分享', icon: 'fenxiang', run: ({ share }) => share() },
]

/**
 * With `||` instead of `??` a condition that answers false would still let its action through.
 */
export const actionsOf = (contract: CustomerContract) => ACTIONS.filter(({ when }) => when?.(contract) ?? true)
