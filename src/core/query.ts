export type QueryValue = string | number | boolean | null | undefined

/** Text that is no valid URI encoding is handed back unchanged. */
export function decodeSafely(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Fields without a value are left out. */
export function encodeQuery(fields: Record<string, QueryValue>) {
  return Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&')
}

export function decodeQuery(text: string): Partial<Record<string, string>> {
  const fields: Partial<Record<string, string>> = {}
  for (const pair of text.split('&').filter(Boolean)) {
    const equals = pair.indexOf('=')
    const name = equals < 0 ? pair : pair.slice(0, equals)
    fields[decodeSafely(name)] = equals < 0 ? '' : decodeSafely(pair.slice(equals + 1))
  }
  return fields
}
