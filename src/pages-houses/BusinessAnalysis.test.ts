/*
 * Taps three column headings in turn and checks which order each request asks of the server. Only
 * the first request is answered, so the same run shows that a refusal keeps the rows already
 * loaded.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import BusinessAnalysis from './BusinessAnalysis.vue'

it('lets the server sort, and keeps the companies when it refuses', async () => {
  const answers = [ok({ records: [{ decorator: '锦澜装饰', totalHouseholds: 6, percent: '17.65%' }] }), refused()]
  const sent = fakeServer(() => answers.shift() ?? refused())
  const page = { query: { id: '7001' } }
  const analysis = mount(BusinessAnalysis, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  for (const title of ['已装', '占比', '装修公司名称']) {
    await analysis
      .findAll('th button')
      .find((heading) => heading.text() === title)!
      .trigger('click')
    await flushPromises()
  }
  // 占比 sorts by the same column as 已装, so tapping it second turns the direction from 'false' to
  // 'true'; another column starts again at 'false'.
  expect(sent.map(({ data }) => [data['orderDescs[0].col'], data['orderDescs[0].desc']])).toEqual([
    ['', 'true'],
    ['totalHouseholds', 'false'],
    ['totalHouseholds', 'true'],
    ['decorator', 'false'],
  ])
  expect(sent[0]!.data.realEstateId).toBe('7001')
  expect(analysis.text()).toContain('锦澜装饰')
  expect(analysis.text()).toContain('点击重试')
})
