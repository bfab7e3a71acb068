/*
 * These tests run the switch control against a fake server whose permission answers are held back
 * until a test calls arrive. That lets two loads overlap, so requests can be counted while the
 * first is still running. The second test looks at how a refusal, a permission and a failed
 * request end up in checkButtonDisabled.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { apiProjectInfoCheckOperationPermission } from '@/api/project'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { useSwitchControl } from './useSwitchControl'

const switches = ['工地下料', '项目变更', '项目请款'].map((switchTypeDesc, index) => {
  return { switchTypeDesc, switchType: String(index), switchTypeCategory: 'closed' }
})
/**
 * Found by switchType, which is the index of the switch: '0' is refused, '1' allowed, '2' fails.
 */
const answers = [refused(), ok({ allowed: true }), new Error('offline')]

let sent: SentRequest[]
let arrive: () => void
beforeEach(() => {
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  sent = fakeServer(async ({ path, data }) => {
    // The fourth entry repeats the first under another category. Were it not filtered out, a load
    // would send four checks and not three.
    if (path.endsWith('/list')) return ok([...switches, { ...switches[0], switchTypeCategory: 'other' }])
    await arrived
    return answers[Number(data.switchType)]
  })
})

const control = () =>
  useSwitchControl({ category: 'closed', checkPermissionApi: apiProjectInfoCheckOperationPermission })
const checks = () => sent.filter(({ path }) => path.endsWith('/checkOperationPermission')).length

it('lets a second load wait for the first, and asks again only after a while or a change', async () => {
  const { initConfig, loadRowDisabledStatus, checkButtonDisabled, clearRowCache } = control()
  await Promise.all([initConfig(), initConfig()])
  expect(sent).toHaveLength(1)

  void loadRowDisabledStatus('7')
  const second = loadRowDisabledStatus('7').then(() => checkButtonDisabled('7', '工地下料'))
  arrive()
  expect(await second).toBe(true)
  // One check for each of the three switches: the second load got the running promise of the
  // first.
  expect(checks()).toBe(3)

  await loadRowDisabledStatus('7')
  expect(checks()).toBe(3)
  clearRowCache('7')
  expect(checkButtonDisabled('7', '工地下料')).toBe(false)
  await loadRowDisabledStatus('7')
  expect(checks()).toBe(6)
  // Exactly 2000 ms on, the interval is over, as only less than that holds a load back. One name
  // is asked for, so 6 becomes 7.
  vi.setSystemTime(Date.now() + 2000)
  await loadRowDisabledStatus('7', ['项目变更'])
  expect(checks()).toBe(7)
  vi.useRealTimers()
})

it('switches off what is refused, not what got no answer', async () => {
  const { initConfig, loadRowDisabledStatus, checkButtonDisabled } = control()
  await initConfig()
  arrive()
  await loadRowDisabledStatus('7')
  const disabled = switches.map(({ switchTypeDesc }) => checkButtonDisabled('7', switchTypeDesc))
  expect(disabled).toEqual([true, false, false])
})
