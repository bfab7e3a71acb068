/*
 * Runs useMaterialSource against a fake server and checks which rows it ends up offering. The
 * server answers by the end of the path, and a template's rows get an id made of template and
 * category, so an expected id such as a水电 proves both which template and which category was asked
 * for. The tests share one helper, which waits for the first load before it hands the offer over.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { useMaterialSource } from './materialSource'

interface Company {
  templates?: object[]
  quoted?: object | null
  isDown?: boolean
}

/** Its templates have two categories, its library one. */
async function open(company: Company) {
  const sent = fakeServer(({ path, data }) => {
    // Read anew on each request, so a test can bring the server back by changing the object it
    // passed in.
    if (company.isDown) return refused()
    if (path.endsWith('/template/list')) return ok(company.templates ?? [])
    if (path.endsWith('/getConfirmVersionQuotationTemplate')) return ok(company.quoted)
    if (path.endsWith('/getMaterialCategory')) {
      return ok(['水电', '泥瓦'].map((name) => ({ materialCategoryId: name, materialCategoryName: name })))
    }
    if (path.endsWith('/listAndGroup')) return ok([{ id: '油漆', name: '油漆' }])
    if (path.endsWith('/selectPage')) return ok({ records: [{ id: 'paint' }], total: 1 })
    const { templateId, materialCategoryId } = data
    const item = { materialId: `${templateId}${materialCategoryId}`, materialCO: { name: '水泥' } }
    // The second row has no materialCO and must be dropped, which is why no expected list of ids
    // holds "lost".
    return ok({ records: [item, { materialId: 'lost' }], total: 2 })
  })
  const offer = useMaterialSource('c', () => '')
  await flushPromises()
  return { offer, sent, ids: () => offer.list.rows.map(({ id }) => id) }
}
const TEMPLATES = [
  { id: 'a', name: '标准' },
  { id: 'b', name: '翻新' },
]

it('offers the first template until the user chooses another, and the library besides', async () => {
  const { offer, ids } = await open({ templates: TEMPLATES })
  expect([offer.template?.name, offer.isQuoted, ids()]).toEqual(['标准', false, ['a水电']])
  await offer.chooseCategory('泥瓦')
  expect(ids()).toEqual(['a泥瓦'])
  // Another template clears the chosen category, so b starts at 水电 again although 泥瓦 was chosen
  // before.
  await offer.chooseTemplate('b')
  expect(ids()).toEqual(['b水电'])
  await offer.chooseSource('material')
  expect([offer.category?.name, ids()]).toEqual(['油漆', ['paint']])
})

it('keeps to the template that the quotation names', async () => {
  const quoted = { materialCuttingTemplateId: 'z', materialCuttingTemplateName: '整装' }
  const { offer, ids } = await open({ templates: TEMPLATES, quoted })
  expect([offer.template?.name, offer.isQuoted, ids()]).toEqual(['整装', true, ['z水电']])
  await offer.chooseSource('material')
  await offer.chooseSource('config')
  expect(ids()).toEqual(['z水电'])
})

it('has nothing to offer without templates, but never takes unknown ones for none', async () => {
  expect((await open({})).offer.list.isEmpty).toBe(true)
  const company: Company = { templates: TEMPLATES, isDown: true }
  const { offer, ids } = await open(company)
  expect(offer.list.state).toBe('error')
  company.isDown = false
  // The failed first load left the templates unknown, so the retry asks for them again instead of
  // showing an empty list.
  await offer.list.retry()
  expect(ids()).toEqual(['a水电'])
})
