/*
 * Tests the upload field inside a small form that binds its list, with the phone and the network
 * replaced by fakes. Each upload stays open until its test finishes it by hand, so tests decide
 * the order and the outcome of the answers. Much of it is about ownership: the phone's copy of a
 * photo may be released only once no list, upload, saving or preview needs it.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest'
import { nextTick, ref } from 'vue'
import type { UploadedFile } from '@/api/file'
import { pendingUploads, uploadProblem, uploadsForSaving } from '@/composables/upload/uploadState'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry, navigation } from '@/core/navigation'
import { closePreview, preview } from '@/core/preview'
import { routeByName } from '@/core/routes'
import { uploadFile, type HttpAnswer, type UploadRequest } from '@/platform/http'
import { phone } from '@/platform/shell'
import TzUpload from './index.vue'

vi.mock('@/platform/http')
vi.mock('@/composables/start/eventLog')
vi.mock('@/api/ossCredentials', () => ({ getUploadFormData: async () => ({}) }))

const MB = 1_048_576
const page = createEntry(routeByName('login'), '', 0)
/** The phone need not keep a file any longer. */
let released: MockInstance
/**
 * The uploads in the order they were sent, each with a function that ends it; finish(403) makes
 * one fail.
 */
const uploads: { request: UploadRequest; finish: (status?: number) => Promise<unknown> }[] = []

beforeEach(() => {
  setActivePinia(createPinia())
  // The page has to be on the stack, because photos of a page that has left it are let go.
  navigation.stack = [page]
  uploads.length = 0
  released = vi.spyOn(URL, 'revokeObjectURL')
  phone.calls.length = 0
  phone.answers = { hasPermission: true, imageInfo: new Error() }
  vi.mocked(uploadFile).mockImplementation(
    (request) =>
      new Promise<HttpAnswer>((resolve) => {
        // Flushing after the answer lets the field deal with it before the test goes on.
        uploads.push({ request, finish: (statusCode = 200) => (resolve({ statusCode, data: '' }), flushPromises()) })
      }),
  )
})

// Few are sent at once: those that a test has left would keep the next one waiting, and failed ones wait for their page.
afterEach(() => {
  navigation.stack = []
  return Promise.all(uploads.map(({ finish }) => finish()))
})

/** A form that binds the list, as pages do. */
function form(props: object = {}, stored: UploadedFile[] = []) {
  const files = ref(stored)
  const wrapper = mount(TzUpload, {
    props: { ...props, modelValue: files.value, 'onUpdate:modelValue': bind },
    global: { provide: { [pageKey as symbol]: page } },
  })
  // Takes the place of v-model. Uploads go on after the field is closed, so a list may still
  // arrive then; it is kept in files, but there are no props left to set.
  function bind(list: UploadedFile[]) {
    files.value = list
    if (wrapper.exists()) void wrapper.setProps({ modelValue: list })
  }
  async function pick(...names: (string | [name: string, size: number])[]) {
    // A bare name stands for a file of 1000 bytes.
    const picked = names.map((entry) => (typeof entry === 'string' ? ([entry, 1000] as const) : entry))
    phone.answers.pickImages = picked.map(([name, size]) => ({ path: `blob:x#/${name}`, name, size }))
    // The phone's answer has to be set before this call, which asks for it.
    await wrapper.vm.handleChoose()
    await flushPromises()
  }
  return { files, wrapper, pick, bind }
}

const keyOf = (index: number) => uploads[index]!.request.fields.key!

const remove = (wrapper: VueWrapper) => wrapper.get('[aria-label="删除"]').trigger('click')

