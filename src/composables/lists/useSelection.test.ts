/*
 * Checks that a selection goes by ids and keeps the order of choosing, and that preselected ids
 * are taken in once, however often the records arrive.
 */
import { describe, expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import { useSelection } from './useSelection'

const [an, bo, chen] = ['a', 'b', 'c'].map((id) => ({ id })) as [{ id: string }, { id: string }, { id: string }]

describe('useSelection', () => {
  it('keeps the order of choosing and takes back what is tapped again', () => {
    const selection = useSelection()
    // Copies, because entries are matched by id and not by identity.
    for (const item of [bo, an, chen, an]) selection.toggle({ ...item })
    expect(selection.chosen).toEqual([bo, chen])
    expect([an, bo].map(selection.has)).toEqual([false, true])
  })

  it('replaces a single choice; only the tree takes it back by a tap', () => {
    const selection = useSelection({ single: true })
    selection.toggle(an)
    selection.toggle(bo)
    selection.choose(bo)
    expect(selection.chosen).toEqual([bo])
    selection.toggle(bo)
    expect(selection.chosen).toEqual([])
  })

  it('takes in preselected entries when their records arrive, and not again once they were removed', async () => {
    const records = ref<{ id: string }[]>([])
    // The comma is encoded twice: %252C decodes to %2C and then to ",", so a and c are awaited.
    const selection = useSelection({ preselected: 'a%252Cc', records: () => records.value })
    records.value = [an, bo]
    await nextTick()
    expect(selection.chosen).toEqual([an])
    selection.toggle(an)
    // Id a left the awaited set on its first arrival, so only c is still taken in.
    records.value = [an, bo, chen]
    await nextTick()
    expect(selection.chosen).toEqual([chen])
  })
})
