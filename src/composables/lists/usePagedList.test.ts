/*
 * Checks the order of requests and states in a list that loads page by page. In most tests
 * `slowServer` holds back its answers: a test starts a call without awaiting it, then answers or
 * fails the request by its index in `calls`. This way requests can overlap, or be answered in
 * another order than they were sent.
 */
import { describe, expect, it } from 'vitest'
import { usePagedList, type PageRequest } from './usePagedList'

/**
 * At the default size of 10 this makes pages of 10, 10 and 5 rows.
 */
const numbers = Array.from({ length: 25 }, (_, index) => index + 1)

/** A server whose answers the test hands out one by one. */
function slowServer() {
  const calls: {
    request: PageRequest & { word?: string }
    answer: (rows?: number[]) => Promise<void>
    fail: () => Promise<void>
  }[] = []
  // A timer fires after the pending promise reactions, so the list has dealt with the answer once
  // this resolves, and has sent any request that follows from it.
  const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
  const fetch = (request: PageRequest & { word?: string }) =>
    new Promise<{ status: true; data: { records: number[]; total: number } }>((resolve, reject) => {
      const start = (request.pageNo - 1) * request.pageSize
      const rows = numbers.slice(start, start + request.pageSize)
      // Runs while `fetch` is being called, so `calls[0]` is there right after `reload()`.
      calls.push({
        request,
        // Other rows can be given, but the total stays 25. A short answer therefore doesn't end
        // the list, as long as it has a row.
        answer: (records = rows) => (resolve({ status: true, data: { records, total: 25 } }), settled()),
        fail: () => (reject(new Error()), settled()),
      })
    })
  return { calls, fetch }
}

describe('usePagedList', () => {
  it('asks for a failed page again and skips none', async () => {
    const { calls, fetch } = slowServer()
    const list = usePagedList({ fetch })
    void list.reload()
    await calls[0]!.answer()
    expect(list.state).toBe('loadmore')

    void list.more()
    // The first call has already set the state to `loading`, so this one asks for nothing.
    void list.more()
    await calls[1]!.fail()
    expect(calls).toHaveLength(2)
    expect(list.state).toBe('error')
    expect(list.rows).toHaveLength(10)

    // Repeats page 2, since the page number moves only with an answer; page 3 comes with the next
    // `more`.
    void list.retry()
    await calls[2]!.answer()
    void list.more()
    await calls[3]!.answer()
    expect(list.rows).toEqual(numbers)
    expect(list.state).toBe('finished')
  })

  it.each([
    ['at its beginning', (number: number) => number > 19],
    ['further down', (number: number) => number <= 10 || number > 20],
  ])('goes on by itself where next to nothing of a list is left to be shown %s', async (_, isShown) => {
    const { calls, fetch } = slowServer()
    const list = usePagedList({ fetch, isShown })
    void list.reload()
    await calls[0]!.answer()
    // In the first case no row of page 1 is shown, so page 2 is already under way and this call
    // does nothing. In the second, page 1 is shown in full and the list waits for this call; page
    // 2 then shows nothing and page 3 follows by itself. Both come to three requests.
    void list.more()
    await calls[1]!.answer()
    await calls[2]!.answer()
    expect(list.rows).toEqual(numbers.filter(isShown))
    expect(list.state).toBe('finished')
  })

  it('drops the answer to a query that a newer one has overtaken', async () => {
    const { calls, fetch } = slowServer()
    let word = 'old'
    const list = usePagedList({ fetch, query: () => ({ word }) })
    void list.reload()
    word = 'new'
    void list.reload()
    await calls[1]!.answer([7])
    // The older answer comes last. Its turn is no longer the latest, so its rows are dropped
    // instead of replacing the 7.
    await calls[0]!.answer([1, 2, 3])
    expect(calls.map((call) => call.request.word)).toEqual(['old', 'new'])
    expect(list.rows).toEqual([7])
  })

  it('goes on where it was when it can’t be renewed', async () => {
    const { calls, fetch } = slowServer()
    const list = usePagedList({ fetch })
    void list.reload()
    await calls[0]!.answer()
    void list.refresh()
    await calls[1]!.fail()
    // A quiet renewal that fails leaves rows, state and page number alone, so the next page is
    // still page 2.
    expect([list.state, list.refreshing]).toEqual(['loadmore', false])
    void list.more()
    await calls[2]!.answer()
    expect(list.rows).toEqual(numbers.slice(0, 20))
  })

  it('loads the next page once it is renewed for whoever has reached the end meanwhile', async () => {
    const { calls, fetch } = slowServer()
    const list = usePagedList({ fetch })
    void list.reload()
    await calls[0]!.answer()
    void list.refresh()
    // Both calls wait for the renewal. The first to go on sets the state to `loading`, and the
    // second finds that and gives up, so page 2 is asked for once.
    void list.more()
    void list.more()
    expect(calls).toHaveLength(2)
    await calls[1]!.answer()
    expect(calls.slice(2).map(({ request }) => request.pageNo)).toEqual([2])
  })

  it('belongs to one query until it starts anew, whatever is typed meanwhile', async () => {
    const { calls, fetch } = slowServer()
    const filter = { word: 'old' }
    const list = usePagedList({ fetch, query: () => filter })
    void list.reload()
    await calls[0]!.answer()
    // Changes the very object that `query` returns. The list keeps a copy of its fields from the
    // first `reload`, and drops it at the next one.
    filter.word = 'typed'
    void list.more()
    await calls[1]!.answer()
    void list.refresh()
    await calls[2]!.fail()
    void list.retry()
    await calls[3]!.answer()
    void list.reload()
    expect(calls.map((call) => call.request.word)).toEqual(['old', 'old', 'old', 'old', 'typed'])
  })

  it('puts rows in their order that come late', async () => {
    const { calls, fetch } = slowServer()
    const list = usePagedList({ fetch, order: (one, other) => other - one })
    void list.reload()
    await calls[0]!.answer([7, 5, 4])
    void list.more()
    // 6 belongs between rows of the first page, so the sort has to cover all rows and not just the
    // new ones.
    await calls[1]!.answer([6, 3])
    expect(list.rows).toEqual([7, 6, 5, 4, 3])
  })

  it('looks for more behind every full page when the total is not told', async () => {
    const fetch = async ({ pageNo }: PageRequest) => ({
      status: true as const,
      data: { records: numbers.slice((pageNo - 1) * 10, pageNo * 10) },
    })
    const list = usePagedList({ fetch })
    await list.reload()
    await list.more()
    // 20 rows have come and the last page was full, so one more is assumed. The third page has 5
    // of 10, which ends the list.
    expect(list.state).toBe('loadmore')
    await list.more()
    expect([list.rows, list.state]).toEqual([numbers, 'finished'])
  })

  it('ends with an empty page, whatever the total says', async () => {
    const { calls, fetch } = slowServer()
    const list = usePagedList({ fetch })
    void list.reload()
    await calls[0]!.answer([])
    // Going by the total of 25 alone, the list would keep offering more. `isEmpty` also needs this
    // state, so a list that is loading or has failed doesn't pass for an empty one.
    expect(list.state).toBe('finished')
    expect(list.isEmpty).toBe(true)
  })
})
