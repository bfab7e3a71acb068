/*
 * Describes the rankings as data, one set for those with several companies and one for a company's
 * staff. Each entry joins the call that fetches the rows to the way a row is named and the fields
 * that become columns, so rankings differ in their entries and not in code.
 */
import {
  apiBulletinBoardCustomerContract,
  apiBulletinBoardCustomerPerformance,
  apiBulletinBoardCustomerPerformanceOrg,
  apiBulletinBoardDragonTigerRankingByTenantId,
  apiBulletinBoardProjectManagerRanking,
  type RankedRow,
} from '@/api/board'

export interface RankingTab {
  name: string
  title: string
  /**
   * Every ranking's call must fit the signature of this one.
   */
  call: typeof apiBulletinBoardProjectManagerRanking
  /** Heads the names. */
  nameTitle: string
  /**
   * Rows carry their name in different fields, depending on the ranking.
   */
  nameOf: (row: RankedRow) => string
  /** Titles of the columns by field. */
  figures: Record<string, string>
}

/**
 * The project managers' ranking spreads these and then replaces the first label; the key keeps its
 * place, so the order of columns stays the same.
 */
const SITES = {
  allProjectTotal: '全部工地',
  beUnderConstructionTotal: '施工中',
  completedTotal: '已竣工',
  extensionTotal: '延期',
}
const AMOUNTS = { contractTotalAmount: '合同总额', decorationTotalAmount: '装修合同', customTotalAmount: '定制合同' }
/**
 * Tells the unit in the heading over the names; the amounts themselves are not converted here.
 */
const IN_TEN_THOUSANDS = '（单位：万元）'

/**
 * An empty corpName is passed over like a missing one, which ?? would not do.
 */
const companyOf = ({ corpName, name }: RankedRow) => corpName || name || '暂无'

/** For those who look after several companies. */
export const companyRankings: RankingTab[] = [
  {
    name: 'gongdi',
    title: '工地排行',
    call: apiBulletinBoardDragonTigerRankingByTenantId,
    nameTitle: '',
    nameOf: companyOf,
    figures: SITES,
  },
  {
    name: 'yeji',
    title: '业绩排行',
    call: apiBulletinBoardCustomerPerformance,
    nameTitle: IN_TEN_THOUSANDS,
    nameOf: companyOf,
    figures: AMOUNTS,
  },
  {
    name: 'kehu',
    title: '客户排行',
    // The wrapper drops whatever arguments the caller gives, whereas the other calls are listed
    // directly and receive them.
    call: () => apiBulletinBoardCustomerContract(),
    nameTitle: '',
    nameOf: companyOf,
    figures: { dreamCustomerTotal: '意向客户', receiptCustomerTotal: '收款客户', contractCustomerTotal: '合同客户' },
  },
]

/** For the staff of a company. */
export const staffRankings: RankingTab[] = [
  {
    name: 'xiangmujingli',
    title: '项目经理排行',
    call: apiBulletinBoardProjectManagerRanking,
    nameTitle: '',
    // A missing name stays blank here, without the placeholder that companies get.
    nameOf: ({ projectManager = '' }) => projectManager,
    figures: { ...SITES, allProjectTotal: '全部' },
  },
  {
    name: 'xiaoshouyeji',
    title: '销售业绩排行',
    call: apiBulletinBoardCustomerPerformanceOrg,
    nameTitle: IN_TEN_THOUSANDS,
    nameOf: ({ salesman = '' }) => salesman,
    figures: AMOUNTS,
  },
]
