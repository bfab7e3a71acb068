/*
 * Lays a construction budget out as one flat list of cards and headings, in the order in which
 * they are read. The budget's construction mode decides which pair of work lists, fabao or ziying,
 * is the usual one and which belongs to the others; titles, packages and changes all follow from
 * that choice. A part whose condition fails leaves a falsy entry in the array, and the filter at
 * the end takes those out.
 */
import type { ConstructionBudget } from '@/api/constructionBudget'
import { expenseCard, materialCard, packageCard, workCard, type BudgetCard } from './budgetCards'

interface Heading {
  heading: string
  isChange?: boolean
}

export const isSelfRun = ({ constructionMode }: ConstructionBudget) => constructionMode === 'construction_own'

/** What is called otherwise where the company builds itself. */
const WORDS = {
  fabao: {
    package: '套餐成控',
    merged: '施工项',
    work: '发包施工个性化',
    expenses: '综合项',
    others: '公司自营项',
    othersPackage: '套餐成控',
  },
  ziying: {
    package: '自营套餐成控',
    merged: '自营施工项',
    work: '自营施工个性化',
    expenses: '自营综合项',
    others: '公司发包项',
    othersPackage: '发包套餐成控',
  },
}

/** A budget from top to bottom: first what is done in the site's own way, then the rest, then what changes have brought. */
export function budgetSections(budget: ConstructionBudget): (BudgetCard | Heading)[] {
  const isOwn = isSelfRun(budget)
  const mode = budget.costSchemePackageMode ?? ''
  // Each way of building has its own codes for the same two schemes, and a code of the other way
  // matches neither: with 'construction_own', 'price_add_package' leaves both flags false.
  const isLadder = mode === (isOwn ? 'price_add_own' : 'price_add_package')
  const isCombined = mode === (isOwn ? 'combo_quotation_own' : 'combo_quotation_package')
  const hasPrices = budget.costPersonalizedConstruction === 'control_price'
  const words = WORDS[isOwn ? 'ziying' : 'fabao']

  // A combined quotation swaps only the main list for the merged one; added and dropped work is
  // read from the same fields in either case.
  const fabao = {
    work: isCombined ? budget.mergeFabaoWorkList : budget.fabaoWorkList,
    added: budget.upfabaoAddWorkList,
    dropped: budget.upfabaoSubWorkList,
  }
  const ziying = {
    work: isCombined ? budget.mergeZiyingWorkList : budget.ziyingWorkList,
    added: budget.upziyingAddWorkList,
    dropped: budget.upziyingSubWorkList,
  }
  const [usual, others] = isOwn ? [ziying, fabao] : [fabao, ziying]
  const changesOf = ({ added, dropped }: typeof fabao, isCompany = false) => [
    workCard(added, { title: '施工个性化(增项)', isOwn, isCompany, hasPrices, tone: 'add' }),
    workCard(dropped, { title: '施工个性化(减项)', isOwn, isCompany, hasPrices, tone: 'sub' }),
  ]
  const { upComprehensiveCOS, mainMaterialUnion, auxiliaryMaterialUnion } = budget
  // Kept apart from hasChanges because the others' changes have a heading of their own: if only
  // usual.added has entries, '项目变更' appears but no '公司自营项(变更)'.
  const othersChanged = !!(others.added?.length || others.dropped?.length)
  const hasChanges =
    othersChanged ||
    [usual.added, usual.dropped, upComprehensiveCOS, mainMaterialUnion, auxiliaryMaterialUnion].some(
      (list) => list?.length,
    )

  const { zhucaiMaterialCOS: main, fuliaoMaterialCOS: assist, tnzcNames: names } = budget
  // The order here is the order on the page. The ladder scheme takes away the others' package in
  // either mode, and the usual package only where the company builds itself, so an own ladder
  // budget has no package card at all.
  const sections = [
    !(isOwn && isLadder) && packageCard(budget, { title: words.package, isOwn }),
    workCard(usual.work, { title: isCombined ? words.merged : words.work, isOwn, hasPrices }),
    expenseCard(budget.comprehensiveCOS, words.expenses),
    !!(main?.length || assist?.length) && materialCard({ main, assist, names }, '主辅材'),

    hasPrices && { heading: words.others },
    !isLadder && packageCard(budget, { title: words.othersPackage, isOwn: !isOwn, isCounted: !isOwn }),
    hasPrices && workCard(others.work, { title: '施工个性化', isOwn, isCompany: true, hasPrices }),

    hasChanges && { heading: '项目变更', isChange: true },
    ...changesOf(usual),
    expenseCard(upComprehensiveCOS, '综合项(变更)'),
    materialCard({ changed: mainMaterialUnion, assist: auxiliaryMaterialUnion }, '主辅材(变更)'),
    hasPrices && othersChanged && { heading: `${words.others}(变更)` },
    ...(hasPrices ? changesOf(others, true) : []),
  ]
  // Takes out the false entries of the conditions above, together with anything falsy that a card
  // builder has answered.
  return sections.filter((section) => !!section)
}
