/** Resolves after the given time. Every delay of the app runs on the platform's timers, which tests can move. */
export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))
