/*
 * Builds the cards of a construction budget from raw rows: extra expenses, the package, work by
 * room, and materials. Each builder returns false when it has nothing to show, so callers must
 * test the result before reading it. Sums go through rounded and written, and the builders differ
 * in whether they round once or group by group, which can change a total by cents. Settings decide
 * which prices and sums are left undefined and thereby hidden.
 */
import type {
  BudgetComprehensiveItem,
  BudgetMaterialRow,
  BudgetWorkGroup,
  BudgetWorkItem,
  ConstructionBudget,
  CostSchemeProject,
  MaterialBranch,
} from '@/api/constructionBudget'
import { formatDecimal } from '@/core/format'
import type { InfoRow } from '@/core/kit'
import { addAmounts, amountOf, type Amount } from '@/core/money'

export interface BudgetLine {
  title?: string
  tag?: string
  cells: InfoRow[]
  amount?: Amount
}

/** Lines of one kind that fold behind a bar with their number. */
export interface BudgetCard {
  title: string
  tone?: 'add' | 'sub'
  count: string
  groups: { heading?: string; count?: string; lines: BudgetLine[]; subtotal?: string }[]
  total?: string
  /** Kinds of material that the package holds, folded once more. */
  included?: { count: string; names: string[] }
}

/**
 * Adds the exact amounts before rounding to two places: 1.004 and 1.004 give 2.01, not 2.00.
 */
const rounded = (amounts: Amount[]) => amountOf(addAmounts(amounts)).round(2).toNumber()
const written = (amounts: Amount[]) => String(formatDecimal(rounded(amounts)))
const countOf = (count: number) => `${count} 项`
const all = (count: number) => `共 ${countOf(count)}`
/**
 * The row stays in the list, but its when flag is false for an empty value.
 */
const note = (label: string, value?: string): InfoRow => ({ label, value, when: !!value })
/**
 * An amount of 0 or an empty text becomes undefined, so use a literal row where a zero has to be
 * shown.
 */
const cell = (label: string, value?: Amount): InfoRow => ({ label, value: value || undefined, half: true })

/**
 * The default covers a missing list, and an empty one gives false.
 */
export const expenseCard = (items: BudgetComprehensiveItem[] = [], title: string): BudgetCard | false =>
  items.length > 0 && {
    title,
    count: all(items.length),
    groups: [
      {
        lines: items.map(({ name, remark, totalPrice }) => ({
          title: name,
          cells: [note('说明', remark)],
          amount: totalPrice || 0,
        })),
      },
    ],
    total: written(items.map(({ totalPrice }) => totalPrice)),
  }

/**
 * Indexed by step from 0: the first is 第一阶梯, while the eleventh finds no numeral and falls back to
 * 第11阶梯.
 */
const NUMERALS = '一二三四五六七八九十'

/** The package where its price depends on the area. */
function ladderCard({ schemeAreaMap = {} }: ConstructionBudget, title: string): BudgetCard | false {
  const groups = Object.entries(schemeAreaMap)
  // All steps in one list, for the count and for a total that is rounded once.
  const steps = groups.flatMap(([, group]) => group)
  return (
    groups.length > 0 && {
      title,
      count: all(steps.length),
      groups: groups.map(([heading, group]) => ({
        heading,
        count: `${group.length} 阶梯`,
        lines: group.map(({ areaNum, price, totalPrice, remark }, index) => ({
          title: `第${NUMERALS[index] ?? index + 1}阶梯`,
          cells: [cell('面积', areaNum), cell('单价', price), note('说明', remark)],
          amount: totalPrice ?? 0,
        })),
      })),
      total: written(steps.map(({ totalPrice }) => totalPrice)),
    }
  )
}

interface PackageSettings {
  title: string
  isOwn?: boolean
  /** The company's own share of what a contractor builds: how much of it there is, and no sums. */
  isCounted?: boolean
}

/**
 * The mode decides by its prefix: "price_add" goes to the ladder by area, "project_item" to
 * templates, and anything else, a missing mode included, gives no card.
 */
export function packageCard(budget: ConstructionBudget, settings: PackageSettings): BudgetCard | false {
  const { title, isOwn, isCounted } = settings
  const mode = budget.costSchemePackageMode ?? ''
  if (mode.startsWith('price_add')) return ladderCard(budget, title)
  const templates = (isOwn ? budget.ziyingProjectCOList : budget.fabaoProjectCOList) ?? []
  if (!mode.startsWith('project_item') || !templates.length) return false

  // A counted share shows quantities alone; the company's own work is split into labour and
  // auxiliary material; contractors' work gets no extra cells.
  const cellsOf = ({ qty, ownPersonTotalPrice, ownMaterialTotalPrice }: CostSchemeProject) => {
    if (isCounted) return [cell('数量', qty)]
    return isOwn ? [cell('劳务', ownPersonTotalPrice), cell('辅料', ownMaterialTotalPrice)] : []
  }
  const amountsOf = (projects: CostSchemeProject[]) => projects.map(({ ownTotalPrice }) => ownTotalPrice)
  // The total adds the unrounded amounts of all templates, so it may differ from the sum of the
  // subtotals: two of 1.004 show 1.00 each and 2.01 together.
  return {
    title,
    count: `共 ${templates.length} 个模板`,
    groups: templates.map(({ templateName, costSchemeProjectList: projects = [] }) => ({
      heading: templateName,
      count: countOf(projects.length),
      lines: projects.map((project) => ({
        title: project.costProjectTypeName,
        cells: [cell('单位', project.unit), ...cellsOf(project), note('说明', project.remark)],
        amount: project.ownTotalPrice ?? 0,
      })),
      subtotal: isCounted ? undefined : written(amountsOf(projects)),
    })),
    total: isCounted
      ? undefined
      : written(templates.flatMap(({ costSchemeProjectList: projects = [] }) => amountsOf(projects))),
  }
}

