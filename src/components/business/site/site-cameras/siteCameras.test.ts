/*
 * Mounts the camera panel and the window for binding against a fake server, and checks what a tap
 * leads to: the address pushed, the messages posted or the requests sent. The panel's tests go
 * through one helper that sets the answers, mounts and waits for the first load; the window's
 * tests set up servers of their own, because their answers change between two tries. Each test
 * starts with a fresh store, a user in it and a spy in place of push.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { CameraDevice } from '@/api/camera'
import { feedback } from '@/core/feedback'
import * as navigation from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import BindWindow from './BindWindow.vue'
import SiteCameras from './index.vue'

const SITE = '77'
const camera = (fields: Partial<CameraDevice>) =>
  ({ id: '5', deviceNo: 'MK5', devicePlatform: 'platform_mokan', relationId: '58', ...fields }) as CameraDevice

let push: ReturnType<typeof vi.spyOn>
beforeEach(() => {
  setActivePinia(createPinia())
  const user = useUserStore()
  user.userInfo = { id: 'me', phone: '138', tenant: { id: '1' } } as never
  user.Authorization = 'secret'
  push = vi.spyOn(navigation, 'push').mockResolvedValue(undefined as never)
})

interface Shown {
  cameras?: CameraDevice[]
  picture?: string
  props?: object
}

/**
 * An absent or empty picture makes the answer for the pictures falsy instead of a page with one
 * record, which is how a case says that there are no older pictures.
 */
async function show({ cameras = [], picture, props }: Shown) {
  const answers: Partial<Record<string, unknown>> = {
    exists: true,
    'camera/list': cameras,
    'timeMachine/page': picture && { total: 1, records: [{ projectId: SITE, url: picture }] },
  }
  // The first key that the path ends with gives the data. A path that matches none is still
  // answered with ok, but with undefined as its data.
  const sent = fakeServer(({ path }) => ok(Object.entries(answers).find(([end]) => path.endsWith(end))?.[1]))
  const panel = mount(SiteCameras, {
    ...onPage('project-detail'),
    props: { projectId: SITE, offlineReportPermission: true, ...props },
  })
  // The buttons depend on the answers, so these must have arrived before a test looks at the
  // panel.
  await flushPromises()
  // The text counts only for a button without an aria-label.
  const buttons = () => panel.findAll('button').map((button) => button.attributes('aria-label') ?? button.text())
  return { panel, sent, buttons }
}

const OFF = { onlineStatus: 'offline', offlineTime: Date.now() - 1000 } as const

// After the title come the camera's fields, the picture, the label of the button expected and the
// tabType expected in the address. An offline camera leads to the pictures if there are any, else
// to the live view, but without an offlineTime it gets no button at all.
it.each<[string, Partial<CameraDevice>, string, string | undefined, string | undefined]>([
  ['works', { onlineStatus: 'online' }, 'a.png', '查看直播', undefined],
  ['is off while there are older pictures', OFF, 'a.png', '打开时光机', 'timeMachine'],
  ['is off', OFF, '', '查看直播', undefined],
  ['has never been seen', { onlineStatus: 'offline' }, '', undefined, undefined],
])('opens a camera that %s', async (_, fields, picture, label, tab) => {
  const { panel, sent } = await show({ cameras: [camera(fields)], picture })
  const view = panel.find('.view')
  // Without a label there is nothing to tap, so such a case ends here.
  if (!label) return expect([view.text(), view.find('button').exists()]).toEqual(['暂无直播', false])

  await view.get(`[aria-label=${label}]`).trigger('click')
  // The parameters stand behind the hash, where the URL's own search does not see them:
  // "#/a?deviceId=5" has to be split to get "deviceId=5".
  const address = new URL((push.mock.calls[0]![1] as { url: string }).url)
  const query = new URLSearchParams(address.hash.split('?')[1])
  expect(Object.fromEntries(query)).toMatchObject({ deviceId: '5', projectId: SITE, token: '', isApp: 'true' })
  // An absent parameter reads as null, while the table says undefined.
  expect(query.get('tabType') ?? undefined).toBe(tab)
  const noted = sent.find(({ path }) => path.endsWith('/behavior/save'))!
  expect(noted.data).toMatchObject({ businessActionType: 'device_inspection', businessId: SITE, viewTel: '138' })
})

