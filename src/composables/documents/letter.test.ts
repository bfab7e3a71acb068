/*
 * Checks that the letters to the owner follow the facts they name until somebody writes a text of
 * their own. `edited` puts a document into a mounted component with `useEdits`, and the function
 * it returns changes fields, reports each change and answers the resulting text. The edits within
 * a test build on each other, so their order matters. The reasons of a stop come from the app
 * store, which is filled before each test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { ref } from 'vue'
import { dayjs } from '@/core/date'
import { useAppStore } from '@/stores/appState'
import { useEdits, type FollowEdit } from '../forms/useEdits'
import { explainDelay, type Postponement } from './postponement'
import { explainResumption, explainStop, STOP_REASONS, type WorkResumption, type WorkStop } from './workStop'

/**
 * The documents hold days as milliseconds; dayjs reads a bare date as local midnight, so the day
 * printed is the same in any time zone.
 */
const day = (date: string) => dayjs(date).valueOf()

beforeEach(() => {
  setActivePinia(createPinia())
  // Gives 暴雨 the value `1` and 停电 the value `2`; a stop stores the value, while its letter names
  // the label.
  const reasons = ['暴雨', '停电'].map((label, index) => ({ label, value: String(index + 1) }))
  useAppStore().setDecorDictMap({ [STOP_REASONS]: reasons } as never)
})

/** A document under the user's hands; answers its text for the owner after each edit. */
function edited<Doc extends object>(stored: Partial<Doc>, text: keyof Doc, follow: FollowEdit<Doc>) {
  const doc = ref(stored as Doc)
  let onEdit!: (field: string) => void
  // `useEdits` runs inside `setup`, as a composable expects. Mounting runs `setup` at once, so
  // `onEdit` is set before the function below can be called.
  mount({ setup: () => ((onEdit = useEdits(doc as never, follow as never)), () => null) })
  return async (change: Partial<Doc>) => {
    Object.assign(doc.value, change)
    // All values are assigned before the first report, so a handler sees the complete change.
    for (const field of Object.keys(change)) onEdit(field)
    // Lets pending promises and watchers finish before the text is read.
    await flushPromises()
    return doc.value[text as never]
  }
}

it('names the reason and the days of a postponement, until somebody writes something else', async () => {
  const letter = (reason: string, days: string) => `尊敬的业主，因${reason}，您家项目将会延期${days}天竣工`
  const stored = { delayReason: '暴雨', delayDay: 3, content: letter('暴雨', '3') }
  const edit = edited<Postponement>(stored, 'content', explainDelay)
  // With no number of days there is no letter, and the text is emptied instead of keeping the old
  // one.
  expect(await edit({ delayDay: '' })).toBe('')
  expect(await edit({ delayReason: '停电' })).toBe('')
  expect(await edit({ delayDay: '1' })).toBe(letter('停电', '1'))
  // Typing 15 passes through 1, so the letter for 1 day must still be recognised as generated and
  // replaced.
  expect(await edit({ delayDay: '15' })).toBe(letter('停电', '15'))

  // Starts with the generated letter word for word, yet counts as the user's own, since only an
  // exact match is replaced.
  const own = `${letter('停电', '15')}，给您带来不便，敬请谅解。`
  expect(await edit({ content: own })).toBe(own)
  expect(await edit({ delayDay: '5' })).toBe(own)
  expect(await edit({ delayReason: '暴雨' })).toBe(own)
  // Blank space counts as no text, so the next change brings the letter back.
  await edit({ content: ' \n' })
  expect(await edit({ delayDay: '6' })).toBe(letter('暴雨', '6'))
})

it('follows the reason and the day of a stop, whichever of them was the last to change', async () => {
  const stored = { reason: '1', stopReturnDate: day('2027-03-10'), description: '' }
  const edit = edited<WorkStop>(stored, 'description', explainStop)
  // A change of reason writes `将在`, a change of day writes `在`. Each must recognise the other's
  // wording as generated, or the letter would stop following after the first switch.
  expect(await edit({ reason: '2' })).toBe('尊敬的业主，因停电，您家项目将在2027-03-10停工')
  expect(await edit({ stopReturnDate: day('2027-03-12') })).toBe('尊敬的业主，因停电，您家项目在2027-03-12停工')
  expect(await edit({ reason: '1' })).toBe('尊敬的业主，因暴雨，您家项目将在2027-03-12停工')
  await edit({ description: '今晚停电，明天停工。' })
  expect(await edit({ stopReturnDate: day('2027-03-11') })).toBe('今晚停电，明天停工。')
})

it('follows the day on which the works go on', async () => {
  // The stored text fits the stored day exactly, which is how it is known to be a generated letter
  // when the day changes.
  const stored = { stopReturnDate: day('2027-03-10'), description: '尊敬的业主，您的工地已于2027-03-10复工' }
  const edit = edited<WorkResumption>(stored, 'description', explainResumption)
  expect(await edit({ stopReturnDate: day('2027-03-12') })).toBe('尊敬的业主，您的工地已于2027-03-12复工')
  await edit({ description: '后天复工。' })
  expect(await edit({ stopReturnDate: day('2027-03-13') })).toBe('后天复工。')
})
