/*
 * Edits a quantity in the package work of a customer against a server that keeps state. The fake
 * server finds the scheme, lists the work with the current `qty`, and takes answers for saving
 * from a queue. Each failed attempt must open the dialog again with the value just tried.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import PackageWork from './index.vue'

const work = (qty: number) => ({ id: 'w', workName: '防水施工', qty, unit: '㎡', unitPrice: 65 })

it('asks again for a quantity that could not be saved, beginning with it', async () => {
  let qty = 0
  const answers: unknown[] = [refused('报价已锁定'), new Error('offline'), ok()]
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/getFinalScheme')) return ok({ id: 'final' })
    if (path.endsWith('/scheme/info')) {
      // The final scheme's info carries no rooms and points to `packages`; the work is listed only
      // when that id is asked for.
      const isWhole = data.id === 'packages'
      return ok({
        id: 'packages',
        comboWorkMap: isWhole && { 基础包: [{ spaceName: '卫生间', workList: [work(qty)] }] },
      })
    }
    const answer = answers.shift()
    // The queue runs empty with the last, successful answer, so the stored quantity changes with
    // that one alone.
    if (!answers.length) qty = Number(data.qty)
    return answer
  })
  const page = mount(PackageWork, { props: { customerId: '7' } })
  await flushPromises()
  const quantity = page.get('button')
  expect(quantity.classes()).toContain('none')

  await quantity.trigger('click')
  // Four rounds but three requests: -1 is turned down before sending, 6.505 is rounded to 6.51 and
  // refused, 6.5 fails offline, and the second 6.5 is saved.
  for (const [shown, typed] of [
    ['0', '-1'],
    ['-1', '6.505'],
    ['6.51', '6.5'],
    ['6.5', '6.5'],
  ]) {
    expect(feedback.modal?.text).toBe(shown)
    feedback.modal!.close({ confirm: true, content: typed! })
    await flushPromises()
  }
  expect(feedback.modal).toBeNull()
  expect(sent.filter(({ method }) => method === 'POST').map(({ data }) => data.qty)).toEqual([6.51, 6.5, 6.5])
  expect(page.get('button').text()).toBe('6.5')
  // Where the packages stand is known by then.
  expect(sent.filter(({ path }) => path.endsWith('/getFinalScheme'))).toHaveLength(1)
})

it('draws nothing for a customer without packages', async () => {
  fakeServer(() => ok())
  const page = mount(PackageWork, { props: { customerId: '7' } })
  await flushPromises()
  expect(page.text()).toBe('')
})
