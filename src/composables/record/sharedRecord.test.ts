/*
 * Checks how a record that was edited here is merged with what the server holds when it is saved.
 * The helper opens FILE, which makes it the remembered baseline, and the reply given to it decides
 * what the second reading finds. Saving compares baseline, own document and latest reading, so the
 * tests look at what reaches the send spy, or that nothing does.
 */
import { expect, it, vi } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import type { ApiResponse } from '@/core/rest'
import { revealPhone } from './revealPhone'
import { sharedRecord } from './sharedRecord'

const FILE = {
  ...{ remark: '', tel: '138****5678', lng: '120.1', address: '文一路1号', region: '330106' },
  pictures: [{ path: 'plan.png' }, { path: 'hall.png' }],
  people: ['1'],
  answers: [
    { code: 'floor', value: '1' },
    { code: 'lift', value: '0' },
  ],
}
type File = typeof FILE

/** Opened with `FILE`; read again when it is saved. */
function edit(reply: () => unknown) {
  // Only answers name a key: pictures fall back to their path, and people, being strings, are
  // known by themselves.
  const { toDoc, save } = sharedRecord({
    load: async () => reply() as ApiResponse<File>,
    // A copy, since the tests assign to the opened document while FILE must stay what they expect.
    toDoc: (file: File) => structuredClone(file),
    beside: { address: 'lng', region: 'lng' },
    entryKeys: { answers: 'code' },
  })
  const send = vi.fn(async (_: File) => ok() as ApiResponse)
  return { doc: toDoc(FILE), send, save: (doc: File) => save(doc, send) }
}

// With two places, lng was changed here, so address and region come from here as well: region
// stays 330106 although 330110 was stored elsewhere.
it.each<[situation: string, here: Partial<File>, elsewhere: Partial<File>, saved: Partial<File>]>([
  ['other fields', { remark: '半包' }, { pictures: [] }, { remark: '半包', pictures: [] }],
  ['the same field', { remark: '半包' }, { remark: '整装' }, { remark: '半包' }],
  [
    'a region that was looked up for a place that has been left',
    { region: '330106003' },
    { lng: '120.9', region: '330110' },
    { lng: '120.9', region: '330110' },
  ],
  [
    'two places',
    { lng: '120.5', address: '江南大道9号' },
    { lng: '120.9', region: '330110' },
    { lng: '120.5', address: '江南大道9号' },
  ],
  [
    'pictures added and taken out on both sides',
    { pictures: [{ path: 'plan.png' }, { path: 'here.png' }] },
    { pictures: [{ path: 'hall.png' }, { path: 'there.png' }] },
    { pictures: [{ path: 'here.png' }, { path: 'there.png' }] },
  ],
  ['people added on both sides', { people: ['1', '2'] }, { people: ['1', '3'] }, { people: ['1', '2', '3'] }],
  [
    'answers to different questions, stored anew in another order',
    { answers: [FILE.answers[0]!, { code: 'lift', value: '1' }] },
    { answers: [FILE.answers[1]!, { code: 'floor', value: '2' }] },
    {
      answers: [
        { code: 'floor', value: '2' },
        { code: 'lift', value: '1' },
      ],
    },
  ],
])('keeps what was changed elsewhere below what was changed here: %s', async (_, here, elsewhere, saved) => {
  const { doc, save, send } = edit(() => ok({ ...FILE, ...elsewhere }))
  await save(Object.assign(doc, here))
  expect(send).toHaveBeenCalledExactlyOnceWith({ ...FILE, ...saved })
})

it('does not take a look at a phone number for a change of it', async () => {
  fakeServer(() => ok('13812345678'))
  const { doc, save, send } = edit(() => ok({ ...FILE, tel: '139****0000' }))
  // The revealed number fits 138****5678 digit by digit, so it counts as unchanged and the stored
  // 139****0000 is kept.
  doc.tel = (await revealPhone({ customerId: '7' }))!
  await save(doc)
  expect(send).toHaveBeenLastCalledWith({ ...FILE, tel: '139****0000' })
  // The first save made 13812345678 the baseline; this number differs from it and is sent.
  await save({ ...doc, tel: '13812340678' })
  expect(send).toHaveBeenLastCalledWith({ ...FILE, tel: '13812340678' })
})

it('takes back what it has saved itself', async () => {
  let stored = FILE
  const { doc, save, send } = edit(() => ok(stored))
  await save(Object.assign(doc, { remark: '半包' }))
  // The baseline now holds 半包 too. Were it still FILE, the emptied remark would look unchanged and
  // 半包 would survive.
  stored = { ...FILE, remark: '半包' }
  await save(Object.assign(doc, { remark: '' }))
  expect(send).toHaveBeenLastCalledWith(FILE)
})

// A refusal, a success without data and a rejected request all end as a failed reply that carries
// the reason.
it.each([
  ['客户不存在', () => refused('客户不存在')],
  ['没有读到最新的内容', () => ok(null)],
  ['网关超时', () => Promise.reject({ message: '网关超时' })],
])('saves nothing over what it could not read: %s', async (reason, reply) => {
  const { doc, save, send } = edit(reply)
  expect(await save(doc)).toEqual({ status: false, message: `${reason}，本次修改没有保存` })
  expect(send).not.toHaveBeenCalled()
})
