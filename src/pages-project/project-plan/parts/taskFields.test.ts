/*
 * Takes an acceptance task into its form and back, expecting the owner's flags and the posts
 * unchanged.
 */
import { expect, it } from 'vitest'
import { ACCEPTANCE } from '@/core/plan/taskTypes'
import { fromForm, toForm } from './taskFields'

it('leaves to the owner what the owner has to do at an acceptance', () => {
  const task = { type: ACCEPTANCE, name: '水电验收', customerConfirm: 1, customerEvaluation: 0, postIdList: [3] }
  expect(fromForm(toForm(task))).toMatchObject(task)
})
