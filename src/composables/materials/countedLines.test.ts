import { expect, it } from 'vitest'
import { allLines, listsOf, sendCounted, type CountedLine } from './countedLines'

const line = (id: string, most: number, editQuantity: number): CountedLine => ({ id, rows: [], most, editQuantity })

it('shows what somebody else has left over, with what the user has counted of it', async () => {
  const doc = { lines: listsOf([line('1', 14, 12), line('2', 10, 3)], {}) }
  const left = listsOf([line('1', 0.3, 0.3), line('2', 10, 10)], {})
  await sendCounted(
    doc,
    async () => ({ status: false, message: '签收数量超过待签收数量' }),
    async () => ({ status: true, code: '200', message: '', data: left }),
  )
  expect(allLines(doc.lines).map(({ most, editQuantity }) => [most, editQuantity])).toEqual([
    [0.3, 0.3],
    [10, 3],
  ])
})
