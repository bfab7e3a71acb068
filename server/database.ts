/** Everything the service remembers: filled at the start, the same every time, with dates relative to today. */
export function createDatabase(now = new Date()) {
  return { now }
}

export type Database = ReturnType<typeof createDatabase>
