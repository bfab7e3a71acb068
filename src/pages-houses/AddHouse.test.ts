/*
 * Exercises the estate page against a fake server: creating and updating an estate, choosing its
 * place on the map, proposing its principal and deleting its buildings. `open` mounts the page for
 * a query and hands out the form's live document, so that tests can set values without filling in
 * each field. `bodies` then gives what was sent to a path, in order. Whether `back` was called
 * tells if the page took its work for done.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import RegionField from '@/components/business/documents/doc-fields/RegionField.vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { EstateForm } from '@/composables/documents/estate'
import { emitAppEvent } from '@/composables/page/appEvents'
import { pageKey } from '@/composables/page/usePage'
import { pickPlace } from '@/composables/pickers/pickPlace'
import { feedback } from '@/core/feedback'
import * as navigation from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { tapOn } from '@/test/pages'
import AddHouse from './AddHouse.vue'

vi.mock('@/composables/pickers/pickPlace', () => ({ pickPlace: vi.fn() }))

const ESTATE = {
  id: '7',
  name: '白鹭郡',
  region: '330108001000',
  address: '江南大道1090号',
  lng: '120.2',
  lat: '30.3',
  attribute: 'new_house',
  type: '3',
  principalId: '1',
}
/**
 * Without an `id` it stands for a building that hasn't been saved yet.
 */
const building = (number: string, id?: string) => ({
  id,
  number,
  floor: 6,
  householdsPerFloor: 2,
  operatorIdList: ['1'],
  operatorList: ['林晓彤'],
})

beforeEach(() => {
  setActivePinia(createPinia())
  // Drops the calls of earlier tests, without which `toHaveBeenCalledOnce` would count those too.
  // The reset also removes the resolved value, so that is set again.
  vi.spyOn(navigation, 'back')
    .mockReset()
    .mockResolvedValue(undefined as never)
})

async function open(query: string, answer: (path: string) => unknown) {
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/enums')) return ok({ RealEstateTypeEnum: [{ name: 'VILLA', value: 3, desc: '别墅' }] })
    // Cuts off whatever precedes `/re/`, so that tests can name estate paths from there on; paths
    // without it stay whole. Where a test has no answer, the request plainly succeeds.
    return answer(path.replace(/.*(?=\/re\/)/, '')) ?? ok()
  })
  const page = navigation.createEntry(routeByName('add-house'), query, 1)
  const wrapper = mount(AddHouse, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  const { doc } = (wrapper.getComponent(DocForm).props() as { form: { doc: EstateForm } }).form
  const save = () => tapOn(wrapper, '保存')
  const bodies = (path: string) => sent.filter((request) => request.path.endsWith(path)).map(({ data }) => data)
  return { wrapper, doc, save, bodies }
}

it('creates an estate that is known already only if the user insists, and once, whatever follows', async () => {
  const known = refused('已存在相同的楼盘', '100801')
  // One reply for each request: refused and then declined by the user, refused and then agreed to,
  // and at last created as estate 8.
  const replies = [known, known, ok('8')]
  const { doc, save, bodies } = await open('type=add', (path) => {
    if (path === '/re/realEstate/save') return replies.shift()
    // Should the buildings be sent on their own, that fails; the page must leave all the same, as
    // the estate exists by then and another save could create it twice.
    return path === '/re/building/save' ? refused() : undefined
  })
  Object.assign(doc, { ...ESTATE, id: undefined, buildingList: [building('1幢')] })
  await save()
  feedback.modal!.close({ confirm: false, content: '' })
  await flushPromises()
  await save()
  expect(navigation.back).not.toHaveBeenCalled()
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  // The coordinates are expected to be null although the document was given 120.2 and 30.3, since
  // no place was picked on the map here.
  const created = { name: '白鹭郡', lng: null, lat: null, buildingList: [expect.objectContaining({ number: '1幢' })] }
  expect(bodies('/realEstate/save')).toMatchObject([
    { ...created, forceCreate: false },
    { ...created, forceCreate: false },
    { ...created, forceCreate: true },
  ])
  expect(navigation.back).toHaveBeenCalledOnce()
})

it('asks about another known estate anew', async () => {
  const known = refused('已存在相同的楼盘', '100801')
  // The user agrees after the first reply, and the forced request then fails for another reason.
  // That consent was for the old name, so after the renaming the third request must go out with
  // `forceCreate` false and bring the question back.
  const replies = [known, refused('稍后再试'), known]
  const { doc, save, bodies } = await open('type=add', (path) =>
    path === '/re/realEstate/save' ? replies.shift() : undefined,
  )
  Object.assign(doc, { ...ESTATE, id: undefined })
  await save()
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  doc.name = '云栖里'
  await save()
  expect(bodies('/realEstate/save').map(({ forceCreate }) => forceCreate)).toEqual([false, true, false])
  expect(feedback.modal).toBeTruthy()
})

