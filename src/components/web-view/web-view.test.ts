/*
 * Mounts the web view with addresses of several kinds and checks what its iframe may show, hear
 * and tell. Each test stubs `fetch` first, so none depends on a network. The last test empties the
 * shared `envConfig.ownWebHosts`, so its place at the end matters.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { envConfig } from '@/core/config'
import WebView from './index.vue'

it('talks with the page in its own frame only', () => {
  vi.stubGlobal('fetch', async () => {})
  const heard = vi.fn()
  const view = mount(WebView, { props: { address: 'https://cameras.example.com/#/live?token=7', onMessage: heard } })
  const shown = { postMessage: vi.fn() }
  // An own property shadows the element's inherited `contentWindow`, so the component compares
  // senders with this object and posts to it.
  Object.defineProperty(view.get('iframe').element, 'contentWindow', { value: shown })
  const say = (source: unknown, origin: string) => {
    const event = new MessageEvent('message', { data: 'hello', origin })
    Object.defineProperty(event, 'source', { value: source })
    dispatchEvent(event)
  }
  // Neither an unknown sender nor a null one gets through; only the third message, with the
  // frame's window as its source, reaches the listener.
  say({}, 'https://evil.net')
  say(null, 'https://evil.net')
  say(shown, 'https://cameras.example.com')
  expect(heard.mock.calls).toEqual([['hello', 'https://cameras.example.com']])

  view.vm.tell({ type: 'FIND_PROBLEM' })
  expect(shown.postMessage).toHaveBeenCalledWith({ type: 'FIND_PROBLEM' }, 'https://cameras.example.com')
  view.unmount()
  say(shown, 'https://cameras.example.com')
  expect(heard).toHaveBeenCalledOnce()
})

it('frames web pages only', () => {
  vi.stubGlobal('fetch', async () => {})
  for (const address of [
    'javascript:parent.alert(1)',
    'data:text/html,hi',
    ' javascript:1//https://a.net',
    'http://',
  ]) {
    const view = mount(WebView, { props: { address } })
    expect(view.find('iframe').exists()).toBe(false)
    expect(view.text()).toContain('网页没有打开')
  }
})

it('gives pages no more rights than they need', () => {
  vi.stubGlobal('fetch', async () => {})
  const rightsOf = (address: string) => mount(WebView, { props: { address } }).get('iframe').attributes('sandbox')
  // A script beside the app could read its session; a film is fetched only from its own origin.
  expect(rightsOf(`${envConfig.ossUrl}/film.webm`)).toBe('allow-same-origin')
  // As where the preview of documents has a host of its own.
  envConfig.ownWebHosts.length = 0
  expect(rightsOf(`${envConfig.previewUrl}/onlinePreview`)).toContain('allow-downloads')
  expect(rightsOf('https://shop.example.com/')).not.toContain('allow-downloads')
})
