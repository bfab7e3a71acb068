/*
 * Checks that the refusal with the highest `createTime` wins in either order of the log, and that
 * nothing is found without one.
 */
import { expect, it } from 'vitest'
import { latestRefusal } from './latestRefusal'

const LOG = [
  { name: '流程开始', createTime: 1 },
  { name: '项目经理', createTime: 2, opinionType: { value: 1, desc: '不同意' }, comment: '缺少照片' },
  { name: '重新提交', createTime: 3, opinionType: { value: 0, desc: '' } },
  { name: '项目经理', createTime: 4, opinionType: { value: 1, desc: '不同意' }, comment: '照片不清楚' },
]

it('finds what was said last, whether the log begins with the first or with the latest', () => {
  expect([LOG, LOG.toReversed()].map((log) => latestRefusal(log)?.comment)).toEqual(['照片不清楚', '照片不清楚'])
  // The start has no `opinionType` at all and the resubmission holds 0, so neither counts as
  // refused.
  expect(latestRefusal([LOG[0]!, LOG[2]!])).toBeUndefined()
})
