/** A copy of plain records and lists; whatever else is inside is copied by its own fields. */
export function deepClone<T>(value: T): T {
  if (value === null || typeof value !== 'object') return value
  if (Array.isArray(value)) return value.map(deepClone) as T
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, deepClone(field)])) as T
}
