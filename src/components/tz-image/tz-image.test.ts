/*
 * Drives the image through load errors, with a fake server answering the request for its measures,
 * and through the tap that opens the preview. The first error asks for the measures once; a
 * picture beyond the limits is then shown unscaled, and in other cases the failure is reported.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import { preview } from '@/core/preview'
import { fakeServer } from '@/test/fakeServer'
import TzImage from './index.vue'

/**
 * The numbers are strings wrapped in value objects. The height stays at 10, so only the width or
 * the file size can pass a limit.
 */
const measures = (side: number, bytes: number) => ({
  ImageWidth: { value: String(side) },
  ImageHeight: { value: '10' },
  FileSize: { value: String(bytes) },
})

async function failed(info: unknown) {
  const sent = fakeServer(() => info)
  const wrapper = mount(TzImage, { props: { src: 'a/b.png', lazyLoad: false } })
  // The error handler waits for the server, so the promises are flushed before anything is
  // checked.
  const fail = async () => (await wrapper.get('img').trigger('error'), flushPromises())
  await fail()
  return { sent, wrapper, fail }
}

describe('tz-image', () => {
  it.each([
    [16_385, 1],
    [1, 20_971_521],
  ])('shows a picture that is too large to be scaled as it is (%i px, %i bytes)', async (side, bytes) => {
    const { wrapper, fail, sent } = await failed(measures(side, bytes))
    expect(wrapper.get('img').attributes('src')).toMatch(/a\/b\.png$/)
    expect(wrapper.emitted('error')).toBeUndefined()
    // By now the original is on show and the measures are known, so this error is final and sends
    // no second request.
    await fail()
    expect(wrapper.emitted('error')).toHaveLength(1)
    expect(sent).toHaveLength(1)
  })

  it.each([
    ['within the limits', measures(16_384, 20_971_520)],
    ['unknown to the storage', new Response('', { status: 404 })],
    ['out of reach', new Error('offline')],
  ])('gives up on a picture that is %s, until a tap tries again', async (_, info) => {
    const { wrapper } = await failed(info)
    expect(wrapper.emitted('error')).toHaveLength(1)
    expect(wrapper.find('img').exists()).toBe(false)
    await wrapper.trigger('click')
    expect(wrapper.find('img').exists()).toBe(true)
  })

  it('opens the stored pictures full screen, beginning with its own', async () => {
    // An entry can be an object with ossKey, one with path, or a plain string. The second one
    // equals src, hence start 1.
    const previewImages = [{ ossKey: 'x/1.png' }, { path: 'x/2.png' }, 'x/3.png']
    const wrapper = mount(TzImage, { props: { src: 'x/2.png', isPreview: true, previewImages } })
    await wrapper.trigger('click')
    await flushPromises()
    expect(preview.value).toMatchObject({ start: 1 })
    expect(preview.value!.urls.map((url) => url.slice(-7))).toEqual(['x/1.png', 'x/2.png', 'x/3.png'])
    expect(wrapper.emitted('click')).toHaveLength(1)
  })
})
