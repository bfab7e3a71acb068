/** Account passwords: 8 to 18 letters and digits with at least one of each. */
export const PASSWORD_RULE = /^(?=.*[A-Za-z])(?=.*\d)[A-Za-z\d]{8,18}$/
export const PASSWORD_RULE_MESSAGE = '账号密码必须包含[英文, 数字], 且字符长度范围为[8-18]'
export const PASSWORD_MAXLENGTH = 18

/** What takes the place of a weak password: any characters, but neither letters nor digits alone. */
export const STRONG_PASSWORD_RULE = /^(?![A-Za-z]+$)(?!\d+$).{8,}$/

/** From 0 to 3: long enough, with letters and digits, with another character besides. */
export function passwordStrengthScore(password: string) {
  const isLong = password.length >= 8
  const isMixed = /\d/.test(password) && /[A-Za-z]/.test(password)
  const hasSymbol = /[^A-Za-z\d]/.test(password)
  return [isLong, isMixed, isLong && isMixed && hasSymbol].filter(Boolean).length
}
