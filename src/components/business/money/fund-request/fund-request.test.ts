/*
 * Renders a payment request on a page and searches its text with patterns, so that wording around
 * the matches is free to change. `textOf` lays the fields of a case over a complete known request.
 * The cases differ in how much the detail list repeats of what the request says itself.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { ReqfundRecord } from '@/api/reqfund'
import { onPage } from '@/test/pages'
import FundRequest from './index.vue'

const payment = { workerType: 'chaiqiang', workerTypeName: '拆墙工', userName: '李大勇', requestMoney: 1900 }
const sum = { workerTypeName: '拆墙工', remitUser: '李大勇' }

function textOf(fields: object) {
  const known = { id: '1', no: 'QK1', type: 6, requestMoney: 1900, createTime: 0, creator: '陈立军' }
  const request = { ...known, ...fields } as ReqfundRecord
  return mount(FundRequest, { ...onPage('final-account-record'), props: { request } }).text()
}

it.each([
  ['names each payment', { ...sum, reqfundDetailList: [payment] }],
  ['says little of the payments', { ...sum, reqfundDetailList: [{}] }],
  ['leaves them out', sum],
])('tells once who is paid for what, where the list %s', (_, fields) => {
  // The global match collects every hit in order, so a name written twice or a 暂无 placeholder for
  // the empty payment would lengthen the array and fail.
  expect(textOf(fields).match(/拆墙工|李大勇|暂无/g)).toEqual(['拆墙工', '李大勇'])
})

it('knows materials by their category, wherever the list names it', () => {
  const named = { type: 4, workerTypeName: '泥瓦辅材' }
  for (const fields of [named, { ...named, reqfundDetailList: [{ materialBaseDataName: '泥瓦辅材' }] }]) {
    // Takes the four characters right before each mention of the category: a single 辅料类别 proves
    // both the label and that the category appears once.
    expect(textOf(fields).match(/[^ ]{4}(?=泥瓦辅材)/g)).toEqual(['辅料类别'])
  }
})
