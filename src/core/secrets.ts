const ENDINGS = 'password|credential|verifyCode|smsCode|token|secret|authorization'
const SECRET_NAME = new RegExp(`(${ENDINGS})$`, 'i')
/** "token=…" of an address, '"token":"…"' of a JSON text. */
const SECRET_IN_TEXT = new RegExp(`((?:${ENDINGS})"?\\s*[=:]\\s*"?)[^&#\\s",}]+`, 'gi')

function readable(name: string, value: unknown) {
  if (SECRET_NAME.test(name)) return undefined
  if (typeof value === 'string') return value.replace(SECRET_IN_TEXT, '$1')
  // An error's own fields are hidden from JSON.
  if (value instanceof Error) return { ...value, name: value.name, message: value.message, stack: value.stack }
  return value
}

/** A copy for the log, with all that lets someone in as the user left out, however deep it lies. */
export const withoutSecrets = <T>(record: T): T => JSON.parse(JSON.stringify(record, readable))
