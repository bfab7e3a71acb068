/*
 * Mounts the chooser of a house template and checks when it saves, asks or leaves things as they
 * are. open() serves the houses, the rooms and the quotations already begun, and saved() returns
 * only the requests that begin a quotation or change its house.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { tapOn } from '@/test/pages'
import HouseChooser from './HouseChooser.vue'

enableAutoUnmount(afterEach)
beforeEach(() => setActivePinia(createPinia()))

/**
 * The id equals the name, so the button tapped and the id sent can be compared directly.
 */
const homes = ['三房', '四房'].map((name) => ({ id: name, name }))
const rooms = [{ id: 'bedroom', name: '卧室' }]
const scheme = {
  ...{ id: '9', schemeName: '', quotationHouseId: '三房' },
  spaceList: [{ id: '91', spaceName: '主卧', quotationSpaceId: 'bedroom' }],
}

async function open(props: object, begun: object[] = []) {
  const lists = { '/house/list': homes, '/space/list': rooms, '/scheme/list': begun }
  const sent = fakeServer(({ path }) =>
    ok(Object.entries(lists).find(([end]) => path.endsWith(end))?.[1] ?? { id: '9' }),
  )
  const chooser = mount(HouseChooser, { props: { show: true, customerId: 'c', ...props } })
  await flushPromises()
  return { chooser, saved: () => sent.filter(({ path }) => /init|updateHouseType/.test(path)) }
}

it('begins a quotation with the rooms of a template', async () => {
  const { chooser, saved } = await open({})
  await tapOn(chooser, '三房')
  await tapOn(chooser, '确定')
  expect(saved()).toMatchObject([{ data: { quotationHouseId: '三房', customerId: 'c' } }])
})

// The begun quotation is handed on as chosen, with its id 8, and no save is sent.
it('begins no second quotation beside that which a colleague has begun meanwhile', async () => {
  const { chooser, saved } = await open({}, [{ id: '8', quotationType: 'quotation_space', status: '' }])
  await tapOn(chooser, '三房')
  await tapOn(chooser, '确定')
  expect([saved(), chooser.emitted('chosen')]).toEqual([[], [['8']]])
})

it('takes other rooms in the place of those worked out only after a yes', async () => {
  const { chooser, saved } = await open({ scheme })
  await tapOn(chooser, '四房')
  // Nothing may be sent before the question is answered. The check in the second round also proves
  // that the no of the first sent nothing.
  for (const confirm of [false, true]) {
    await tapOn(chooser, '确定')
    expect(saved()).toEqual([])
    feedback.modal!.close({ confirm, content: '' })
    await flushPromises()
  }
  expect(saved()).toMatchObject([{ data: { quotationHouseId: '四房', schemeId: '9' } }])
})

// Confirms once without touching anything and once after tapping 自定义, with the rooms unchanged
// both times.
it.each(['', '自定义'])('leaves a quotation alone whose rooms stay the same (%s)', async (way) => {
  const { chooser, saved } = await open({ scheme })
  if (way) await tapOn(chooser, way)
  await chooser
    .findAll('button')
    .findLast((button) => button.text() === '确定')!
    .trigger('click')
  await flushPromises()
  // No question, no save, and a single cancel without arguments.
  expect([feedback.modal, saved(), chooser.emitted('cancel')]).toEqual([null, [], [[]]])
})