describe('tz-upload', () => {
  it('stores photos whose answers come in another order', async () => {
    const { files, pick, wrapper } = form({ businessType: 'check', maxCount: 9 }, [{ path: 'old.jpg' }])
    await pick('a.jpg', 'b.b.PNG')
    // One of nine places is taken by the stored photo, so the phone is asked for 8.
    expect(phone.calls.at(-1)).toMatchObject({ name: 'pickImages', args: [{ count: 8 }] })
    expect(files.value).toHaveLength(1)
    // The extension begins at the last dot and keeps its capitals: "b.b.PNG" ends in ".PNG".
    expect(keyOf(1)).toMatch(/^VELK\/files\/check\/\d{4}-\d\d-\d\d\/[\w-]+\.PNG$/)

    await uploads[1]!.finish()
    // The second photo is stored first, yet the list keeps the order of picking, with the first
    // one still loading in its place.
    expect(files.value.map(({ status, url }) => [status, url])).toEqual([
      ['success', 'old.jpg'],
      ['loading', 'blob:x#/a.jpg'],
      ['success', keyOf(1)],
    ])
    await uploads[0]!.finish()
    expect(files.value.slice(1)).toMatchObject(
      [0, 1].map((index) => ({ status: 'success', url: keyOf(index), path: keyOf(index), ossKey: keyOf(index) })),
    )
    expect(wrapper.emitted('success')).toHaveLength(2)
  })

  it('keeps a failed photo and sends it again under the same key', async () => {
    const { files, pick, wrapper } = form()
    await pick('a.jpg')
    // Taken before the failure and awaited after it: waiting must also end when a photo could not
    // be sent.
    const settled = pendingUploads()
    await uploads[0]!.finish(403)
    await settled
    expect(files.value).toEqual([])
    expect(uploadProblem()).not.toBe('')

    await wrapper.get('.face').trigger('click')
    await flushPromises()
    // The same key means that a second attempt doesn't leave another file in the storage.
    expect(uploads[1]!.request).toMatchObject({ fields: { key: keyOf(0) }, file: { path: 'blob:x#/a.jpg' } })
    // The length is read at the very moment the waiting ends, which proves that the list has been
    // handed on by then.
    const complete = pendingUploads().then(() => files.value.length)
    await uploads[1]!.finish()
    expect(await complete).toBe(1)
    expect(uploadProblem()).toBe('')
  })

  it('keeps nobody waiting for the rest once a photo has failed', async () => {
    const { pick } = form()
    await pick('a.jpg', 'b.jpg', 'c.jpg')
    const waiting = vi.fn()
    void uploadsForSaving().then(waiting)
    await uploads[0]!.finish()
    // One success is not enough while two photos are still on their way. The failure below ends
    // the waiting although the third is open.
    expect(waiting).not.toHaveBeenCalled()
    await uploads[1]!.finish(403)
    expect(waiting).toHaveBeenCalled()
  })

  it.each([
    ['图片', { imageMaxSize: 10 }, ['a.jpg', 12 * MB], '请上传10M以内的图片'],
    ['视频', { videoMaxSize: 50 }, ['a.MP4', 51 * MB], '请上传50M以内的视频'],
    ['文件', { maxSize: 1 }, ['a.pdf', 2 * MB], '文件大小超出了限制'],
  ] as const)('refuses what is too large: %s', async (_, limits, file, toast) => {
    const { pick } = form(limits)
    // The second file is a photo of 9.99 MB that passes in all three cases, even with maxSize at
    // 1, so one refusal doesn't stop the rest.
    await pick([...file], ['fits.jpg', 9.99 * MB])
    await vi.waitFor(() => expect(feedback.toast?.text).toBe(toast))
    expect(uploads.map(({ request }) => request.file.name)).toEqual(['fits.jpg'])
  })

  it('takes no more than there is room for, and says so', async () => {
    const { pick } = form({ maxCount: 3, imageMaxSize: 1 }, [{ path: 'old.jpg' }])
    // The large photo is refused before places are counted. Of three places one is taken, so a.jpg
    // and b.jpg go in and c.jpg is left out.
    await pick(['large.jpg', 2 * MB], 'a.jpg', 'b.jpg', 'c.jpg')
    await vi.waitFor(() => expect(feedback.toast?.text).toBe('最多上传3个文件，已保留前3个'))
    expect(uploads.map(({ request }) => request.file.name)).toEqual(['a.jpg', 'b.jpg'])
  })

  it('loses no photo when the page changes the list meanwhile', async () => {
    const { files, pick, bind } = form({}, [{ path: 'a.jpg' }, { path: 'b.jpg' }])
    await pick('c.jpg')
    // The page drops a.jpg while c.jpg is on its way. The finished upload must join this newer
    // list and not bring a.jpg back.
    bind([{ path: 'b.jpg' }])
    await nextTick()
    await uploads[0]!.finish()
    expect(files.value.map(({ path }) => path)).toEqual(['b.jpg', keyOf(0)])
  })

  it('goes on with its uploads when it is closed and opened again', async () => {
    const first = form()
    await first.pick('a.jpg', 'b.jpg')
    first.wrapper.unmount()
    // The closing field hands its unfinished photos to the form, from where the next field can
    // take them up.
    expect(first.files.value).toMatchObject([{ status: 'loading' }, { status: 'loading' }])
    // This one ends while no field is mounted, and its result must still reach the second field.
    await uploads[0]!.finish()

    const second = form({}, first.files.value)
    await flushPromises()
    await uploads[1]!.finish()
    expect(second.files.value).toMatchObject([
      { status: 'success', url: keyOf(0) },
      { status: 'success', url: keyOf(1) },
    ])
  })

  it('keeps a failed photo on the phone for a list that is built anew, until one of two has sent it', async () => {
    const first = form()
    await first.pick('a.jpg')
    await uploads[0]!.finish(403)
    first.wrapper.unmount()
    // Both fields are built from the same list, so both hold the one failed photo.
    const [second, third] = [form({}, first.files.value), form({}, first.files.value)]
    await remove(second.wrapper)
    // The other field may still send the photo, so removing it here must not release it.
    expect(released).not.toHaveBeenCalled()
    await third.wrapper.get('.face').trigger('click')
    await flushPromises()
    await uploads[1]!.finish()
    expect(third.files.value).toMatchObject([{ status: 'success', url: keyOf(0) }])
    expect(released).toHaveBeenCalledOnce()
  })

  it.each([
    ['was removed', remove],
    ['was left with its page', () => (navigation.stack = [])],
  ])('lets go of a failed photo that %s', async (_, leave) => {
    const { pick, wrapper } = form()
    await pick('a.jpg')
    await uploads[0]!.finish(403)
    // Either way nobody can send the photo again, so its copy on the phone is released.
    await leave(wrapper)
    await flushPromises()
    expect(released).toHaveBeenCalledOnce()
  })

  it('lets go of a photo that was left on its way as soon as that has ended', async () => {
    const { pick } = form()
    await pick('a.jpg')
    navigation.stack = []
    await flushPromises()
    // The running upload still reads the file. It can be released only when that has ended, even
    // if it fails.
    expect(released).not.toHaveBeenCalled()
    await uploads[0]!.finish(403)
    expect(released).toHaveBeenCalledOnce()
  })

  it('keeps a photo that is stored for who saves or sees it still', async () => {
    const { pick, wrapper } = form({ capture: ['camera'] }, [{ path: 'old.jpg' }])
    // Filled by the fake phone below, so that the test decides when the saving to the album is
    // done.
    let save = () => {}
    phone.answers.saveToAlbum = () => new Promise<void>((resolve) => (save = resolve))
    await pick('a.jpg')
    await wrapper.get('.face').trigger('click')
    // The preview shows the phone's copy while the photo isn't stored yet.
    expect(preview.value!.urls[1]).toBe('blob:x#/a.jpg')
    await uploads[0]!.finish()
    save()
    await flushPromises()
    // Upload and saving have both ended, but the open preview still shows the copy. Closing it
    // ends the last use.
    expect(released).not.toHaveBeenCalled()
    closePreview()
    expect(released).toHaveBeenCalledOnce()
  })

  it('leaves the removal to the page when told so', async () => {
    // With showDelete a tap only emits remove with the index and the file; the list stays whole
    // until the page changes it.
    const { files, wrapper } = form({ showDelete: true }, [{ path: 'a.jpg' }])
    await wrapper.get('[aria-label="删除"]').trigger('click')
    expect(wrapper.emitted('remove')).toMatchObject([[{ index: 0, file: { path: 'a.jpg' } }]])
    expect(files.value).toHaveLength(1)
  })
})
