/*
 * Opens and closes pages, and starts the navigation anew on the same history, which stands for a
 * reload. What a page was opened with has to survive that without showing in the address.
 */
import { expect, it } from 'vitest'
import { back, currentPage, navigation, push, replaceAll, startNavigation } from './navigation'

const launch = () => startNavigation({ before: () => null, after: () => {} })

it('goes back by as many pages as asked, also past those that a reload has closed', async () => {
  await launch()
  await replaceAll('login')
  await push('contact-us')
  await push('about-us')
  await launch()
  await push('forget-password')
  // The first step leads to about-us, the second to contact-us, both opened before the second
  // launch.
  await back(2)
  expect(currentPage()!.route.name).toBe('contact-us')
})

it.each([
  ['what a customer said', 'followVoiceDetail', { json: '您好' }],
  ['a phone number', 'electronic-contract', { customerTel: '13812345678' }],
  ['more than servers take', 'user-select', { selectedIds: '1001300891,'.repeat(1000) }],
] as const)('keeps %s out of the address, also past a reload', async (_, name, params) => {
  await launch()
  await replaceAll('login')
  await push(name, params)
  await push('about-us')
  await launch()
  await back()
  expect(currentPage()!.query).toEqual(params)
  expect(location.search).toBe('')
  await launch()
  expect(currentPage()).toMatchObject({ route: { name }, query: params })
  // As an earlier version of the app has written it.
  history.replaceState(null, '', `${location.pathname}?${new URLSearchParams(params)}`)
  // The entry's state is null now and the parameters stand in the address, from which this launch
  // has to take and clear them.
  await launch()
  expect(currentPage()!.query).toEqual(params)
  expect(location.search).toBe('')
})

it('opens two talks for two taps, and one for a double tap', async () => {
  await launch()
  await replaceAll('login')
  for (const json of ['您好', '您好', '再见']) await push('followVoiceDetail', { json })
  // Without login at the bottom: the repeated 您好 adds no page, while 再见 opens the same one again
  // with other parameters.
  expect(navigation.stack.slice(1).map(({ query }) => query.json)).toEqual(['您好', '再见'])
})
