/*
 * Checks the comparators through `toSorted`, and the merging of building parts through the rows
 * that come out.
 */
import { expect, it } from 'vitest'
import { byBuilding, byEstate, byWholeBuildings } from './orders'

const sorted = (names: string, sign: 1 | -1) => {
  const rows = names.split(' ').map((buildingNumber) => ({ buildingNumber }))
  return rows.toSorted((one, other) => byBuilding(one, other, sign)).map(({ buildingNumber }) => buildingNumber)
}

// Only the first character counts, so 12幢 comes before 3幢. The descending order turns digits and
// letters around among themselves, but not the two groups.
it('puts numbered buildings before named ones in both directions', () => {
  expect(sorted('B座 3幢 A座 12幢', 1)).toEqual(['12幢', '3幢', 'A座', 'B座'])
  expect(sorted('B座 3幢 A座 12幢', -1)).toEqual(['3幢', '12幢', 'B座', 'A座'])
})

// Names under the same letter keep the order they came in: 阿里 before alpha, Cloud before 彩虹.
it('sorts estates by how their names are read, whatever their script', () => {
  const rows = ['翡翠城', 'Cloud', '阿里', '白鹭郡', 'alpha', '彩虹'].map((realEstateName) => ({ realEstateName }))
  const names = rows.toSorted((one, other) => byEstate(one, other, 1)).map(({ realEstateName }) => realEstateName)
  expect(names).toEqual(['阿里', 'alpha', '白鹭郡', 'Cloud', '彩虹', '翡翠城'])
})

// The row of the other estate lies between the two parts, so merging must not depend on
// neighbours. It has no counts and comes out with zeros.
it('counts the parts of a building together, and leaves those of others apart', () => {
  const building = { realEstateName: '桂花城', buildingNumber: '1幢' }
  const stored = [
    { ...building, totalHouseholds: 10, scannedCount: 4 },
    { ...building, realEstateName: '蓝庭' },
    { ...building, totalHouseholds: 6, scannedCount: 1 },
  ]
  expect(byWholeBuildings(stored)).toEqual([
    { ...building, totalHouseholds: 16, scannedCount: 5 },
    { realEstateName: '蓝庭', buildingNumber: '1幢', totalHouseholds: 0, scannedCount: 0 },
  ])
})
