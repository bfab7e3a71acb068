/*
 * These tests cover sharing from the query of the shared page to the call that reaches WeChat. The
 * fake server records what is counted, phone records what the platform is asked to do, and the
 * mocked showToast records what the user reads. Loading a picture always fails here, so only
 * shares without an image of their own get as far as WeChat.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/api/session'
import { showToast } from '@/core/feedback'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { cardPath, useShare } from './useShare'

vi.mock(import('@/core/feedback'), async (original) => ({ ...(await original()), showToast: vi.fn() }))
vi.mock(import('../upload/canvasJob'), async (original) => ({
  ...(await original()),
  loadPicture: () => Promise.reject(new Error('Picture not readable')),
}))

const site = { businessType: 'project-detail', businessName: '工地详情', businessId: '7' }

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: '11', nickName: '沈嘉明' } as UserInfo
  // Emptied in place, because phone is one object that all tests of the file share.
  phone.calls.length = 0
  phone.answers.shareToWechat = undefined
  vi.mocked(showToast).mockClear()
})

it('tells the shared page who shares what, whatever the names contain', () => {
  const path = cardPath(
    { path: 'pages/a?x=1', id: '7', momentType: 'broadcast', name: '一期 & 二期=?', title: 'T', image: 'i.png' },
    site,
  )
  // The path brings a query of its own, so the parameters must be joined with & and not with a
  // second question mark.
  const [page, query] = path.split('?x=1&')
  expect(page).toBe('pages/a')
  expect(query).toContain('sharer=沈嘉明')
  // The name comes back whole although it contains &, = and ?, so these are escaped while the
  // Chinese text stays plain. The title and the image are missing because buildShareParams drops
  // them.
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual({
    ...site,
    toApplication: 'lodestar-private-mp',
    fromApplication: 'lodestar-app',
    sharer: '沈嘉明',
    shareUserId: '11',
    sharerType: 'B',
    id: '7',
    momentType: 'broadcast',
    name: '一期 & 二期=?',
  })
  expect(cardPath({}, {})).toMatch(/^pages\/home\/Home\?/)
})

it('counts and sends a share once, also when it is tapped twice', async () => {
  const sent = fakeServer(() => ok())
  const { shareToChat } = useShare()
  // The first call sets busy before it waits for anything, so the second returns at once and
  // neither counts nor sends.
  await Promise.all([shareToChat({ url: 'https://example.com/sign', title: '合同' }), shareToChat()])
  expect(sent.map(({ path, data }) => [path, data.businessType, data.actionType])).toEqual([
    ['/service/behavior/save', 'MCS', 'share'],
  ])
  expect(phone.calls).toMatchObject([
    { name: 'shareToWechat', args: [{ type: 'link', href: 'https://example.com/sign', title: '合同', summary: '' }] },
  ])
})

it('shares nothing when the picture of the card cannot be made', async () => {
  fakeServer(() => ok())
  await useShare().shareToChat({ image: 'VELK/gone.jpg' }, site)
  expect(vi.mocked(showToast)).toHaveBeenCalledWith('生成分享图片失败')
  expect(phone.calls).toHaveLength(0)
})

// The unsupported case has its own text, an unknown failure gets the general one, and a cancelled
// share gets no toast at all.
it.each([
  ['shareToWechat:fail not supported', ['当前环境暂不支持分享操作!']],
  ['shareToWechat:fail sdk', ['分享失败，请重试']],
  ['shareToWechat:fail cancel', []],
])('tells who shares in their own words that WeChat answers "%s"', async (failure, texts) => {
  fakeServer(() => ok())
  phone.answers.shareToWechat = new Error(failure)
  await useShare().shareToChat({}, site)
  expect(vi.mocked(showToast).mock.calls.flat()).toEqual(texts)
})
