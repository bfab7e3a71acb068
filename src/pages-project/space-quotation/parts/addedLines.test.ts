/*
 * Tests the sections that add gifts and materials to a quotation. openDialog() mounts a section,
 * opens its dialog with the header button and returns a way to press buttons and to read the last
 * batch save. Answers are looked up by the end of the path at each request, so a test can change
 * the server's data while the dialog is open.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it } from 'vitest'
import type { Component } from 'vue'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import AddGift from './AddGift.vue'
import AddMaterial from './AddMaterial.vue'

enableAutoUnmount(afterEach)
beforeEach(() => {
  setActivePinia(createPinia())
  // The list is shared by the tests, and one of them counts its entries, so it has to start out
  // empty.
  feedback.loading = []
})

const spaceList = [
  { id: 'hall', spaceName: '客餐厅', quotationSpaceId: 'room_1' },
  { id: 'study', spaceName: '书房', quotationSpaceId: 'room_2' },
]

/** A section whose dialog has been opened. */
async function openDialog(section: Component, answers: Record<string, unknown>) {
  const sent = fakeServer(({ path }) => {
    // A path that isn't listed is answered with ok and no data.
    const operation = Object.keys(answers).find((end) => path.endsWith(end))
    const answer = operation && answers[operation]
    // The function `refused` itself marks an operation that is to fail; the reply is built anew
    // for each request.
    return answer === refused ? refused() : ok(answer)
  })
  const drawn = mount(section, { props: { schemeId: '1', disabled: false, spaceList }, attachTo: document.body })
  await flushPromises()
  const press = async (text: string) => {
    await drawn
      .findAll('button')
      .findLast((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  await drawn.find('header button').trigger('click')
  await flushPromises()
  return { drawn, press, saved: () => sent.findLast(({ path }) => path.includes('/batch/'))?.data }
}

// The save sends the whole list, so the flag has to travel with each gift; the pillow, which came
// without one, is sent with false.
it('keeps gifts of the package what they are when the list is saved as a whole', async () => {
  const { press, saved } = await openDialog(AddGift, {
    '/gift/list': [
      { id: '7', name: '智能门锁', qty: 1, isComboGift: true },
      { id: '8', name: '乳胶枕', qty: 2 },
    ],
  })
  await press('确定')
  expect(saved()).toMatchObject({
    giftList: [
      { name: '智能门锁', isComboGift: true },
      { name: '乳胶枕', isComboGift: false },
    ],
  })
})

it('leaves the gifts alone that a colleague has added meanwhile', async () => {
  const gifts = [{ id: '7', materialId: 'lock', name: '智能门锁', qty: 1 }]
  const { press, saved } = await openDialog(AddGift, { '/gift/list': gifts })
  // Changes the very array that the server answers with, so only a list read after this point has
  // the pillow.
  gifts.push({ id: '8', materialId: 'pillow', name: '乳胶枕', qty: 2 })
  await press('确定')
  expect(saved()).toMatchObject({ giftList: [{ name: '智能门锁' }, { name: '乳胶枕' }] })
})

// If the dialog opened on a failed read, confirming it would save a list without the gifts that
// exist.
it('takes the place of no gifts that could not be read', async () => {
  const { drawn } = await openDialog(AddGift, { '/gift/list': refused })
  expect(drawn.text()).not.toContain('选择礼品')
})

it('holds the user until the lines are there: the new section has moved others below the finger', async () => {
  // Never answers, so the section stays in the middle of loading.
  fakeServer(() => new Promise(() => {}))
  const drawn = mount(AddGift, { props: { schemeId: '1', disabled: false, spaceList } })
  // Called directly and checked without waiting: the loading state has to be up at once, before
  // any reply.
  void drawn.vm.openAdd()
  expect(feedback.loading).toHaveLength(1)
})

// The quotation has the tile in the hall; lamp and curtain are free.
it('locks only materials that the quotation has: a tick of the user can be undone in any room', async () => {
  const offer = (id: string) => ({ materialId: id, material: { id, name: id } })
  const { drawn, press, saved } = await openDialog(AddMaterial, {
    '/material/list': [{ id: '9', materialId: 'tile', spaceId: 'hall', name: 'tile' }],
    '/spaceMaterialList': [offer('tile'), offer('lamp'), offer('curtain')],
  })
  const box = (name: string) => drawn.find(`[role="checkbox"][aria-label="${name}"]`)
  const ticks = () => ['tile', 'lamp', 'curtain'].map((name) => box(name).attributes('aria-checked'))

  // Ticked while the hall is shown, which is why the lamp is saved with spaceId hall although 确定
  // is pressed in the study.
  await box('lamp').trigger('click')
  await box('curtain').trigger('click')
  await press('书房')
  expect(ticks()).toEqual(['true', 'true', 'true'])
  // The tile is locked and stays ticked; the curtain, ticked in the hall, is undone from the
  // study.
  await box('tile').trigger('click')
  await box('curtain').trigger('click')
  expect(ticks()).toEqual(['true', 'true', 'false'])
  await press('确定')
  // The lists must be equally long, so neither the tile nor the curtain is sent.
  expect(saved()).toMatchObject({ materialList: [{ materialId: 'lamp', spaceId: 'hall' }] })
})
