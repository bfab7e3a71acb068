/*
 * Opens the video feed on a page whose query asks for one article and checks the order of the
 * videos, with the answer for that article held back, given or refused.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { CONTENT_KINDS } from '@/composables/content/kinds'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import VideoFeed from './index.vue'

const film = (id: string) => ({
  id,
  title: id,
  content: JSON.stringify({ imageVideoList: [{ ossKey: `${id}.mp4` }] }),
})

/**
 * The value of asked is the whole reply for the single article, so a test can pass a pending
 * promise. The returned function reads the file names anew at each call.
 */
async function open(asked: unknown) {
  setActivePinia(createPinia())
  fakeServer(({ path }) => {
    if (path.endsWith('selectArticleInfo')) return asked
    return path.endsWith('selectArticlePage') ? ok({ records: [film('newest')], total: 1 }) : ok()
  })
  const feed = mount(VideoFeed, {
    props: { kind: CONTENT_KINDS.shooting },
    ...onPage('decoration-shooting-video', 'articleId=asked'),
  })
  await flushPromises()
  return () => feed.findAll('video').map((video) => video.attributes('src')?.split('/').at(-1))
}

it('plays what was asked for before anything else, and nothing in its place', async () => {
  let answer = (_: unknown) => {}
  const videos = await open(new Promise((resolve) => (answer = resolve)))
  // The list with 'newest' can already be answered here, yet nothing may play before the article
  // asked for is known.
  expect(videos()).toEqual([])
  answer(ok(film('asked')))
  await flushPromises()
  expect(videos()).toEqual(['asked.mp4', 'newest.mp4'])

  // A refusal leaves the feed empty; 'newest' must not step in.
  expect((await open(refused()))()).toEqual([])
})
