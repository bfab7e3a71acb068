import { expect, it, vi } from 'vitest'
import { ok, refused } from '@/test/fakeServer'
import type { ApiResponse } from '@/core/rest'
import { sharedRecord } from './sharedRecord'

const FILE = { remark: '', rooms: ['bedroom'], lng: '120.1', address: '文一路1号', region: '330106' }
type File = typeof FILE

/** Opened with `FILE`; read again when it is saved. */
function edit(reply: () => unknown) {
  const { toDoc, save } = sharedRecord({
    load: async () => reply() as ApiResponse<File>,
    toDoc: (file: File) => structuredClone(file),
    beside: { address: 'lng', region: 'lng' },
  })
  const send = vi.fn(async (_: File) => ok() as ApiResponse)
  return { doc: toDoc(FILE), send, save: (doc: File) => save(doc, send) }
}

it.each<[situation: string, here: Partial<File>, elsewhere: Partial<File>, saved: Partial<File>]>([
  ['other fields', { remark: '半包' }, { rooms: [] }, { remark: '半包', rooms: [] }],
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
])('keeps what was changed elsewhere below what was changed here: %s', async (_, here, elsewhere, saved) => {
  const { doc, save, send } = edit(() => ok({ ...FILE, ...elsewhere }))
  await save(Object.assign(doc, here))
  expect(send).toHaveBeenCalledExactlyOnceWith({ ...FILE, ...saved })
})

it.each([
  ['客户不存在', () => refused('客户不存在')],
  ['没有读到最新的内容', () => ok(null)],
  ['网关超时', () => Promise.reject({ message: '网关超时' })],
])('saves nothing over what it could not read: %s', async (reason, reply) => {
  const { doc, save, send } = edit(reply)
  expect(await save(doc)).toEqual({ status: false, message: `${reason}，本次修改没有保存` })
  expect(send).not.toHaveBeenCalled()
})
