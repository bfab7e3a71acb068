/*
 * Draws one row of fetched state at a time and compares the text of the slot, or else the
 * `data-state` of the face. Anything there is to show wins over the state: `error` with one record
 * still draws that record.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import DataFace from './index.vue'

it.each([
  [{ state: 'loading' }, 'loading'],
  [{ state: 'error' }, 'error'],
  [{ state: 'ready' }, 'empty'],
  [{ state: 'ready', data: [] }, 'empty'],
  [{ state: 'ready', data: { records: [], total: 0 } }, 'empty'],
  [{ state: 'loading', data: ['墙'] }, '墙'],
  [{ state: 'error', data: ['墙'] }, '墙'],
  [{ state: '', rows: [] }, 'loading'],
  [{ state: 'error', rows: [] }, 'error'],
  [{ state: 'finished', rows: [] }, 'empty'],
  [{ state: 'error', rows: ['墙'] }, '墙'],
])('draws what there is of %j, else a face', async (fetched, shown) => {
  const ask = vi.fn()
  // One spy serves as both `load` and `retry`, so the count holds whichever of them the button
  // calls.
  const of = { ...fetched, load: ask, retry: ask }
  const part = mount(DataFace, { props: { of }, slots: { default: ({ data }: { data: unknown }) => String(data) } })
  const face = part.find('[data-state]')
  expect(face.exists() ? face.attributes('data-state') : part.text()).toBe(shown)
  if (shown === 'error') await part.get('button').trigger('click')
  expect(ask).toHaveBeenCalledTimes(shown === 'error' ? 1 : 0)
})
