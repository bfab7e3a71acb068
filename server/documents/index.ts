import { acceptanceArea } from './acceptances.ts'
import { broadcastArea } from './broadcasts.ts'
import { completionArea } from './completions.ts'
import { contractArea } from './contracts.ts'
import { dispatchArea } from './dispatches.ts'
import { filedQuotationArea } from './filedQuotations.ts'
import { fundRequestArea } from './fundRequests.ts'
import { inspectionArea } from './inspections.ts'
import { launchArea } from './launches.ts'
import { materialReturnArea } from './materialReturns.ts'
import { orderableMaterialArea } from './orderableMaterials.ts'
import { penaltyArea } from './penalties.ts'
import { pickingCostArea } from './pickingCosts.ts'
import { pickingOrderArea } from './pickingOrdering.ts'
import { postponementArea } from './postponements.ts'
import { purchaseOrderArea } from './purchaseOrders.ts'
import { quotationSchemeArea } from './quotationSchemes.ts'
import { receiptArea } from './receipts.ts'
import { rectificationArea } from './rectifications.ts'
import { saleOrderArea } from './saleOrdering.ts'
import { signingArea } from './signing.ts'
import { splitOrderArea } from './splitOrders.ts'
import { stopArea } from './stops.ts'

/** Every kind of document with its operations, its demonstration records and what follows from its approval. */
export const DOCUMENT_AREAS = [
  launchArea,
  dispatchArea,
  completionArea,
  filedQuotationArea,
  quotationSchemeArea,
  broadcastArea,
  acceptanceArea,
  inspectionArea,
  rectificationArea,
  penaltyArea,
  postponementArea,
  stopArea,
  pickingOrderArea,
  contractArea,
  pickingCostArea,
  purchaseOrderArea,
  receiptArea,
  fundRequestArea,
  saleOrderArea,
  orderableMaterialArea,
  materialReturnArea,
  splitOrderArea,
  signingArea,
]
