/*
 * Checks how a launch settles its construction mode, what it sends, and when it refuses to load.
 * Every test loads the real form through a fake server whose default answers can be overridden by
 * path. A fresh store is activated before each test, so nothing carries over.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import type { WorkflowTaskInfo } from '@/api/approval'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { formDataText } from '../auditForm'
import { launchForm } from './launch'

const ROLES = [
  { name: 'DESIGNER', value: 2, desc: '设计师' },
  { name: 'PROJECT_MANAGER', value: 3, desc: '项目经理' },
]
const MEMBERS = [
  { userType: 'DESIGNER', userId: '1', userName: '叶知秋' },
  { userType: 'PROJECT_MANAGER', userId: '2', userName: '陈立军' },
]

/**
 * Entries in more come last and replace the defaults of the same path.
 */
const answers = (more: Record<string, unknown>): Record<string, unknown> => ({
  '/projectInfo/info': ok({ id: '7', name: '江景', customerId: 'c' }),
  '/projectMember/list': ok(MEMBERS),
  '/dict/enums': ok({ ProjectMemberUserTypeEnum: ROLES }),
  '/projectInfo/getProjectCostInfo': ok({ costPackagePrice: 80000 }),
  ...more,
})
const load = async (more: Record<string, unknown> = {}) => {
  const known = answers(more)
  // Any path without an entry is refused. The cost scheme and the company's configuration are
  // therefore absent unless a test supplies them.
  fakeServer(({ path }) => known[path.replace('/service', '')] ?? refused())
  const reply = await launchForm.load({ businessKey: '7' } as WorkflowTaskInfo)
  return reply.data as never
}

beforeEach(() => setActivePinia(createPinia()))

const scheme = (constructionMode: string) => ({ '/cost/scheme/getByCustomerId': ok({ constructionMode }) })
const config = (constructionMode: string) => ({ '/cost/config/info': ok({ constructionMode }) })
/**
 * The space after the comma is deliberate: the codes must be recognised despite it.
 */
const BOTH = 'construction_package, construction_own'

// The rows go down in precedence: a scheme beats a configuration with two ways, a single
// configured way is settled, several ways fall back to the package, and an empty configuration
// leaves the mode open.
it.each([
  ['its cost scheme', { ...scheme('construction_own'), ...config(BOTH) }, 'construction_own', true],
  ['the only way in which the company builds', config('construction_own'), 'construction_own', true],
  ['the usual one of several ways', config(BOTH), 'construction_package', false],
  ['nothing at all', config(''), '', false],
])('builds as %s says', async (_, more, constructionMode, isSettled) => {
  const launch = await load(more)
  expect(launch).toMatchObject({ constructionMode, construction: { isSettled } })
  const sent = { id: '7', name: '江景', customerAddress: '', constructionMode }
  // Only the manager is expected; the designer among the members is not part of the launch's
  // groups.
  const memberList = [{ userType: 'PROJECT_MANAGER', userList: [{ userId: '2', userName: '陈立军', postId: '' }] }]
  // The package price of 80000 is sent for the package mode alone, although the server supplies it
  // each time.
  const packagePrice = constructionMode === 'construction_package' ? { packagePrice: 80000 } : {}
  expect(JSON.parse(formDataText(launchForm, launch))).toEqual({ ...sent, memberList, ...packagePrice })
})

it('keeps what the approver before has chosen', async () => {
  // The stored mode is one of the two configured ways, so it wins over the usual package.
  const chosen = { '/projectInfo/info': ok({ id: '7', customerId: 'c', constructionMode: 'construction_own' }) }
  expect(await load({ ...chosen, ...config(BOTH) })).toMatchObject({ constructionMode: 'construction_own' })
})

it('never shows a launch whose team is not known: a decision would dismiss it', async () => {
  // An accepted reply without members means an empty team, whereas a refused one must reject the
  // load.
  expect(await load({ '/projectMember/list': ok(null) })).toMatchObject({ team: { groups: [] } })
  await expect(load({ '/projectMember/list': refused() })).rejects.toThrow()
})
