/*
 * Runs each password through both rules and the strength score, since the three can disagree.
 */
import { expect, it } from 'vitest'
import { PASSWORD_RULE, passwordStrengthScore, STRONG_PASSWORD_RULE } from './password'

// "abcdefg!" scores only 1: a symbol adds nothing unless letters and digits are both there.
it.each([
  // password, fit for an account, fit to replace a weak one, strength
  ['', false, false, 0],
  ['abc1234', false, false, 1],
  ['abcd1234', true, true, 2],
  ['abcdefgh', false, false, 1],
  ['12345678', false, false, 1],
  ['abcd_1234', false, true, 3],
  ['abcdefg!', false, true, 1],
  ['a1'.repeat(9), true, true, 2],
  [`${'a1'.repeat(9)}b`, false, true, 2],
])('judges the password "%s"', (password, fit, strong, score) => {
  expect(PASSWORD_RULE.test(password)).toBe(fit)
  expect(STRONG_PASSWORD_RULE.test(password)).toBe(strong)
  expect(passwordStrengthScore(password)).toBe(score)
})
