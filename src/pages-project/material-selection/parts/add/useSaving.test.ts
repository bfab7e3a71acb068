/*
 * Runs useSaving against a fake server and looks at the requests that come out of it. saveAs
 * chooses materials, taps once and splits what was sent into the category's remark and the rest;
 * the last test does these steps by hand, because there the same save must be tapped several
 * times. The cases cover duplicates, the ways of sending, the owner who buys elsewhere and an
 * answer that gets lost.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { feedback } from '@/core/feedback'
import { back } from '@/core/navigation'
import { fakeServer, ok } from '@/test/fakeServer'
import { useMaterialChoice } from './materialChoice'
import { useSaving } from './useSaving'

vi.mock('@/core/navigation', () => ({ back: vi.fn(), currentPage: () => undefined }))

/**
 * Built anew at each call, because the last test pushes into its tree. The category "tiles" holds
 * "white" from the start.
 */
const tree = () => [
  {
    id: 'kitchen',
    personalizedType: 'MATERIAL_PERSONALIZED',
    children: [
      { id: 'tiles', children: [{ id: 'node', materialId: 'white' }] },
      { id: 'lamps', children: [] },
    ],
  },
  { id: 'package', personalizedType: 'MATERIAL_PACKAGE', children: [] },
]
const place = { customerId: 'owner', personalizedType: 'MATERIAL_PERSONALIZED' as const, parentId: 'tiles' }

beforeEach(() => {
  vi.useFakeTimers()
  feedback.modal = null
  vi.mocked(back).mockClear()
})
afterEach(() => void vi.useRealTimers())

/** Chooses the materials, saves them, and tells what was sent after the category's remark. */
async function saveAs(ids: string[], { templateId = '', replaced = false, isOwnerBuying = false } = {}) {
  // The list is answered with the tree, whatever else is sent with an empty success.
  const sent = fakeServer(({ path }) => ok(path.endsWith('/customer/material/list') ? tree() : null))
  const choice = useMaterialChoice({ single: replaced })
  for (const id of ids) {
    // The record has to exist before the toggle, which looks it up by its id.
    choice.recordOf({ id, name: `${id}瓷砖` })
    choice.toggle(id, { templateId })
  }
  let save!: ReturnType<typeof useSaving>
  const replacedId = replaced ? 'beige' : undefined
  mount({
    setup() {
      save = useSaving({ place, chosen: choice.chosen, isOwnerBuying: ref(isOwnerBuying), replacedId })
      return () => null
    },
  })
  // Awaited only after the timers have run: a save that waits for a fake timer would never end
  // otherwise.
  const saving = save()
  await vi.runAllTimersAsync()
  await saving
  // Both ways of saving set the remark before they send anything else, so it comes first once the
  // readings of the list are left out.
  const [remark, ...others] = sent.filter(({ path }) => !path.endsWith('/customer/material/list'))
  return { remark: remark!.data.remark, sent: others.map(({ path, data }) => [path.split('/').at(-1), data]) }
}

it('names what the category has already, and saves none of it', async () => {
  // One duplicate holds back the whole lot: "grey" is new, but isn't sent either.
  const { sent } = await saveAs(['grey', 'white'])
  expect(feedback.modal?.content).toBe('该空间已添加white瓷砖，请勿重复添加。')
  expect(sent).toEqual([])
})

it('adds from the catalogue by themselves, from a template with the group that they belong to', async () => {
  const plain = await saveAs(['grey', 'black'])
  expect(plain.sent).toEqual([
    [
      'saveMaterial',
      [expect.objectContaining({ materialId: 'grey', parentId: 'tiles', quantity: 1 }), expect.anything()],
    ],
  ])

  const { sent } = await saveAs(['grey'], { templateId: 'modern' })
  const added = expect.objectContaining({ materialId: 'grey', templateId: 'modern', type: 2 })
  // The whole tree goes out: withMaterials gives "node" an empty list of children and puts the new
  // record behind it.
  const children = [
    { id: 'tiles', children: [{ id: 'node', materialId: 'white', children: [] }, added] },
    expect.anything(),
  ]
  expect(sent).toEqual([
    [
      'batchSave',
      expect.objectContaining({ customerMaterialList: [expect.objectContaining({ id: 'kitchen', children })] }),
    ],
  ])
})

it('replaces a material by the last one chosen, never by one that stands beside it or by nothing', async () => {
  // With a single choice "black" pushes "grey" out, so one id is left to send.
  expect((await saveAs(['grey', 'black'], { replaced: true })).sent).toEqual([
    ['replaceMaterial', { id: 'beige', materialId: 'black' }],
  ])
  // "white" is in the category already and is refused; with nothing chosen, just the remark is
  // written.
  expect((await saveAs(['white'], { replaced: true })).sent).toEqual([])
  expect((await saveAs([], { replaced: true })).sent).toEqual([])
})

it('leaves the materials to an owner who buys them elsewhere', async () => {
  const { remark, sent } = await saveAs([], { isOwnerBuying: true })
  expect([remark, sent]).toEqual(['客户外购', []])
})

it('knows what has arrived though the answer got lost, and adds only what has been chosen since', async () => {
  // One tree for all requests, so that the next reading of the list shows what was pushed.
  const selection = tree()
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/customer/material/list')) return ok(selection)
    if (!path.endsWith('/saveMaterial')) return ok()
    const added = Object.values(data) as { materialId: string }[]
    selection[0]!.children[0]!.children.push(...added.map(({ materialId }) => ({ id: materialId, materialId })))
    // The materials are stored by now, but the sender sees a failure.
    return new Error('offline')
  })
  const choice = useMaterialChoice({ single: false })
  const choose = (id: string) => (choice.recordOf({ id, name: `${id}瓷砖` }), choice.toggle(id, {}))
  let save!: ReturnType<typeof useSaving>
  mount({
    setup: () => ((save = useSaving({ place, chosen: choice.chosen, isOwnerBuying: ref(false) })), () => null),
  })
  const tap = async () => {
    const saving = save()
    await vi.runAllTimersAsync()
    await saving
  }
  // The first tap sends "grey" and loses the answer. The second finds "grey" in the list and sends
  // just "black", whose answer is lost too. The third finds both, sends nothing more and counts as
  // done.
  choose('grey')
  await tap()
  choose('black')
  await tap()
  await tap()
  const additions = sent.filter(({ path }) => path.endsWith('/saveMaterial')).map(({ data }) => Object.values(data))
  expect(additions).toEqual([
    [expect.objectContaining({ materialId: 'grey' })],
    [expect.objectContaining({ materialId: 'black' })],
  ])
  expect(feedback.modal).toBeNull()
  expect(back).toHaveBeenCalled()
})
