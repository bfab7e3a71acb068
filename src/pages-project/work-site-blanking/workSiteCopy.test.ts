/*
 * Copies a picking order to a chosen site and checks the save request that results. Each test
 * opens the page for order 9 on a fake server that knows two sites, taps a site's card and then
 * the confirm button. Where the goods go depends on whether the site is the order's own, while
 * notes and materials come from the order in both cases. The last test searches after choosing and
 * expects no save.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import WorkSiteCopy from './workSiteCopy.vue'

const SITES = [
  { id: '1', name: '江景苑', customerId: 'c1', region: 'r1', houseProjectName: '江景苑', houseNum: '1室' },
  { id: '2', name: '云栖里', customerId: 'c2', region: 'r2', houseProjectName: '云栖里', houseNum: '2室' },
]
const WRITTEN = { receiver: '李师傅', receiverTel: '139', receiverRegion: 'r1', receiverAddress: '江景苑北门' }
/**
 * What site 2 should yield: receiver and telephone from the default contact of customer c2, the
 * address from the site's project name and house number, 云栖里 + 2室.
 */
const USUAL = { receiver: '王水根', receiverTel: '137', receiverRegion: 'r2', receiverAddress: '云栖里2室' }
const NOTES = { expectedDeliveryTime: 1_800_000_000_000, remark: '请送至楼层', attachments: [{ path: 'a.pdf' }] }
const ORDER = {
  id: '9',
  projectId: '1',
  ...WRITTEN,
  ...NOTES,
  pickingOrderMaterials: [{ id: 'line', materialId: 'sand' }],
}

async function open() {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/picking/order/info')) return ok(ORDER)
    if (path.endsWith('/projectInfo/page')) {
      // Without a search word the empty string matches both sites; 云栖里 leaves one.
      const records = SITES.filter(({ name }) => name.includes(String(data.searchKeyWord ?? '')))
      return ok({ records, total: records.length })
    }
    if (path.endsWith('/projectInfo/info')) return ok(SITES.find(({ id }) => id === data.id))
    // Only c2 has a default contact here, so the receiver expected for site 1 can come from the
    // order alone.
    if (path.endsWith('/getOneByDefaultType') && data.id === 'c2') return ok({ userName: '王水根', userPhone: '137' })
    // What follows a saved order would outlast the test.
    if (path.endsWith('/picking/order/save')) return new Promise(() => {})
    return ok()
  })
  const wrapper = mount(WorkSiteCopy, onPage('work-site-copy', 'id=9'))
  await flushPromises()
  async function tap(tag: string, text: string) {
    await wrapper
      .findAll(tag)
      .find((element) => element.text().includes(text))!
      .trigger('click')
    await flushPromises()
  }
  return { wrapper, tap, sent }
}

it.each([
  ['another site to that site’s door', SITES[1]!, USUAL],
  ['its own site to where it went before', SITES[0]!, WRITTEN],
])('sends an order that is copied for %s', async (_, { id: projectId, name }, delivery) => {
  const { tap, sent } = await open()
  await tap('article', name)
  await tap('button', '确认复制')
  // The copied material has to lose the id of its stored line, while its materialId stays.
  expect(sent.at(-1)!.data).toMatchObject({
    ...{ projectId, ...delivery, ...NOTES },
    pickingOrderMaterials: [{ id: '', materialId: 'sand' }],
  })
})

it('copies nothing for a site that a search has hidden since it was chosen', async () => {
  const { wrapper, tap, sent } = await open()
  await tap('article', '江景苑')
  await wrapper.get('[type=search]').setValue('云栖里')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  // The card that was tapped, 江景苑, is no longer among the results.
  expect(wrapper.findAll('article')).toHaveLength(1)
  await tap('button', '确认复制')
  expect(sent.map(({ path }) => path)).not.toContain('/service/picking/order/save')
})
