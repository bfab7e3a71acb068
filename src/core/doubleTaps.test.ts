/*
 * Clicks a button at made-up moments and records which clicks reach it, while the function given
 * to `tapAt` changes what lies on top. Guard, questions and dialogs are shared by all cases, so a
 * case that opens a question or dialog closes it again.
 */
import { expect, it } from 'vitest'
import { openDialog } from './dialogs'
import { ignoreDoubleTaps } from './doubleTaps'
import { closeQuestions, showModalDialog } from './feedback'
import { createEntry, navigation } from './navigation'
import { routeByName } from './routes'

ignoreDoubleTaps()

/** Taps at those moments; an x for each that is heard. */
function tapAt(moments: number[], heard: () => void) {
  const button = document.body.appendChild(document.createElement('button'))
  let presses = 0
  button.addEventListener('click', () => (presses++, heard()))
  // The buttons stay in the document, so each call starts at least ten seconds after the one
  // before, and no tap counts as the second of an earlier case.
  const start = performance.now() + 10_000 * (1 + document.querySelectorAll('button').length)
  const outcome = moments.map((moment) => {
    const before = presses
    // With a `detail` of 0 the guard would take it for a key press and let it through.
    const tap = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 })
    Object.defineProperty(tap, 'timeStamp', { value: start + moment })
    button.dispatchEvent(tap)
    return presses > before ? 'x' : '-'
  })
  return outcome.join('')
}

// The tap at 700 is heard because the series must be shorter than 700 ms to be held back; it then
// starts a new one.
it.each([
  ['a double tap opens one page', [0, 150], 'x-'],
  ['so does an impatient finger', [0, 150, 300, 450, 600], 'x----'],
  ['who taps on gets on', [0, 350, 700, 1050, 1400], 'x-x-x'],
  ['who looks first is heard each time', [0, 450, 900], 'xxx'],
])('%s', (_case, moments, heard) => {
  // Each tap that is heard leads to another page, on which a button lies at the same place.
  const open = () => void (navigation.stack = [createEntry(routeByName('workbench'), '', 0)])
  open()
  expect(tapAt(moments, open)).toBe(heard)
})

it.each([
  ['answers one of two questions in a row', () => showModalDialog({ content: '下单已超额，是否确认？' })],
  ['presses nothing below a question that it has closed', closeQuestions],
])('a double tap %s', (_case, follow) => {
  showModalDialog({ content: '库存不足，是否确认？' })
  expect(tapAt([0, 150, 900], follow)).toBe('x-x')
  closeQuestions()
})

it('a double tap presses nothing in a sheet that it has opened', () => {
  let close = () => {}
  expect(tapAt([0, 150], () => (close = openDialog({ id: 'sheet' })))).toBe('x-')
  close()
})
