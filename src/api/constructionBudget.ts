import type { Amount } from '@/core/money'
import { get } from './define'

/* What a site may cost, as its cost scheme has it. Amounts are in yuan. */

/** A step of a price that depends on the area. */
export interface BudgetLadderStep {
  areaNum?: number
  price?: number
  totalPrice?: Amount
  remark?: string
}

export interface CostSchemeProject {
  costProjectTypeName?: string
  unit?: string
  qty?: number
  /** For labour, for auxiliary materials and for both. */
  ownPersonTotalPrice?: Amount
  ownMaterialTotalPrice?: Amount
  ownTotalPrice?: Amount
  remark?: string
}

export interface BudgetProjectTemplate {
  templateName?: string
  costSchemeProjectList?: CostSchemeProject[]
}

export interface BudgetWorkItem {
  workName?: string
  unit?: string
  qty?: number
  /** The same under cost control. */
  controlQty?: number
  controlPrice?: Amount
  manualCostPrice?: Amount
  controlTotalAmount?: Amount
  remark?: string
  /** How it is done. */
  technologyRemark?: string
}

/** What a customer wants in one room beyond the package. */
export interface BudgetWorkGroup {
  spaceName?: string
  children?: BudgetWorkItem[]
}

export interface BudgetComprehensiveItem {
  name?: string
  remark?: string
  totalPrice?: Amount
}

export interface BudgetMaterialRow {
  materialCO?: { name?: string; model?: string; brand?: string; spec?: string; remark?: string }
  remark?: string
  materialCategory?: string
  categoryName?: string
}

export interface MaterialBranch {
  children?: { materialCategory?: string; children?: BudgetMaterialRow[] }[]
}

/** "fabao" is what contractors do, "ziying" what the company does itself; "up" is what changes of the contract bring. */
export interface ConstructionBudget {
  constructionMode?: string
  costSchemePackageMode?: string
  /** "control_price" prices each work that lies beyond the package. */
  costPersonalizedConstruction?: string
  totalPackageAmount?: Amount
  mainPackageAmount?: Amount
  yszhControlTotal?: Amount
  updatePackageAmount?: Amount
  customerName?: string
  designerName?: string
  area?: number
  contractDt?: number
  schemeAreaMap?: Record<string, BudgetLadderStep[]>
  fabaoProjectCOList?: BudgetProjectTemplate[]
  ziyingProjectCOList?: BudgetProjectTemplate[]
  fabaoWorkList?: BudgetWorkGroup[]
  ziyingWorkList?: BudgetWorkGroup[]
  mergeFabaoWorkList?: BudgetWorkGroup[]
  mergeZiyingWorkList?: BudgetWorkGroup[]
  comprehensiveCOS?: BudgetComprehensiveItem[]
  zhucaiMaterialCOS?: MaterialBranch[]
  fuliaoMaterialCOS?: BudgetMaterialRow[]
  /** Kinds of main material that the package holds. */
  tnzcNames?: string[]
  upfabaoAddWorkList?: BudgetWorkGroup[]
  upfabaoSubWorkList?: BudgetWorkGroup[]
  upziyingAddWorkList?: BudgetWorkGroup[]
  upziyingSubWorkList?: BudgetWorkGroup[]
  upComprehensiveCOS?: BudgetComprehensiveItem[]
  mainMaterialUnion?: { children?: BudgetMaterialRow[] }[]
  auxiliaryMaterialUnion?: BudgetMaterialRow[]
}

export const apiProfitConstructionBudgetInfo = get<ConstructionBudget, { customerId: string }>(
  '/profit/constructionBudgetInfo',
)
