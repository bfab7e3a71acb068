/*
 * Opens a note, changes what the server lists and has the panel fetch it again through an app
 * event. The opened note must be the same one afterwards, wherever the new note was put.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { emitAppEvent } from '@/composables/page/appEvents'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import FollowupRecords from './index.vue'

it.each([
  ['on top', false],
  ['below', true],
])('leaves the opened note open as another comes %s, and finds its recording once there is one', async (_, isLast) => {
  setActivePinia(createPinia())
  const call = { record: '谈了预算', createTime: 1, callRecordId: '1' }
  const inOrder = (notes: object[]) => (isLast ? notes.toReversed() : notes)
  let notes = inOrder([call, { record: '初次到店', createTime: 0 }])
  const sent = fakeServer(({ path }) => ok(path.endsWith('/followup/list') ? notes : null))
  const panel = mount(FollowupRecords, onPage('customer-info-index', 'id=c'))
  await flushPromises()
  const noteOf = (text: string) => panel.findAll('article').find((note) => note.text().includes(text))!
  await noteOf(call.record).get('button').trigger('click')

  // With the new note on top, the opened one moves from index 0 to 1; below, it stays at 1. It
  // also comes as a new object, so neither its index nor its identity can tell which note was
  // open.
  notes = inOrder([
    { record: '约了量尺', createTime: 2 },
    { ...call, recordFileOssKey: 'talk.mp3' },
    { record: '初次到店', createTime: 0 },
  ])
  emitAppEvent('updateFollowRecordsList')
  await flushPromises()
  const opened = panel.findAll('article').filter((note) => note.get('button').attributes('aria-expanded') === 'true')
  expect(opened.map((note) => note.text())).toEqual([expect.stringContaining(call.record)])
  // Only now does the note have a file key, so its address is asked for without another tap.
  expect(sent.at(-1)).toMatchObject({ path: expect.stringContaining('SignedUrl'), data: { ossKey: 'talk.mp3' } })
})
