/*
 * Checks that picking a postponed item twice leaves only the second choice in the document, with
 * the site's node picker mocked.
 */
import { expect, it, vi } from 'vitest'
import { presentFields } from '../forms/docFields'
import { pickNodes } from '../site/siteForm'
import { postponementFields, type Postponement } from './postponement'

vi.mock('../site/siteForm', () => ({ pickNodes: vi.fn() }))

it('postpones what was chosen last, and no task that was chosen before', async () => {
  // One document serves both picks, so leftovers of the first would show.
  const doc = {} as Postponement
  async function choose(item: object) {
    vi.mocked(pickNodes).mockResolvedValueOnce([item] as never)
    // The pick field comes first in the list.
    const [what] = presentFields(postponementFields(doc, { mode: 'new', dictionary: () => [] }))
    await (what!.field as { pick: () => Promise<void> }).pick()
  }
  await choose({ id: 'tiles', name: '贴砖', parentId: 'mason', parentName: '泥瓦工程' })
  expect(doc).toMatchObject({ taskId: 'tiles', nodeId: 'mason' })
  await choose({ id: 'paint', name: '油漆工程' })
  expect(doc).toMatchObject({ taskId: '', nodeId: 'paint' })
})