interface WorkSettings {
  title: string
  /** The company builds the site itself. */
  isOwn: boolean
  /** Work that is done in the other way than the rest of the site. */
  isCompany?: boolean
  hasPrices: boolean
  tone?: BudgetCard['tone']
}

export function workCard(groups: BudgetWorkGroup[] = [], settings: WorkSettings): BudgetCard | false {
  const { title, isOwn, isCompany, tone } = settings
  // The company's own work on a contractor's site. It hides prices, amounts, subtotals and the
  // total, even when hasPrices is set.
  const isCompanysOwn = !!isCompany && !isOwn
  const hasPrices = settings.hasPrices && !isCompanysOwn
  // Picks label and source of the unit price together: controlPrice throughout, except
  // manualCostPrice for the labour of a site the company builds itself. A missing price is shown
  // as 0.
  const priceOf = ({ manualCostPrice, controlPrice }: BudgetWorkItem): InfoRow => {
    if (!isOwn) return { label: '单价', value: controlPrice || 0, half: true }
    return isCompany
      ? { label: '发包价', value: controlPrice || 0, half: true }
      : { label: '劳务单价', value: manualCostPrice || 0, half: true }
  }
  // Rounded per room and then added, unlike the package: rooms of 1.004 and 1.004 make 1.00 + 1.00
  // = 2.00, so the total matches the subtotals on screen.
  const sums = groups.map(({ children = [] }) => rounded(children.map(({ controlTotalAmount }) => controlTotalAmount)))
  // Without hasPrices the lines and rooms lose their money but the total stays; it goes only for
  // the company's own work on a contractor's site.
  return (
    groups.length > 0 && {
      title,
      tone,
      count: all(groups.flatMap(({ children = [] }) => children).length),
      groups: groups.map(({ spaceName, children = [] }, index) => ({
        heading: spaceName,
        count: countOf(children.length),
        lines: children.map((work) => ({
          title: work.workName,
          cells: [
            cell('单位', work.unit),
            { label: '数量', value: work.controlQty || work.qty || 0, half: true },
            ...(hasPrices ? [priceOf(work)] : []),
            note('备注', work.remark),
            note('施工说明', work.technologyRemark),
          ],
          amount: hasPrices ? work.controlTotalAmount || 0 : undefined,
        })),
        subtotal: hasPrices ? written([sums[index]]) : undefined,
      })),
      total: isCompanysOwn ? undefined : written(sums),
    }
  )
}

interface Materials {
  /** Those of the contract by their categories … */
  main?: MaterialBranch[]
  /** … and those of its changes, which name theirs. */
  changed?: { children?: BudgetMaterialRow[] }[]
  assist?: BudgetMaterialRow[]
  names?: string[]
}

/**
 * The tag is passed in because the category sits in a different place for each source: on the
 * branch, or in one of two fields of the row.
 */
const materialLine = ({ materialCO = {}, remark }: BudgetMaterialRow, tag?: string): BudgetLine => ({
  title: materialCO.name,
  tag,
  cells: [
    cell('型号', materialCO.model),
    cell('品牌', materialCO.brand),
    cell('规格', materialCO.spec),
    note('说明', materialCO.remark),
    note('备注', remark),
  ],
})

/**
 * Contract and changed materials share one group, auxiliary ones have their own, and the names of
 * the package's kinds are kept apart in included.
 */
export function materialCard({ main = [], changed = [], assist = [], names = [] }: Materials, title: string) {
  const categories = main.flatMap(({ children = [] }) => children)
  const mainLines = [
    ...categories.flatMap(({ materialCategory, children = [] }) =>
      children.map((row) => materialLine(row, materialCategory)),
    ),
    ...changed.flatMap(({ children = [] }) => children.map((row) => materialLine(row, row.categoryName))),
  ]
  const assistLines = assist.map((row) => materialLine(row, row.materialCategory))
  // Blank names are not listed, yet they still count as items: "瓷砖", "" and "瓷砖" make 3 items, 1
  // category and 2 listed names.
  const known = names.filter(Boolean)
  const groupOf = (heading: string, lines: BudgetLine[]) => ({ heading, count: countOf(lines.length), lines })
  // A main list whose branches are all empty still gets its group, with a count of 0.
  const card: BudgetCard = {
    title,
    count: all(mainLines.length + assistLines.length + names.length),
    groups: [
      ...(main.length || mainLines.length ? [groupOf('主材个性化', mainLines)] : []),
      ...(assist.length ? [groupOf('辅料个性化', assistLines)] : []),
    ],
    included: names.length
      ? { count: `${countOf(names.length)} · ${new Set(known).size} 个分类`, names: known }
      : undefined,
  }
  // Gives false when there is neither a group nor a list of names.
  return (card.groups.length > 0 || !!card.included) && card
}
