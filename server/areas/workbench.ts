/*
 * Counts how many customers or sites meet fixed filters, for the counters of the workbench. Each
 * table maps the key of a counter to its filters, and count applies these with matching functions
 * imported from the customer and project areas, after the rows have been narrowed to the scope of
 * the user. Two further routes show a feedback page and keep the texts sent from it.
 */
import { readFileSync } from 'node:fs'
import { customers } from '../data/customers.ts'
import { scopeFilter } from '../data/scopes.ts'
import { collection } from '../database.ts'
import { countUnsigned } from '../documents/signing.ts'
import type { Service } from '../service.ts'
import { matchesCustomerFilters } from './customers.ts'
import { matchesProjectFilters, projectsInScope, withOwner } from './projects.ts'

type Filters = Record<string, Record<string, unknown>>

/** The counters of the workbench: each counts what the list behind it shows. */
const CUSTOMER_COUNTERS: Filters = {
  daiGenJin: { followStatusList: [0, 2] },
  daiPaiChi: { serviceNodeList: ['n_weipaichi'] },
  daiLiangChi: { serviceNodeList: ['n_liangchi'] },
  daiChuTu: { serviceNodeList: ['n_chutu'] },
  daiBaoJia: { serviceNodeList: ['n_baojia'] },
  daiHeTongQianDing: { serviceNodeList: ['n_hetongqianding'] },
  daiShouKuan: { isReceiptCompleted: false },
  daiXuanCai: { materialSelectStatusList: [0, 1] },
  xiangMuFaQi: { serviceNodeList: ['n_project_start'] },
  zhuCaiXiaDan: { materialOrderStatusList: [0, 1] },
}
const SITE_COUNTERS: Filters = {
  daiKaiGong: { constructionStatus: 1 },
  shiGongZhong: { constructionStatus: 0 },
  daiZhengGai: { rectificationStatus: 'TODO' },
  shiGongYanQi: { constructionStatus: 0, extensionStatus: 1 },
  junGongYanQi: { constructionStatus: 0, extensionStatus: 2 },
  yiTingGong: { constructionStatus: 5 },
  daiChuKuApp: { waitingOutbound: true },
}
/**
 * These count sites by their camera status, not single cameras.
 */
const CAMERA_COUNTERS: Filters = {
  sheBeiZaiXian: { cameraOnlineStatus: 'online' },
  sheBeiLiXian: { cameraOnlineStatus: 'offline' },
}

const feedback = collection('feedback', () => [] as string[])
/** The web page to which the toolbox leads. */
const FEEDBACK_PAGE = readFileSync(new URL('../data/documents/feedback.html', import.meta.url), 'utf8')
/**
 * The s flag lets the dot match line breaks, without which a form spread over several lines would
 * stay in the page. Everything from the first opening form tag to the last closing one is
 * replaced. Both pages are made once at loading, so an edited file shows only after a restart.
 */
const FEEDBACK_TAKEN = FEEDBACK_PAGE.replace(/<form.*<\/form>/s, '<p>感谢您的反馈，我们会尽快处理。</p>')
const html = (text: string) => new Response(text, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })

/**
 * Each counter goes through all rows by itself, so one row may count under several keys. A key
 * that matches nothing is still sent, as 0.
 */
const count = <T>(rows: T[], counters: Filters, matches: (row: T, filters: Filters[string]) => boolean) =>
  Object.fromEntries(
    Object.entries(counters).map(([key, filters]) => [key, rows.filter((row) => matches(row, filters)).length]),
  )

export function workbenchArea(rest: Service) {
  rest.post('/workbenches/customer/count', ({ input, db, user }) => {
    const inScope = scopeFilter(db, user, input.tableType)
    // The scope filter looks for customerId, so a customer passes its own id under that name.
    const rows = customers(db).filter(({ id, creatorId }) => inScope({ creatorId, customerId: id }))
    return count(rows, CUSTOMER_COUNTERS, matchesCustomerFilters)
  })
  // Registers /workbenches/project/count and /workbenches/supervision/count with one body; each
  // handler keeps the path and the counters of its own pass through the loop.
  for (const [path, counters] of Object.entries({ project: SITE_COUNTERS, supervision: CAMERA_COUNTERS })) {
    rest.post(`/workbenches/${path}/count`, ({ input, db, user }) => {
      const sites = projectsInScope(db, user, input.tableType).map((project) => withOwner(db, project))
      // For supervision the condition gives false, which spreads into nothing, so daiQianShou is
      // sent for project alone.
      return {
        ...count(sites, counters, matchesProjectFilters),
        // Orders, not sites.
        ...(path === 'project' && { daiQianShou: countUnsigned(db, user, input.tableType) }),
      }
    })
  }
  rest.open.get('/ai/terminal-web/', () => html(FEEDBACK_PAGE))
  rest.open.post<{ text: string }>('/ai/terminal-web/', ({ input, db }) => {
    feedback(db).push(input.text)
    return html(FEEDBACK_TAKEN)
  })
}