it('keeps what has been typed and added while the known buildings change, and stays until all are created', async () => {
  // Both variables are read at each request, so assigning them later changes what the server
  // answers from then on.
  let known = [building('10幢', 'a')]
  let isDown = true
  const { wrapper, doc, save, bodies } = await open('id=7&type=edit', (path) => {
    if (path === '/re/realEstate/info') return ok({ ...ESTATE, buildingList: known })
    return path === '/re/building/save' && isDown ? refused() : undefined
  })
  await wrapper.get('input').setValue('白鹭郡二期')
  // Known only to this page so far: it belongs to estate 7 but has no id.
  doc.buildingList = [{ ...building('9幢'), realEstateId: '7' }]
  known = [building('10幢', 'a'), building('2幢', 'b')]
  // Makes the page load the buildings again; the typed name and the unsaved 9幢 must survive that.
  emitAppEvent('fresh-building-list')
  await flushPromises()
  expect(doc.name).toBe('白鹭郡二期')
  // Loaded and added buildings are shown as one list, ordered by the number in their names.
  // Ordered as text, 10幢 would come before 2幢.
  expect(wrapper.findAll('tbody tr').map((row) => row.get('td').text())).toEqual(['2幢', '9幢', '10幢'])

  await save()
  expect(navigation.back).not.toHaveBeenCalled()
  // The first save was refused for the building, so the page stayed. Now the same tap has to
  // finish the work.
  isDown = false
  await save()
  expect(navigation.back).toHaveBeenCalledOnce()
  const [update] = bodies('/realEstate/update')
  // The place on the map was that of the old name.
  expect(update).toMatchObject({ id: '7', name: '白鹭郡二期', lng: null })
  // The buildings of an existing estate travel in a request of their own, so the update must not
  // carry them as well.
  expect(update).not.toHaveProperty('buildingList')
  expect(bodies('/building/save').at(-1)).toMatchObject([{ realEstateId: '7', number: '9幢' }])
})

const PLACE = { name: '黄龙体育中心', address: '黄龙路1号', longitude: '120.13', latitude: '30.26' }
const [STREET, NAMED] = ['330106003000', '330106004000']

it.each([
  ['in which it lies, however late that is known', STREET, STREET],
  ['that the user names where the map knows none', '', NAMED],
])('files a place with the region %s', async (_, towncode, region) => {
  let answer!: (reply: object) => void
  const { wrapper, save, bodies } = await open('id=7&type=edit', (path) => {
    if (path === '/re/realEstate/info') return ok(ESTATE)
    // Holds the region back until the test calls `answer`, which is set only once the page has
    // asked for it.
    return path.endsWith('/regeo') ? new Promise((resolve) => (answer = resolve)) : undefined
  })
  vi.mocked(pickPlace).mockResolvedValue(PLACE)
  await wrapper.get('[aria-label=在地图上选择]').trigger('click')
  // Tapped while the region is still unknown, so the save has to wait for the lookup.
  await save()
  answer({ infocode: '10000', regeocode: { addressComponent: { towncode } } })
  await flushPromises()
  // With an empty `towncode` nothing may have been sent. The user's own choice of a region then
  // lets a second save through, with the coordinates of the place intact.
  if (!towncode) {
    expect(bodies('/realEstate/update')).toEqual([])
    wrapper.getComponent(RegionField).props().field.choose({ code: NAMED, parentIdsName: '', selectedCity: '' })
    await save()
  }
  expect(bodies('/realEstate/update')).toMatchObject([{ name: PLACE.name, region, lng: PLACE.longitude }])
})

it('proposes the user as the principal of a new estate, not of one that has none', async () => {
  useUserStore().userInfo = { id: '1', nickName: '林晓彤' } as never
  const estate = { ...ESTATE, principalId: undefined }
  const answer = (path: string) => (path === '/re/realEstate/info' ? ok(estate) : undefined)
  expect((await open('type=add', answer)).doc).toMatchObject({ principal: '林晓彤', principalId: '1' })
  const { wrapper, doc } = await open('id=7&type=view', answer)
  // An estate on record without a principal must show none; the user's name there would pass for
  // something stored.
  expect(doc).toMatchObject({ principal: '', principalId: '' })

  // Estates hold the values of the enumeration, not the names.
  await tapOn(wrapper, '展开')
  // The enumeration in `open` holds the number 3 and the estate the text '3', so the two must
  // match across types for the label to appear.
  expect(wrapper.text()).toContain('楼盘类型别墅')
})

it('deletes a building, and with it all that is known of its doors, only once the user has agreed', async () => {
  const { wrapper, doc, bodies } = await open('id=7&type=edit', (path) =>
    path === '/re/realEstate/info' ? ok({ ...ESTATE, buildingList: [building('1幢', 'a')] }) : undefined,
  )
  doc.buildingList = [building('2幢'), building('3幢')]
  await flushPromises()
  async function remove(row: number, agreed: boolean) {
    const buttons = wrapper.findAll('tbody tr')[row]!.findAll('button')
    await buttons.find((button) => button.text() === '删除')!.trigger('click')
    // The dialog is optional here, so that the same helper serves removals that don't ask.
    feedback.modal?.close({ confirm: agreed, content: '' })
    await flushPromises()
  }
  // One that isn't saved yet only leaves the others.
  await remove(1, true)
  // The rows are 1幢, 2幢 and 3幢, so row 1 was the unsaved 2幢.
  expect(doc.buildingList.map(({ number }) => number)).toEqual(['3幢'])
  // The check opening each round shows that neither the unsaved building nor, in the second round,
  // the declined removal has sent a request.
  for (const agreed of [false, true]) {
    expect(bodies('/building/delete')).toEqual([])
    await remove(0, agreed)
  }
  expect(bodies('/building/delete')).toEqual([{ id: 'a' }])
})
