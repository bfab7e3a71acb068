import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import RectificationPage from './index.vue'

const STORED = {
  ...{ id: '9', projectId: '7', rectificationDate: 1, taskInfoList: [{ id: 't', name: '防水' }] },
  ...{ receiverList: [{ userId: 'u' }], rectificationItemList: [{ beforeContent: '漏水', afterContent: '已补' }] },
}

it('reports a repair as such, and closes the problem seen through a camera only once that is saved', async () => {
  setActivePinia(createPinia())
  const answers = [refused(), ok()]
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/rectification/detail')) return ok(STORED)
    return path.endsWith('/dealWith') ? answers.shift() : ok()
  })
  const query = 'projectId=7&rectificationId=9&operateType=complete&followId=f'
  const wrapper = mount(RectificationPage, onPage('work-site-rectification', query))
  await flushPromises()
  const { form } = wrapper.getComponent(DocForm).props() as { form: { submit: () => unknown } }
  async function submit() {
    sent.length = 0
    void form.submit()
    await flushPromises()
    return sent.map(({ path }) => path.split('/').at(-1))
  }
  expect(await submit()).toEqual(['dealWith'])
  expect(await submit()).toEqual(['dealWith', 'update'])
})