it('lets nobody change anything in the console, which opens cameras itself', async () => {
  // Keeps the messages from being delivered and records them for the check below.
  const tell = vi.spyOn(window.top!, 'postMessage').mockReturnValue()
  const online = camera({ onlineStatus: 'online' })
  const { panel, buttons, sent } = await show({
    cameras: [online],
    picture: 'a.png',
    props: { isPc: true, disabled: true },
  })
  expect(buttons()).toEqual(['查看直播', '打开时光机'])
  // One after another, so that the messages come in the order of the buttons.
  for (const button of panel.findAll('button')) await button.trigger('click')
  expect(tell.mock.calls.map(([message]) => message)).toEqual([
    { type: 'camera', data: { ...online, projectId: SITE } },
    { type: 'timeMachine', data: SITE },
  ])
  expect(push).not.toHaveBeenCalled()
  // Opening on the phone saves a record of the visit; with isPc neither that nor a push may
  // happen.
  expect(sent.some(({ path }) => path.endsWith('/behavior/save'))).toBe(false)
})

it('asks for no cameras before there is a site', async () => {
  const { panel, sent } = await show({ props: { projectId: '', isPc: true } })
  expect(panel.text()).toContain('暂无直播')
  // Only requests for devices are ruled out; others may still be sent.
  expect(sent.filter(({ path }) => path.includes('/device/'))).toEqual([])
})

it('tries the other brand once, unless that camera watches another site', async () => {
  vi.useFakeTimers()
  // Read anew at each request, so setting it later changes the answers for the window that is
  // already mounted.
  let boundTo = ''
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/bind')) return refused('设备号不存在')
    const isOther = data.devicePlatform === 'platform_yingtu'
    return ok(isOther && boundTo ? [{ projectName: boundTo }] : [])
  })
  const window = mount(BindWindow, { props: { projectId: SITE } })
  const bind = async () => {
    // Emptied in place, since the fake server goes on adding to this same array; the second try
    // then lists only its own requests.
    sent.length = 0
    window.vm.open()
    await flushPromises()
    await window.get('input[placeholder=请输入设备编号]').setValue('778899')
    await window.findAll('button').at(-1)!.trigger('click')
    // Runs three seconds of fake time, with the promises in between, so that the whole chain of
    // requests is over before it is listed.
    await vi.advanceTimersByTimeAsync(3000)
    return sent.map(({ path, data }) => `${path.split('/').at(-1)} ${String(data.devicePlatform).split('_')[1]}`)
  }
  const both = ['listRelationByDeviceNo mokan', 'bind mokan', 'listRelationByDeviceNo yingtu', 'bind yingtu']
  expect(await bind()).toEqual(both)
  await window.get('.close').trigger('click')
  boundTo = '白鹭郡'
  // The other brand's listing now names a site, so the chain stops after three requests and the
  // last bind is not sent.
  expect(await bind()).toEqual(both.slice(0, 3))
  vi.useRealTimers()
})

it('binds a camera also where the first answer got lost, and the site already has it', async () => {
  let binding: object[] = []
  fakeServer(({ path }) => {
    if (!path.endsWith('/bind')) return ok(binding)
    // Must be read before the binding is stored, or the first try would already count as repeated.
    // The first bind thus takes effect and yet ends in an error; the second finds one binding and
    // is answered with ok.
    const isRepeated = binding.length
    binding = [{ projectName: '白鹭郡' }]
    return isRepeated ? ok() : new Error('The answer is lost')
  })
  const window = mount(BindWindow, { props: { projectId: SITE } })
  window.vm.open()
  await flushPromises()
  await window.get('input[placeholder=请输入设备编号]').setValue('778899')
  await tapOn(window, '确认')
  await tapOn(window, '确认')
  // By now the listing names a site, yet this must not end in a dialog.
  expect(feedback.modal).toBeNull()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('绑定成功'))
})
