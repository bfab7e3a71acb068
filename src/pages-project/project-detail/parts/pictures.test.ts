/*
 * Checks how pictures are gathered from paged broadcasts, and what the user is told after saving
 * them to the album. The gathering is tested through fake pages whose total decides whether a
 * further one is asked for. The album test mounts the page and sets the outcome of each download
 * by its status code.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { afterEach, expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { dataOf } from '@/core/reply'
import { downloadFile } from '@/platform/http'
import { phone } from '@/platform/shell'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import PicVerbal from '../PicVerbal.vue'
import { collectPictures } from './collectPictures'

// Only downloadFile is replaced; the rest of the module stays real.
vi.mock('@/platform/http', async (original) => ({ ...(await original<object>()), downloadFile: vi.fn() }))
afterEach(() => vi.useRealTimers())

/**
 * One record for each name. The total of 60 is far more than a page holds here, so reading goes on
 * unless something else ends it.
 */
const page = (names: string[], total = 60) =>
  ok({ total, records: names.map((name) => ({ attachmentList: [{ path: name }] })) })

const namesOf = async () => (await dataOf(collectPictures('7')))?.map((address) => address.split('/').pop())

it('reads broadcasts until it has nine pictures, has read all, or can read no further', async () => {
  const many = ['1.png', 'talk.mp4', '2.png', '3.png', '4.png', '5.png']
  // The page number goes before each name to keep names distinct, as duplicates would count once.
  // Each page gives five images and a video, so two pages give ten, cut to nine.
  const sent = fakeServer(({ data }) => page(many.map((name) => data.pageNo + name)))
  expect(await namesOf()).toHaveLength(9)
  expect(sent).toHaveLength(2)

  fakeServer(({ data }) => (data.pageNo === 1 ? page(['1.png']) : refused('忙')))
  expect(await namesOf()).toEqual(['1.png'])
  fakeServer(() => page(['talk.mp4'], 1))
  expect(await namesOf()).toEqual(['broadcastDefaultBg.png'])
  fakeServer(() => refused('忙'))
  expect(await collectPictures('7')).toMatchObject({ status: false })
})

it('tells how many pictures did not get into the album', async () => {
  vi.useFakeTimers()
  fakeServer(({ path }) => (path.endsWith('/page') ? page(['1.png', '2.png'], 2) : ok()))
  Object.assign(phone.answers, { hasPermission: true, saveToAlbum: undefined, writeClipboard: undefined })
  const wrapper = mount(PicVerbal, onPage('pic-verbal-share', 'projectId=7', { plugins: [createPinia()] }))
  await flushPromises()
  await wrapper.get('.all').trigger('click')

  async function download(...statusCodes: number[]) {
    for (const statusCode of statusCodes) {
      // Answers are queued and used up in order, one for each picture.
      vi.mocked(downloadFile).mockResolvedValueOnce({ statusCode, path: statusCode === 200 ? 'blob:1' : '' })
    }
    await wrapper.get('.buttons button').trigger('click')
    await flushPromises()
    await vi.advanceTimersByTimeAsync(1)
    return feedback.toast?.text
  }
  expect(await download(200, 404)).toBe('1张图片保存失败')
  expect(await download(200, 200)).toBe('下载成功')
})
