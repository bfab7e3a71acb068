/*
 * Ties each kind of approval document to the form that shows it, a few flags, and the way its
 * initiator edits it after a return. The table is typed as a Record over AuditType, so a kind
 * added there fails type checking until it has an entry here. Entries are plain data built when
 * the module loads; only the `params` functions run later, with the returned document, and
 * translate its ids into the parameters that the target page reads. The small helpers above the
 * table cover the common shapes of these parameters.
 */
import type { AuditType } from '@/api/approval'
import type { PageParams } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import type { AuditForm } from './auditForm'
import { acceptanceForm } from './forms/acceptance'
import { applicationForm } from './forms/application'
import { broadcastForm } from './forms/broadcast'
import { completionForm } from './forms/completion'
import { contractForm } from './forms/contract'
import { contractChangeForm } from './forms/contractChange'
import { dispatchForm } from './forms/dispatch'
import { fundRequestForm } from './forms/fundRequest'
import { inspectionForm } from './forms/inspection'
import { launchForm } from './forms/launch'
import { pickingReturnForm, saleReturnForm } from './forms/materialReturn'
import { pickingOrderForm, pickingOrderExcessForm } from './forms/pickingOrder'
import { postponementForm } from './forms/postponement'
import { purchaseOrderForm } from './forms/purchaseOrder'
import { quotationForm } from './forms/quotation'
import { quotationSchemeForm, quotationChangeForm } from './forms/quotationScheme'
import { receiptForm } from './forms/receipt'
import { rectificationForm } from './forms/rectification'
import { saleOrderForm, saleOrderExcessForm } from './forms/saleOrder'
import { stopWorkForm } from './forms/stopWork'

/** A returned document as the page that owns it wants it named. */
interface Returned {
  /**
   * The document's own id. Pages expect it under different names: a broadcast gets it as
   * broadcastId, a stop of work as stopWorkId, and for PROJECT it is the projectId itself.
   */
  id: string
  /**
   * Passed along where the page needs the site besides the document, as for material bills,
   * acceptance and rectification.
   */
  projectId: string
  /**
   * Read only by the entry for PROJECT_MEMBER_REVIEW, whose page takes the customer next to the
   * reviewId.
   */
  customerId: string
}

/**
 * The flags can be true or left out, so a missing one means no. They are independent of each other
 * and of `reEdit`: SALE_ORDER passes a projectId to its page without being `siteBound`. `reEdit`
 * is required, so each kind has to say where a returned document goes. As `form` is optional,
 * readers of the table have to handle its absence.
 */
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

/**
 * Gives the callback its parameter type and checks the page's name against RouteName. Entries call
 * it directly when a page wants the id under another name or needs further values, as
 * 'request-funds' with isAudit 'yes'.
 */
const onPage = (page: RouteName, params: (document: Returned) => PageParams) => ({ page, params })
/**
 * For pages that read the document's id as plain `id`; a document with id '7' opens its page with
 * { id: '7' }.
 */
const byId = (page: RouteName) => onPage(page, ({ id }) => ({ id }))
/**
 * For pages that need the site too. The fixed values are spread first, so they can't replace the
 * document's ids: { type: 'edit' } with document '7' of project '3' gives type 'edit', id '7',
 * projectId '3'. COMPLETED passes no fixed values and gets the two ids alone.
 */
const ofSite = (page: RouteName, fixed: PageParams = {}) =>
  onPage(page, ({ id, projectId }) => ({ ...fixed, id, projectId }))

/** How each kind of document is shown to its approvers and given back to its initiator. */
export const AUDIT_TYPES: Record<AuditType, AuditTypeEntry> = {
  PROJECT: { form: launchForm, reEdit: onPage('launchProject', ({ id }) => ({ projectId: id })) },
  RECEIPT: { form: receiptForm, reEdit: byId('paymentInfo') },
  REQ_FUND: {
    form: fundRequestForm,
    reEdit: onPage('request-funds', ({ id }) => ({ id, isAudit: 'yes' })),
  },
  CONTRACT: { form: contractForm, reEdit: byId('uploadContract') },
  QUOTATION_SUBMISSION_REVIEW: {
    form: quotationForm,
    alwaysReadOnly: true,
    reEdit: byId('uploadQuotation'),
  },
  QUOTATION: { form: quotationSchemeForm, reEdit: 'desktop' },
  QUOTATION_CHANGE: { form: quotationChangeForm, reEdit: 'desktop' },
  PROJECT_MODIFY: {
    form: contractChangeForm,
    needsSignatureConfig: true,
    reEdit: byId('change-project-contract'),
  },
  PROJECT_TASK_DELAY: {
    form: postponementForm,
    siteBound: true,
    needsSignatureConfig: true,
    reEdit: byId('work-site-postpone'),
  },
  PROJECT_MATERIAL: {
    form: pickingOrderForm,
    alwaysReadOnly: true,
    siteBound: true,
    reEdit: ofSite('work-site-material-bill', { type: 'edit' }),
  },
  PROJECT_MATERIAL_EXCESS: {
    form: pickingOrderExcessForm,
    alwaysReadOnly: true,
    siteBound: true,
    reEdit: ofSite('work-site-material-bill', { type: 'edit' }),
  },
  PROJECT_BROADCAST: {
    form: broadcastForm,
    siteBound: true,
    reEdit: onPage('work-site-broadcast', ({ id }) => ({ broadcastId: id })),
  },
  PROJECT_INSPECTION: {
    form: inspectionForm,
    siteBound: true,
    reEdit: onPage('work-site-inspection', ({ id }) => ({ inspectionId: id })),
  },
  PURCHASE: { form: purchaseOrderForm, reEdit: 'desktop' },
  STOP_WORK: {
    form: stopWorkForm,
    reEdit: onPage('work-site-suspend-resume', ({ id, projectId }) => ({ stopWorkId: id, projectId })),
  },
  PROJECT_CHECK: {
    form: acceptanceForm,
    alwaysReadOnly: true,
    reEdit: onPage('work-site-acceptance', ({ id, projectId }) => ({ acceptanceId: id, projectId })),
  },
  RECTIFICATION: {
    form: rectificationForm,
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
    form: saleOrderForm,
    alwaysReadOnly: true,
    reEdit: ofSite('work-site-main-material-bill-detail', { type: 'edit' }),
  },
  SALE_ORDER_EXCESS: {
    form: saleOrderExcessForm,
    alwaysReadOnly: true,
    reEdit: ofSite('work-site-main-material-bill-detail', { type: 'edit' }),
  },
  PICKING_ORDER_RETURN: { form: pickingReturnForm, alwaysReadOnly: true, siteBound: true, reEdit: 'inPlace' },
  SALE_ORDER_RETURN: { form: saleReturnForm, alwaysReadOnly: true, siteBound: true, reEdit: 'inPlace' },
  COMPLETED: { form: completionForm, alwaysReadOnly: true, reEdit: ofSite('project-completed') },
  PROJECT_MEMBER_REVIEW: {
    form: dispatchForm,
    reEdit: onPage('dispatchMeasure', ({ id, customerId }) => ({ reviewId: id, customerId })),
  },
  OTHER_AUDIT: { form: applicationForm, alwaysReadOnly: true, reEdit: byId('other-approval') },
}
