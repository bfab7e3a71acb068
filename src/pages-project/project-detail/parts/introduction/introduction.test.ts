/*
 * Drives the list of introduction files against a fake server that keeps the list last saved and
 * can refuse requests. The first three tests use the composable directly: open mounts an empty
 * page around it, and the test then alters the server object between steps to play a colleague or
 * an outage. The last test mounts the real page and taps its buttons. Each request is logged, so
 * the tests compare both the list in memory and the lists that were sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { IntroductionFile } from '@/api/introduction'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import ProjectIntroduceImgs from '../../ProjectIntroduceImgs.vue'
import { useIntroduction } from './useIntroduction'

const keys = (files: unknown) => (files as IntroductionFile[]).map(({ path }) => path)

/** The list of a site with two pictures, at a server that answers, or refuses changes. */
async function open(server: { isUp: boolean; isBusy?: boolean; files?: Partial<IntroductionFile>[] }) {
  // The second file has a stale path beside its ossKey. The composable prefers ossKey, so this
  // file goes by b.png in every expectation.
  server.files = [{ path: 'a.png' }, { ossKey: 'b.png', path: 'an old address' }]
  const sent = fakeServer(({ method, data }) => {
    // A server that is not up refuses reading as well, while a busy one still answers reads and
    // refuses only the saving.
    if (!server.isUp || (server.isBusy && method === 'POST')) return refused('忙')
    if (method === 'POST') server.files = data.attachmentList as IntroductionFile[]
    return ok(server.files)
  })
  let introduction!: ReturnType<typeof useIntroduction>
  const Page = { setup: () => ((introduction = useIntroduction('7')), () => null) }
  mount(Page, onPage('project-introduce-imgs', '', { plugins: [createPinia()] }))
  await flushPromises()
  // Refused saves are logged too, so this counts attempts and not successes.
  const saved = () => sent.filter(({ method }) => method === 'POST').map(({ data }) => keys(data.attachmentList))
  return { introduction, saved }
}

it('stores the whole list with each change, and changes nothing before it is known', async () => {
  const server = { isUp: false }
  const { introduction, saved } = await open(server)
  expect(introduction.mayChange).toBe(false)

  server.isUp = true
  await introduction.stored.load()
  expect(introduction.mayChange).toBe(true)
  await introduction.add([{ path: 'c.png' }, { path: 'd.mp4' }])
  // The entry has to come from stored.data, because remove finds it by identity and not by path.
  await introduction.remove(introduction.stored.data![0]!)
  expect(saved()).toEqual([
    ['a.png', 'b.png', 'c.png', 'd.mp4'],
    ['b.png', 'c.png', 'd.mp4'],
  ])
})

it('keeps what colleagues have added and deleted since the list was opened', async () => {
  const server: Parameters<typeof open>[0] = { isUp: true }
  const { introduction, saved } = await open(server)
  // Meanwhile a.png has been deleted and theirs.png added, neither of which the opened list knows.
  server.files = [{ path: 'b.png' }, { path: 'theirs.png' }]
  await introduction.add([{ path: 'own.png' }])
  expect(keys(introduction.stored.data)).toEqual(['b.png', 'own.png', 'theirs.png'])
  // The last save left b.png, own.png and theirs.png at the server, so this deletes the
  // colleague's file. Removing b.png then leaves own.png alone.
  server.files.pop()
  await introduction.remove(introduction.stored.data![0]!)
  expect(saved().at(-1)).toEqual(['own.png'])
})

it('keeps what a refused change would have deleted, and offers to save uploaded files again', async () => {
  const server = { isUp: true, isBusy: false }
  const { introduction, saved } = await open(server)
  server.isBusy = true
  await introduction.remove(introduction.stored.data![0]!)
  expect(keys(introduction.stored.data)).toEqual(['a.png', 'b.png'])
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('忙'))

  // Not awaited yet: after the refusal, add waits for the answer to its question, and awaiting it
  // here would never end.
  const adding = introduction.add([{ path: 'c.png' }])
  await flushPromises()
  server.isBusy = false
  feedback.modal!.close({ confirm: true, content: '' })
  await adding
  expect(keys(introduction.stored.data)).toEqual(['a.png', 'b.png', 'c.png'])
  // The refused removal, the refused adding and its repetition.
  expect(saved()).toHaveLength(3)
})

it('deletes a picture only once the user has agreed', async () => {
  const sent = fakeServer(({ method }) => ok(method === 'GET' ? [{ path: 'a.png' }, { path: 'b.png' }] : null))
  const page = onPage('project-introduce-imgs', 'projectId=7', { plugins: [createPinia()] })
  const wrapper = mount(ProjectIntroduceImgs, page)
  await flushPromises()
  const tap = (text: string) => tapOn(wrapper, text)
  await tap('编辑')
  const saved = () => sent.filter(({ method }) => method === 'POST').map(({ data }) => keys(data.attachmentList))
  for (const confirm of [false, true]) {
    // Checked at the start of both rounds; in the second it proves that the declined question sent
    // nothing.
    expect(saved()).toEqual([])
    await tap('删除')
    feedback.modal!.close({ confirm, content: '' })
    await flushPromises()
  }
  expect(saved()).toEqual([['b.png']])
})
