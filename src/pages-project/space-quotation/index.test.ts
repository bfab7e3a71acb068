/*
 * Opens the page with different lists of quotations and checks which one it goes on with. The id
 * in the request to /scheme/info tells which was opened, and the text 选择户型模板 tells that a new one
 * is being started.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import SpaceQuotation from './index.vue'

enableAutoUnmount(afterEach)
beforeEach(() => setActivePinia(createPinia()))

const offer = (id: string, status: string, quotationType = 'quotation_space') => ({ id, status, quotationType })
/**
 * The third has no status either, but it is of another type and so doesn't count as begun.
 */
const submitted = [offer('1', 'pass'), offer('2', 'auditing'), offer('3', '', 'quotation_upload')]

// A refused list must not be taken for an empty one: it leads neither to a quotation nor to the
// chooser.
it.each([
  ['goes on with the one that was begun', ok([offer('4', ''), ...submitted]), '4', false],
  ['goes on with the one that was sent back', ok([offer('5', 'nopass'), ...submitted]), '5', false],
  ['begins one where all are submitted', ok(submitted), undefined, true],
  ['begins none while it isn’t known whether there is one', refused(), undefined, false],
])('%s', async (_, list, worked, isChoosing) => {
  const sent = fakeServer(({ path }) => (path.endsWith('/scheme/list') ? list : ok(null)))
  const page = mount(SpaceQuotation, onPage('space-quotation', 'customerId=c'))
  await flushPromises()
  // Undefined when no quotation was asked for.
  expect(sent.find(({ path }) => path.endsWith('/scheme/info'))?.data.id).toBe(worked)
  expect(page.text().includes('选择户型模板')).toBe(isChoosing)
})

// With two under work the page can't decide by itself. Index 0 stands for the first of the list,
// the one with id 5.
it('lets the user choose where one has come back while another was begun', async () => {
  const begun = [offer('5', 'nopass'), offer('4', '')]
  const sent = fakeServer(({ path }) => (path.endsWith('/scheme/list') ? ok(begun) : ok(null)))
  mount(SpaceQuotation, onPage('space-quotation', 'customerId=c'))
  await flushPromises()
  expect(feedback.actions?.texts).toHaveLength(2)
  feedback.actions!.choose(0)
  await flushPromises()
  expect(sent.find(({ path }) => path.endsWith('/scheme/info'))?.data.id).toBe('5')
})
