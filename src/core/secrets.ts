const ENDINGS = 'password|credential|verifyCode|smsCode|authenticationCode|token|secret|authorization'
const SECRET_NAME = new RegExp(`(${ENDINGS})$`, 'i')
/** "token=…" of an address, which may itself be encoded inside another, and "token: …" of a message. */
const SECRET_IN_TEXT = new RegExp(`((?:${ENDINGS})(?:"?\\s*[=:]\\s*"?|(?:%(?:25)*22)?%(?:25)*3[AD]))[^&#\\s",}]+`, 'gi')

function readableText(text: string) {
  try {
    if (/^[[{]/.test(text)) return JSON.stringify(JSON.parse(text), readable)
  } catch {
    // No JSON after all.
  }
  return text.replace(SECRET_IN_TEXT, '$1')
}

function readable(name: string, value: unknown) {
  if (SECRET_NAME.test(name)) return undefined
  if (typeof value === 'string') return readableText(value)
  // An error's own fields are hidden from JSON.
  if (value instanceof Error) return { ...value, name: value.name, message: value.message, stack: value.stack }
  return value
}

/** A copy for the log, with all that lets someone in as the user left out, however deep it lies. */
export const withoutSecrets = <T>(record: T): T => JSON.parse(JSON.stringify(record, readable))
