/*
 * Mounts the selection card with a material in `detail` and checks the price text and what the
 * card emits. The first test reads the rendered text for different props. The second follows one
 * material through the card: a tap emits a marked copy, that copy goes back in as the prop, and a
 * remark is then typed through the mocked `askText`.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { askText, showToast } from '@/core/feedback'
import SelectionCard from './index.vue'

vi.mock(import('@/core/feedback'), async (original) => ({
  ...(await original()),
  askText: vi.fn(),
  showToast: vi.fn(),
}))

const tile = () => ({ id: 'm1', name: '防滑地砖', salesPrice: 12.5, makeUpPrice: 3 })

it('tells the price of a selected material, wherever it is written, and what an upgrade costs on top', () => {
  const price = (detail: object, props = {}) => mount(SelectionCard, { props: { detail, ...props } }).text()
  expect(price({ id: '1', materialCO: tile() })).toContain('¥12.50')
  // A price on the selection itself wins over the one of its material: 9 is shown, not 12.5.
  expect(price({ id: '1', salesPrice: 9, materialCO: tile() })).toContain('¥9.00')
  expect(price({ id: '1', materialCO: tile() })).not.toContain('补差价')
  const inPackage = { personalizedType: 'MATERIAL_PACKAGE' }
  expect(price({ id: '1', materialCO: tile() }, inPackage)).toContain('补差价：¥3.00')
  expect(price({ id: '1', templateId: 't', materialCO: tile() }, inPackage)).not.toContain('补差价')
})

it('hands over a marked copy, and keeps a remark of up to 100 letters with the material', async () => {
  const detail = { id: '1', materialCO: tile() }
  const card = mount(SelectionCard, { props: { detail } })
  await card.get('.toggle').trigger('click')
  const [[marked]] = card.emitted('chooseData') as [[typeof detail]]
  expect([marked.materialCO, detail.materialCO]).toMatchObject([{ add: true }, tile()])
  // The mark must stay off the caller's own object, which is still the one passed as the prop.
  expect(detail.materialCO).not.toHaveProperty('add')

  await card.setProps({ detail: marked })
  // The order matters: 101 letters bring one warning and leave the 100 saved before untouched.
  for (const [typed, warnings] of [
    ['字'.repeat(100), 0],
    ['字'.repeat(101), 1],
  ] as const) {
    vi.mocked(askText).mockResolvedValueOnce(typed)
    await card.get('.remark').trigger('click')
    await nextTick()
    expect(marked.materialCO).toMatchObject({ _remark: '字'.repeat(100) })
    expect(showToast).toHaveBeenCalledTimes(warnings)
  }
  expect(card.text()).toContain('字'.repeat(100))
})
