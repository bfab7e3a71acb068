/*
 * Works out the budget of a site from its scheme, its work, its orders and its contract changes.
 * The site's work is split into the package, what goes beyond it, and the fees; each part gives a
 * total and is then laid out in lines. Helpers shape those lines as templates, rooms, area steps
 * or materials, and the budget puts them under different field names depending on whether the site
 * is self-run. Nothing is stored: a budget is computed anew for each request.
 */
import type {
  BudgetMaterialRow,
  BudgetWorkGroup,
  ConstructionBudget,
  CostSchemeProject,
} from '../../src/api/constructionBudget.ts'
import { groupRows } from '../../src/core/groups.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { divide, expenses, schemeOf } from '../data/costControl.ts'
import { customerOf, projects } from '../data/customers.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { findMaterial } from '../data/materials.ts'
import type { Project } from '../data/projects.ts'
import { handoverOf } from '../data/receipts.ts'
import { schemeWork } from '../data/schemeWork.ts'
import { teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import { saleOrders } from '../documents/saleOrders.ts'
import { SELF_RUN, siteChanges, siteWork, usedMaterials, worthOfWork, type SiteWork } from '../documents/siteAccount.ts'
import type { Service } from '../service.ts'

/** Up to so many square metres the first price holds. */
const FIRST_STEP = 80
/** What customers want beyond the package is paid from this kind of work. */
const BEYOND = 'other'

/** None where it isn't known how large the home is. */
const unitPrice = (amount: number, quantity: number) =>
  quantity ? amountOf(amount).div(quantity).round(2).toNumber() : 0

/**
 * Spreads one amount over the works of all rooms, weighted by their quantities, and then hands the
 * shares back room by room. A customer without scheme work gets no rooms.
 */
function beyondPackage(db: Database, customerId: string, amount: number): BudgetWorkGroup[] {
  const spaces = schemeWork(db).get(customerId) ?? []
  const works = spaces.flatMap(({ workList }) => workList)
  const amounts = divide(
    amount,
    works.map(({ qty }) => Number(qty)),
  )
  return spaces.map(({ spaceName, workList }) => ({
    spaceName,
    children: workList.map((work) => {
      // The share is found by the identity of the work object rather than by its name, since the
      // same work can occur in several rooms.
      const controlTotalAmount = amounts[works.findIndex((entry) => entry === work)]!
      const price = unitPrice(controlTotalAmount, Number(work.qty))
      return {
        workName: work.workName,
        unit: work.unit,
        controlQty: Number(work.qty),
        controlPrice: price,
        manualCostPrice: price,
        controlTotalAmount,
      }
    }),
  }))
}

/**
 * Each work is one item with quantity 1, so its total is labour plus auxiliary material: 300 and
 * 200 give 500.
 */
const asTemplate = (work: SiteWork[]) => [
  {
    templateName: '基础施工',
    costSchemeProjectList: work.map(({ name, labour, auxiliary }): CostSchemeProject => ({
      costProjectTypeName: name,
      unit: '项',
      qty: 1,
      ownPersonTotalPrice: labour,
      ownMaterialTotalPrice: auxiliary,
      ownTotalPrice: addAmounts([labour, auxiliary]),
    })),
  },
]

/**
 * The same works as in the template, but shaped as a single room with labour and auxiliary
 * material merged into one price.
 */
const asRoom = (work: SiteWork[]): BudgetWorkGroup => ({
  spaceName: '套餐内施工',
  children: work.map(({ name, labour, auxiliary }) => {
    const amount = addAmounts([labour, auxiliary])
    return { workName: name, unit: '项', controlQty: 1, controlPrice: amount, controlTotalAmount: amount }
  }),
})

/** The package at so much for each square metre, and less for those of a large home. */
function asLadder(amount: number, area: number) {
  // A home of 100 gives the steps 80 and 20; one of exactly 80 or less has a single step.
  const areas = area > FIRST_STEP ? [FIRST_STEP, area - FIRST_STEP] : [area]
  // Square metres past the first step weigh nine tenths: for an area of 100 the weights are 80 and
  // 18. The amount itself stays fixed and is merely shared out, so the prices follow from it.
  const amounts = divide(
    amount,
    areas.map((part, index) => part * (index ? 0.9 : 1)),
  )
  return {
    套餐面积: areas.map((areaNum, index) => ({
      areaNum,
      price: unitPrice(amounts[index]!, areaNum),
      totalPrice: amounts[index],
      remark: index ? `超出${FIRST_STEP}㎡的部分` : '',
    })),
  }
}

const materialRow = (materialId: string): BudgetMaterialRow => {
  const { name, model, brand, spec, category } = findMaterial(materialId)
  return { materialCO: { name, model, brand, spec }, materialCategory: category }
}

function materialsOf(db: Database, site: Project) {
  // A material that occurs in several lines is listed once, where it first appeared.
  const idsOf = (lines: { materialId: string }[]) => [...new Set(lines.map(({ materialId }) => materialId))]
  // Cancelled orders don't count as chosen materials.
  const ordered = saleOrders(db).filter(
    ({ projectId, auditStatus }) => projectId === site.id && auditStatus !== 'cancel',
  )
  const chosen = idsOf(ordered.flatMap(({ lines }) => lines)).map(materialRow)
  // Materials without a category are gathered under a blank key.
  const categories = groupRows(chosen, ({ materialCategory = '' }) => materialCategory)
  return {
    zhucaiMaterialCOS: categories.map(({ key, rows }) => ({ children: [{ materialCategory: key, children: rows }] })),
    fuliaoMaterialCOS: idsOf(usedMaterials(db, site.id)).map(materialRow),
    tnzcNames: materialCategories.materialCategory!.slice(0, 4).map(({ name }) => name),
  }
}

function changesOf(db: Database, { customerId }: Project, isAdded: boolean): BudgetWorkGroup[] {
  // The comparison with 0 is made first and its result is held against isAdded. A change of 500 is
  // thus an addition, while -500 and also 0 fall on the other side. Amounts keep their sign in the
  // lines.
  const changes = siteChanges(db, customerId).filter(({ amount }) => amount > 0 === isAdded)
  // Without changes there is no group at all, rather than a heading with nothing under it.
  if (!changes.length) return []
  const children = changes.map(({ contractRemark, contractNo, amount }) => ({
    ...{ workName: contractRemark, unit: '项', controlQty: 1, remark: `变更单 ${contractNo}` },
    ...{ controlPrice: amount, manualCostPrice: amount, controlTotalAmount: amount },
  }))
  return [{ spaceName: '变更内容', children }]
}

function budgetOf(db: Database, site: Project): ConstructionBudget {
  const mode = schemeOf(db, site.customerId)?.packageMode ?? ''
  const [isSelfRun, isPriced] = [site.constructionMode === SELF_RUN, mode.startsWith('project_item')]
  const customer = customerOf(db, site.customerId)
  const work = siteWork(db, site)
  // This relies on siteWork: it must hold an entry with the code for work beyond the package, and
  // its last entry must be the fees. A new kind of work put at the end would be taken for them.
  const [extra, fees] = [work.find(({ code }) => code === BEYOND)!, work.at(-1)!]
  const inPackage = work.filter((entry) => entry !== extra && entry !== fees)
  // Only where each work has its price, that of the other side stands apart.
  const isUsual = ({ isPackage }: SiteWork) => !isPriced || isPackage !== isSelfRun
  // With a mode that isn't priced by item, every work is usual and others is empty. With one that
  // is, a self-run site has as usual the works that are not isPackage, and any other site those
  // that are.
  const [usual, others] = [inPackage.filter(isUsual), inPackage.filter((entry) => !isUsual(entry))]
  const beyond = beyondPackage(db, site.customerId, worthOfWork([extra]))

  const changes = siteChanges(db, site.customerId).map(({ amount }) => amount)
  // The main amount covers the package and what lies beyond it, the general one just the fees.
  // Changes are added with their sign, so for 1000, 200 and -50 the total is 1150.
  const [main, general, changed] = [worthOfWork([...inPackage, extra]), worthOfWork([fees]), addAmounts(changes)]
  // Equal weights: the fees are shared evenly among the kinds of expense.
  const generalParts = divide(
    general,
    expenses.map(() => 1),
  )
  const [added, dropped] = [changesOf(db, site, true), changesOf(db, site, false)]
  const designer = teamMembers(db).find(
    ({ customerId, userType }) => customerId === site.customerId && userType === 'DESIGNER',
  )
  // The area steps are priced from the package works alone, so their sum is smaller than
  // mainPackageAmount by the worth of the extra work. Both branches at the end fill matching
  // fields, with usual and others swapped between the two template lists.
  return {
    constructionMode: site.constructionMode,
    costSchemePackageMode: mode,
    costPersonalizedConstruction: isPriced ? 'control_price' : '',
    totalPackageAmount: addAmounts([main, general, changed]),
    mainPackageAmount: main,
    yszhControlTotal: general,
    updatePackageAmount: changed,
    customerName: customer.name,
    designerName: designer?.userName,
    area: Number(customer.houseArea),
    contractDt: handoverOf(db, site.customerId),
    schemeAreaMap: asLadder(worthOfWork(inPackage), Number(customer.houseArea)),
    comprehensiveCOS: expenses.map(({ name }, index) => ({ name, totalPrice: generalParts[index] })),
    ...materialsOf(db, site),
    ...(isSelfRun
      ? {
          ziyingProjectCOList: asTemplate(usual),
          fabaoProjectCOList: asTemplate(others),
          ziyingWorkList: beyond,
          mergeZiyingWorkList: [asRoom(inPackage), ...beyond],
          upziyingAddWorkList: added,
          upziyingSubWorkList: dropped,
        }
      : {
          fabaoProjectCOList: asTemplate(usual),
          ziyingProjectCOList: asTemplate(others),
          fabaoWorkList: beyond,
          mergeFabaoWorkList: [asRoom(inPackage), ...beyond],
          upfabaoAddWorkList: added,
          upfabaoSubWorkList: dropped,
        }),
  }
}

/** What the work on a site may cost, line by line. */
export function constructionBudgetArea(rest: Service) {
  rest.get('/profit/constructionBudgetInfo', ({ input, db }) => {
    // The first project of the customer is taken; with none, the answer is undefined.
    const site = projects(db).find(({ customerId }) => customerId === input.customerId)
    return site && budgetOf(db, site)
  })
}
