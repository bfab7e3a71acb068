import { expect, it } from 'vitest'
import { back, currentPage, push, replaceAll, startNavigation } from './navigation'

it('goes back by as many pages as asked, also past those that a reload has closed', async () => {
  const launch = () => startNavigation({ before: () => null, after: () => {} })
  await launch()
  await replaceAll('login')
  await push('contact-us')
  await push('about-us')
  await launch()
  await push('forget-password')
  await back(2)
  expect(currentPage()!.route.name).toBe('contact-us')
})
