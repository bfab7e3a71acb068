import type { AuditType } from '@/api/approval'
import type { PageParams } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import type { AuditForm } from './auditForm'
import { acceptanceForm } from './forms/acceptance'
import { OtherAuditForm } from './forms/application'
import { BroadcastAuditForm } from './forms/broadcast'
import { ContractAuditForm } from './forms/contract'
import { CompletedAuditForm } from './forms/completion'
import { DispatchMeasureAuditForm } from './forms/dispatch'
import { RequestFundsForm } from './forms/fundRequest'
import { ProjectChangeAuditForm } from './forms/contractChange'
import { InspectionAuditForm } from './forms/inspection'
import { ProjectAuditForm } from './forms/launch'
import { ReturnMaterialForm, ReturnOrderForm } from './forms/materialReturn'
import { BaitingAuditForm, OversellingAuditForm } from './forms/pickingOrder'
import { ExtensionRequestAuditForm } from './forms/postponement'
import { PurchaseAuditForm } from './forms/purchaseOrder'
import { ReceiptAuditForm } from './forms/receipt'
import { QuotationSubmissionReviewForm } from './forms/quotation'
import { QuotationAuditForm, QuotationChangeAuditForm } from './forms/quotationScheme'
import { RectificationForm } from './forms/rectification'
import { MarketOrderDetail, MarketOrderDetailExcess } from './forms/saleOrder'
import { LockoutAuditForm } from './forms/stopWork'

/** A returned document as the page that owns it wants it named. */
interface Returned {
  id: string
  projectId: string
  customerId: string
  /** The store that serves the customer. */
  shopId: string
}

interface AuditTypeEntry {
  /** Missing as long as the phone can't show such documents. */
  form?: AuditForm
  /** Approvers can't change such documents. */
  alwaysReadOnly?: true
  /** The documents belong to a work site; the header leads to it. */
  siteBound?: true
  /** The form tells whether the customer has to sign. */
  needsSignatureConfig?: true
  /** Where a returned document is edited: on a page, at the desk, or right here. */
  reEdit: { page: RouteName; params: (document: Returned) => PageParams } | 'desktop' | 'inPlace'
}

const onPage = (page: RouteName, params: (document: Returned) => PageParams) => ({ page, params })
const byId = (page: RouteName) => onPage(page, ({ id }) => ({ id }))
const ofSite = (page: RouteName, fixed: PageParams = {}) =>
  onPage(page, ({ id, projectId }) => ({ ...fixed, id, projectId }))
const ofShop = (page: RouteName) => onPage(page, ({ id, shopId }) => ({ id, departmentId: shopId }))

/** How each kind of document is shown to its approvers and given back to its initiator. */
export const AUDIT_TYPES: Record<AuditType, AuditTypeEntry> = {
  PROJECT: { form: ProjectAuditForm, reEdit: onPage('launchProject', ({ id }) => ({ projectId: id })) },
  RECEIPT: { form: ReceiptAuditForm, reEdit: byId('paymentInfo') },
  REQ_FUND: {
    form: RequestFundsForm,
    reEdit: onPage('request-funds', ({ id }) => ({ id, inspectionId: id, isAudit: 'yes' })),
  },
  CONTRACT: { form: ContractAuditForm, reEdit: byId('uploadContract') },
  QUOTATION_SUBMISSION_REVIEW: {
    form: QuotationSubmissionReviewForm,
    alwaysReadOnly: true,
    reEdit: byId('uploadQuotation'),
  },
  QUOTATION: { form: QuotationAuditForm, reEdit: 'desktop' },
  QUOTATION_CHANGE: { form: QuotationChangeAuditForm, reEdit: 'desktop' },
  PROJECT_MODIFY: {
    form: ProjectChangeAuditForm,
    needsSignatureConfig: true,
    reEdit: ofShop('change-project-contract'),
  },
  PROJECT_TASK_DELAY: {
    form: ExtensionRequestAuditForm,
    siteBound: true,
    needsSignatureConfig: true,
    reEdit: ofShop('work-site-postpone'),
  },
  PROJECT_MATERIAL: {
    form: BaitingAuditForm,
    alwaysReadOnly: true,
    siteBound: true,
    reEdit: ofSite('work-site-material-bill', { type: 'edit' }),
  },
  PROJECT_MATERIAL_EXCESS: {
    form: OversellingAuditForm,
    alwaysReadOnly: true,
    siteBound: true,
    reEdit: ofSite('work-site-material-bill', { type: 'edit' }),
  },
  PROJECT_BROADCAST: {
    form: BroadcastAuditForm,
    siteBound: true,
    reEdit: onPage('work-site-broadcast', ({ id }) => ({ broadcastId: id, departmentId: '' })),
  },
  PROJECT_INSPECTION: {
    form: InspectionAuditForm,
    siteBound: true,
    reEdit: onPage('work-site-inspection', ({ id }) => ({ inspectionId: id })),
  },
  PURCHASE: { form: PurchaseAuditForm, reEdit: 'desktop' },
  STOP_WORK: {
    form: LockoutAuditForm,
    reEdit: onPage('work-site-suspend-resume', ({ id, projectId }) => ({ stopWorkId: id, projectId })),
  },
  PROJECT_CHECK: {
    form: acceptanceForm,
    alwaysReadOnly: true,
    reEdit: onPage('work-site-acceptance', ({ id, projectId }) => ({ acceptanceId: id, projectId })),
  },
  RECTIFICATION: {
    form: RectificationForm,
    alwaysReadOnly: true,
    siteBound: true,
    needsSignatureConfig: true,
    reEdit: onPage('work-site-rectification', ({ id, projectId }) => ({
      rectificationId: id,
      projectId,
      title: '完成整改',
      operateType: 'complete',
    })),
  },
  SALE_ORDER: {
    form: MarketOrderDetail,
    alwaysReadOnly: true,
    reEdit: ofSite('work-site-main-material-bill-detail', { type: 'edit' }),
  },
  SALE_ORDER_EXCESS: {
    form: MarketOrderDetailExcess,
    alwaysReadOnly: true,
    reEdit: ofSite('work-site-main-material-bill-detail', { type: 'edit' }),
  },
  PICKING_ORDER_RETURN: { form: ReturnMaterialForm, alwaysReadOnly: true, siteBound: true, reEdit: 'inPlace' },
  SALE_ORDER_RETURN: { form: ReturnOrderForm, alwaysReadOnly: true, siteBound: true, reEdit: 'inPlace' },
  COMPLETED: { form: CompletedAuditForm, alwaysReadOnly: true, reEdit: ofSite('project-completed') },
  PROJECT_MEMBER_REVIEW: {
    form: DispatchMeasureAuditForm,
    reEdit: onPage('dispatchMeasure', ({ id, customerId }) => ({ reviewId: id, customerId })),
  },
  OTHER_AUDIT: { form: OtherAuditForm, alwaysReadOnly: true, reEdit: byId('other-approval') },
}
