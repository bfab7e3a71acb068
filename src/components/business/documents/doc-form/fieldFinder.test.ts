/*
 * Draws real document fields and checks where showField and goToNextField put the focus. Inputs
 * are counted in document order: source 0, notes 1, referee 2, then the two faults 3 and 4.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { DocFields } from '@/composables/forms/docFields'
import DocFieldsPart from '../doc-fields/index.vue'
import { goToNextField, showField } from './fieldFinder'

/**
 * The second fault is empty on purpose: of two fields with one label showField prefers the empty
 * one, hence number 4 and not 3.
 */
const blank = () => ({ source: '', notes: '', referee: '', faults: [{ text: '空鼓' }, { text: '' }] })
type Doc = ReturnType<typeof blank>

const fields: DocFields<Doc> = [
  {
    is: 'group',
    label: '',
    fields: [
      { is: 'line', label: '来源', key: 'source' },
      { is: 'line', label: '来源备注', key: 'notes' },
    ],
    more: [{ is: 'line', label: '推荐人', key: 'referee' }],
  },
  { is: 'list', key: 'faults', fields: () => [{ is: 'text', label: '整改内容', key: 'text' }] },
]

function draw() {
  // Elements outside the document can't take the focus, so the form is attached to the body.
  const wrapper = mount(DocFieldsPart<Doc>, { props: { fields, doc: blank() }, attachTo: document.body })
  const inputs = wrapper.findAll<HTMLInputElement>('input, textarea').map(({ element }) => element)
  return { form: wrapper.element as HTMLElement, inputs }
}

// 来源备注不能为空 contains the label 来源 as well; the longer match wins, which gives 1.
it.each([
  ['来源不能为空', 0],
  ['来源备注不能为空', 1],
  ['推荐人不能为空', 2],
  ['请输入整改内容', 4],
  ['请稍后再试', -1],
])('"%s" leads to the field number %i', async (problem, index) => {
  const { form, inputs } = draw()
  await showField(form, problem)
  expect(inputs.indexOf(document.activeElement as HTMLInputElement)).toBe(index)
  // The referee starts folded away, and must be out of its inert part once focused.
  expect(inputs[index]?.closest('[inert]') ?? null).toBeNull()
})

it('goes from line to line with the keyboard, past what is folded away', () => {
  const { form, inputs } = draw()
  form.addEventListener('keydown', goToNextField)
  inputs[0]!.focus()
  const next = () => document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true }))
  next()
  expect(document.activeElement).toBe(inputs[1])
  next()
  // From 1 to 3: number 2 is still folded, thus inert, and gets skipped.
  expect(document.activeElement).toBe(inputs[3])
})
