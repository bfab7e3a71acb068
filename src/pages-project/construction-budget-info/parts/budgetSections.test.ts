/*
 * Checks the money and counts of single cards first, and then which cards and headings
 * budgetSections lists for three ways of building a site. The card tests pin down rounding and
 * hidden prices with small amounts; the list tests look at titles and their order alone.
 */
import { expect, it } from 'vitest'
import type { BudgetWorkGroup, ConstructionBudget } from '@/api/constructionBudget'
import { materialCard, packageCard, workCard } from './budgetCards'
import { budgetSections } from './budgetSections'

/**
 * One room with one work. The two unit prices differ, 9 and 5, so that a test can tell which one
 * was used.
 */
const room = (spaceName: string, controlTotalAmount: string | number): BudgetWorkGroup => ({
  spaceName,
  children: [{ workName: '找平', controlTotalAmount, controlPrice: 9, manualCostPrice: 5 }],
})

// 1.004 sits just below the rounding step: two rooms rounded first give 2.00, while two templates
// added first give 2.008 and so 2.01. Text and number are mixed to show that both are accepted as
// amounts.
it('rounds what is done beyond the package room by room, and the package once', () => {
  const rooms = workCard([room('客厅', '1.004'), room('主卧', 1.004)], { title: '', isOwn: false, hasPrices: true })
  expect(rooms).toMatchObject({ groups: [{ subtotal: '1.00' }, { subtotal: '1.00' }], total: '2.00' })

  const template = { costSchemeProjectList: [{ ownTotalPrice: '1.004' }] }
  const budget = { costSchemePackageMode: 'project_item_package', fabaoProjectCOList: [template, template] }
  expect(packageCard(budget, { title: '' })).toMatchObject({ groups: [{ subtotal: '1.00' }, {}], total: '2.01' })
})

it('hides the money of what the company does itself on a contractor’s site', () => {
  // Returns the label and value of the price, then the amount of the line, the subtotal and the
  // total, so that one array tells what is visible.
  const shown = (isOwn: boolean, isCompany: boolean, hasPrices = true) => {
    const card = workCard([room('客厅', 10)], { title: '', isOwn, isCompany, hasPrices })
    if (!card) return
    const [group] = card.groups
    const [line] = group!.lines
    // Finds the price cell by the character that its possible labels share; undefined means that
    // the card has none.
    const price = line!.cells.find(({ label }) => /价/.test(label))
    return [price?.label, price?.value, line!.amount, group!.subtotal, card.total]
  }
  expect(shown(false, false)).toEqual(['单价', 9, 10, '10.00', '10.00'])
  expect(shown(true, false)).toEqual(['劳务单价', 5, 10, '10.00', '10.00'])
  expect(shown(true, true)).toEqual(['发包价', 9, 10, '10.00', '10.00'])
  // The company's work on a contractor's site: even the total is gone.
  expect(shown(false, true)).toEqual([undefined, undefined, undefined, undefined, undefined])
  // With prices switched off for ordinary work, the total alone remains.
  expect(shown(false, false, false)).toEqual([undefined, undefined, undefined, undefined, '10.00'])
})

// The blank name counts towards the 3 items but is not listed, and the repeated one is listed
// twice but makes one category.
it('counts the kinds of material that the package holds as they are listed', () => {
  expect(materialCard({ names: ['瓷砖', '', '瓷砖'] }, '')).toMatchObject({
    count: '共 3 项',
    included: { count: '3 项 · 1 个分类', names: ['瓷砖', '瓷砖'] },
  })
})

/**
 * Puts headings in brackets, so that an expected list tells them from the titles of cards.
 */
const titles = (budget: ConstructionBudget) =>
  budgetSections(budget).map((part) => ('heading' in part ? `[${part.heading}]` : part.title))

// Nearly empty entries are enough, because a card appears as soon as its list has one element; the
// empty upfabaoSubWorkList accordingly adds none. The second case expects the heading of the
// changes to stand even with no card below it.
it.each<[string, ConstructionBudget, string[]]>([
  [
    'by contractors, each work priced',
    {
      costSchemePackageMode: 'project_item_package',
      costPersonalizedConstruction: 'control_price',
      fabaoProjectCOList: [{}],
      ziyingProjectCOList: [{}],
      fabaoWorkList: [room('', 1)],
      ziyingWorkList: [room('', 1)],
      upziyingAddWorkList: [room('', 1)],
    },
    [
      '套餐成控',
      '发包施工个性化',
      '[公司自营项]',
      '套餐成控',
      '施工个性化',
      '[项目变更]',
      '[公司自营项(变更)]',
      '施工个性化(增项)',
    ],
  ],
  [
    'by contractors, in one price with the package',
    {
      costSchemePackageMode: 'combo_quotation_package',
      fabaoWorkList: [room('', 1)],
      upziyingAddWorkList: [room('', 1)],
    },
    ['[项目变更]'],
  ],
  [
    'by the company itself, priced by area',
    {
      constructionMode: 'construction_own',
      costSchemePackageMode: 'price_add_own',
      schemeAreaMap: { 套餐: [{}] },
      ziyingWorkList: [room('', 1)],
      upfabaoSubWorkList: [],
      upComprehensiveCOS: [{}],
    },
    ['自营施工个性化', '[项目变更]', '综合项(变更)'],
  ],
])('lists the budget of a site built %s', (_, budget, expected) => {
  expect(titles(budget)).toEqual(expected)
})
