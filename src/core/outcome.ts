/** How work ended whose failure is a result like any other: the error, or what came out. */
export type Outcome<T> = [error: Error, result: undefined] | [error: undefined, result: T]

export const outcomeOf = <T>(work: Promise<T>): Promise<Outcome<T>> =>
  work.then(
    (result) => [undefined, result],
    (error: unknown) => [error instanceof Error ? error : new Error(String(error)), undefined],
  )
