/*
 * Checks that one empty address field is enough to make the house count as unknown.
 */
import { expect, it } from 'vitest'
import { houseInfoGuard } from './houseInfo'

it('knows a house only with all of its address', () => {
  const house = { address: '滨盛路', region: '330108', houseProjectName: '滨盛名庭', houseNum: '15幢' }
  expect([house, { ...house, houseNum: '' }].map(houseInfoGuard)).toEqual([true, false])
})
