/*
 * Mounts the dialog open, drags its knob with pointer events and taps the confirm button. The
 * confirm event must come only when the drag went far enough.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import SlideConfirmDialog from './index.vue'

it.each([
  ['a knob that was let go too early', 509, false],
  ['one that was pushed nearly to the end', 510, true],
])('%s', async (_, way, confirms) => {
  // Every element reports a width of 600, so the cases lie on either side of the limit: 509 pixels
  // are refused, 510 confirm.
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(600)
  HTMLElement.prototype.setPointerCapture = () => {}
  const dialog = mount(SlideConfirmDialog, { props: { modelValue: true }, global: { stubs: { teleport: true } } })
  const knob = dialog.get('.knob')
  await knob.trigger('pointerdown', { clientX: 100 })
  await knob.trigger('pointermove', { clientX: 100 + way })
  await knob.trigger('pointerup')
  await dialog.get('.confirm').trigger('click')
  expect(!!dialog.emitted('confirm')).toBe(confirms)
})
