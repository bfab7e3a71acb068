/*
 * Checks when the field shows what was typed and when it shows the value given from outside. The
 * helper mounts it like a parent with v-model would, and holds back the answer to a save until the
 * test gives it, so fresh figures can arrive before, during and after saving.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import CommitField from './index.vue'

/** A field whose answers come when the test wants them. */
function open(decimal = false) {
  const saved: unknown[] = []
  let held: unknown = 5
  // Each save puts its own resolve here, so calling it answers the latest save.
  let answer = () => {}
  const save = (value: unknown) => {
    saved.push(value)
    return new Promise<void>((resolve) => (answer = resolve))
  }
  const wrapper = mount(CommitField, {
    props: {
      modelValue: 5,
      decimal,
      save,
      'onUpdate:modelValue': (value?: string | number) => wrapper.setProps({ modelValue: (held = value) }),
    },
  })
  const input = wrapper.get('input')
  return {
    saved,
    input,
    held: () => held,
    shown: () => (input.element as HTMLInputElement).value,
    arrive: async (value: number) => {
      await wrapper.setProps({ modelValue: value })
      await flushPromises()
    },
    answer: () => {
      answer()
      return flushPromises()
    },
  }
}

it('keeps what is being typed when fresh figures arrive, and follows them once it is saved', async () => {
  const { saved, input, shown, arrive, answer } = open(true)
  await input.trigger('focus')
  await input.setValue('-12.999')
  await arrive(7)
  // Further decimals are cut off, not rounded to 13, and the minus sign is dropped.
  expect(shown()).toBe('12.99')
  await input.trigger('blur')
  // The save is still pending, so the 8 must not replace the text.
  await arrive(8)
  expect([saved, shown()]).toEqual([[12.99], '12.99'])
  await answer()
  await arrive(13)
  expect(shown()).toBe('13')
})

it('reads a number once the keyboard has composed it, and holds what it means before the field is left', async () => {
  const { input, shown, held } = open(true)
  const steps = ['１', '１２', '１２-']
  for (const text of steps) {
    input.element.value = text
    // While composing, the text stays as it is, full-width digits included, and the model keeps
    // its 5.
    await input.trigger('input', { isComposing: true })
    expect([shown(), held()]).toEqual([text, 5])
  }
  await input.trigger('compositionend')
  // The digits become plain ones. The trailing minus may stay in the text until the field is left,
  // but the model already holds 12.
  expect([shown(), held()]).toEqual(['12-', 12])
})

it('saves nothing that nobody has typed', async () => {
  const { saved, input, arrive, shown } = open()
  await input.trigger('focus')
  await arrive(7)
  await input.trigger('blur')
  // A mere visit does not hold back the 7, nor does leaving save it.
  expect([saved, shown()]).toEqual([[], '7'])
})

it('gives an emptied text back instead of saving nothing', async () => {
  const { saved, input, shown } = open()
  await input.trigger('focus')
  // A blank counts as empty, so the former 5 returns.
  await input.setValue(' ')
  await input.trigger('blur')
  expect([saved, shown()]).toEqual([[], '5'])
})

it('keeps the text of a second visit while the first is still being saved', async () => {
  const { input, shown, arrive, answer } = open()
  await input.trigger('focus')
  await input.setValue('6')
  await input.trigger('blur')
  await input.trigger('focus')
  await input.setValue('60')
  // This ends the save of the 6, while the 60 has not been left yet and must survive both the
  // answer and the fresh figure.
  await answer()
  await arrive(6)
  expect(shown()).toBe('60')
})
