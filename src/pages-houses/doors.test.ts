/*
 * Follows the work at the doors of a building over three pages: adding a household, recording
 * another visit and calling an owner. Each test mounts one page with its query against a fake
 * server. The first two compare the last request sent with what was entered, while the third reads
 * the calls that reached the phone's shell.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import InputField from '@/components/business/documents/doc-fields/InputField.vue'
import { feedback } from '@/core/feedback'
import { phone } from '@/platform/shell'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import AddDoorRecord from './AddDoorRecord.vue'
import AddRoom from './AddRoom.vue'
import FloorList from './FloorList.vue'

it('adds a household to the building from which it was opened', async () => {
  setActivePinia(createPinia())
  const building = { id: 'b', realEstateId: 'e', number: '3幢' }
  const sent = fakeServer(({ path }) => ok(path.endsWith('/building/info') ? building : null))
  // The list is JSON within a query string, so its quotes and brackets have to be encoded.
  const floors = encodeURIComponent(JSON.stringify([{ label: '6', value: '6' }]))
  const wrapper = mount(
    AddRoom,
    onPage('add-room', `id=b&realEstateName=${encodeURIComponent('白鹭郡')}&floorList=${floors}`),
  )
  await flushPromises()
  // Depends on the page showing the floor before the number.
  const [floor, number] = wrapper.findAllComponents(InputField)
  floor!.vm.$emit('update:modelValue', '6')
  number!.vm.$emit('update:modelValue', '601')
  await tapOn(wrapper, '保存')
  expect(sent.at(-1)!.data).toMatchObject({
    ...{ floorNumber: '6', houseNo: '601', realEstateName: '白鹭郡' },
    ...{ realEstateId: 'e', buildingId: 'b', buildingNumber: '3幢' },
  })
})

it('adds what was learnt on another visit to the door', async () => {
  setActivePinia(createPinia())
  // Replaces the store's lookup, so that every enumeration asked for offers just this one status.
  useAppStore().getDictEnums = async () => [{ name: 'blank', value: 'blank', desc: '毛坯' }]
  const sent = fakeServer(({ path }) => ok(path.endsWith('/re/customer/info') ? { id: '7', houseNo: '601' } : null))
  const wrapper = mount(AddDoorRecord, onPage('add-door-record', 'id=7&operationType=addRecord'))
  await flushPromises()
  for (const input of wrapper.findAllComponents(InputField)) {
    const { field } = input.props()
    // Finds the field by its key, not its position; the `in` test is needed because not every kind
    // of field has one.
    if ('key' in field && field.key === 'decorateStatus') input.vm.$emit('update:modelValue', 'blank')
  }
  await tapOn(wrapper, '保存')
  // The door's own id goes out as `reCustomerId`, since what is saved is a record about the door
  // and not the door itself.
  expect(sent.at(-1)!.data).toMatchObject({ reCustomerId: '7', decorateStatus: 'blank' })
})

it('calls an owner unless the user thinks better of it', async () => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'token'
  // Has the shell report success when asked to dial.
  phone.answers.dial = true
  const floors = [
    { floorNumber: '6', customerList: [{ id: '7', houseNo: '601', decorateStatus: 'lived', tel: '13900001111' }] },
  ]
  fakeServer(({ path }) => {
    if (path.endsWith('/getBindListByUser')) return ok([{ id: 'own', channelPlatform: 'MOBILE' }])
    return ok(path.endsWith('/customer/list/b') ? floors : null)
  })
  const wrapper = mount(FloorList, onPage('floor-list', 'id=b'))
  await flushPromises()
  // Somebody has been there, whatever the server calls what was learnt.
  expect(wrapper.get('.door').text()).toBe('601')
  // The shell notes other calls too, so only those that dial are kept, each as its list of
  // arguments.
  const dialled = () => phone.calls.filter(({ name }) => name === 'dial').map(({ args }) => args)
  const call = async () => (await wrapper.get('[aria-label=拨打]').trigger('click'), await flushPromises())
  await call()
  // Tapping 拨打 must only open the choices; dismissing them may not dial.
  feedback.actions!.cancel()
  await flushPromises()
  expect(dialled()).toEqual([])
  await call()
  feedback.actions!.choose(0)
  await flushPromises()
  // Exactly one call, made by the second attempt with the owner's number as its only argument; the
  // cancelled one leaves nothing behind.
  expect(dialled()).toEqual([['13900001111']])
})
