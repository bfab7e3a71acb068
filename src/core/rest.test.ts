/*
 * Runs `RestClient` against a fake server and checks what is sent, what the caller gets back and
 * what the user sees. One client is connected to a stub host whose spies tell whether an error was
 * logged or the session ended, while `feedback` holds the toast and the open overlays. The cases
 * share that client, so spies and toast are reset before each. The last group mostly sends
 * requests marked `once` inside `attempt` and compares their idempotency keys, which tell a
 * repeated wish from a new one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { attempt } from './attempts'
import { envConfig } from './config'
import { feedback } from './feedback'
import { RestClient } from './rest'

const host = { sessionToken: () => 'the-session', endSession: vi.fn(), logError: vi.fn() }
const client = new RestClient()
client.connect(host)

/**
 * Advancing by 0 ms lets pending promise callbacks and due timers run before the toast is read; no
 * toast gives null.
 */
const shownToast = async () => {
  await vi.advanceTimersByTimeAsync(0)
  return feedback.toast?.text ?? null
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  feedback.toast = null
})
afterEach(() => vi.useRealTimers())

describe('path parameters', () => {
  // A field used in the path is taken out of the data, so `id` never shows up in the query.
  // Encoding turns "/" into %2F, which keeps the whole value within one segment of the path.
  it.each([
    ['a plain id', { id: 7, page: 1, kinds: ['a', 'b'] }, '/service/site/7/log', { page: '1', kinds: 'a,b' }],
    [
      'an id that would change the path',
      { id: '../../admin?all=1#' },
      '/service/site/..%2F..%2Fadmin%3Fall%3D1%23/log',
      {},
    ],
    ['an id that a replacement would read as its own', { id: '$&' }, '/service/site/%24%26/log', {}],
  ])('puts %s into the path', async (_case, data, path, query) => {
    const sent = fakeServer(() => ok())
    await client.get('/site/{id}/log', data)
    expect(sent).toMatchObject([{ path, data: query }])
  })

  // The address is filled before the overlay opens and before anything is sent. `loading: true` is
  // passed to prove that no overlay stays behind when filling fails.
  it.each([undefined, null, '..', '.'])('sends nothing when the value is %s', async (id) => {
    const sent = fakeServer(() => ok())
    await expect(client.get('/site/{id}/log', { id }, { loading: true })).rejects.toThrow('参数替换错误')
    expect(sent).toEqual([])
    expect(feedback.loading).toEqual([])
  })
})

describe('headers', () => {
  it("lets the caller's win, however they are written", async () => {
    const sent = fakeServer(() => ok())
    // Names are compared in lower case, so `content-type` replaces the default instead of standing
    // beside it. `header` takes precedence over `headers` as a whole: with both given, the "X" is
    // ignored and the configured code stays.
    await client.get(
      '/a',
      {},
      { header: { 'content-type': 'text/plain', Authorization: 'another' }, headers: { AppCode: 'X' } },
    )
    const { headers } = sent[0]!
    expect([headers.get('Content-Type'), headers.get('Authorization')]).toEqual(['text/plain', 'another'])
    expect(headers.get('AppCode')).toBe(envConfig.appCode)
  })

  it('keeps the session token from hosts that are not configured', async () => {
    const sent = fakeServer(() => ok())
    await client.get('/a')
    await client.get(`${envConfig.gateway}/b`)
    await client.get('https://elsewhere.example/c')
    expect(sent.map(({ headers }) => headers.get('Authorization'))).toEqual(['the-session', 'the-session', null])
  })
})

describe('failures', () => {
  it.each([
    ['no answer', new Error('offline'), 'ERROR', 'ERROR：请检查网络配置'],
    ['a known status', new Response('', { status: 404 }), '404', '404：地址不存在'],
    ['any other status', new Response('', { status: 418 }), '418', '418：请检查网络配置'],
  ])('closes the overlay, tells the user, logs and rejects on %s', async (_case, answer, code, toast) => {
    fakeServer(() => answer)
    const call = client.post('/customer/save', { name: '王' }, { loading: true })
    // `request` runs up to its first `await` before `post` returns, so the overlay is already open
    // here.
    expect(feedback.loading).toHaveLength(1)
    await expect(call).rejects.toMatchObject({ url: '/customer/save', data: { name: '王' }, code, status: false })
    expect(feedback.loading).toHaveLength(0)
    expect(await shownToast()).toBe(toast)
    expect(host.logError).toHaveBeenCalledOnce()
  })

  it('never logs that the log itself failed', async () => {
    fakeServer(() => new Error('offline'))
    await expect(client.post('/collections/anonymous/bi/collector')).rejects.toBeTruthy()
    expect(host.logError).not.toHaveBeenCalled()
  })

  // A refusal arrives with HTTP status 200, so the call resolves and the caller has to look at
  // `status`. An empty message is replaced by 失败.
  it.each([
    [refused('电话已存在'), undefined, '电话已存在'],
    [refused(''), undefined, '失败'],
    [refused('电话已存在'), false, null],
  ])('shows why the server refused, unless told not to', async (reply, toast, text) => {
    fakeServer(() => reply)
    expect(await client.post('/a', {}, { toast })).toMatchObject({ status: false, code: reply.code })
    expect(await shownToast()).toBe(text)
  })
})

describe('a session that the server no longer accepts', () => {
  // Codes are looked up as text, so 110005 and '500001' both count, while 500002 is not in the
  // table. The session ends only because the request carried the token that is still current.
  it.each([
    ['/customer/page', 110005, 1],
    ['/customer/page', '500001', 1],
    ['/customer/page', 500002, 0],
    // The content service has sessions of its own.
    ['/proxy/mcs/article/selectArticlePage', 110005, 0],
  ])('%s answering %s ends it %i times', async (path, code, times) => {
    const reply = { status: false, code, message: '令牌过期' }
    fakeServer(() => reply)
    expect(await client.post(path, {}, { toast: false })).toEqual(reply)
    expect(host.endSession).toHaveBeenCalledTimes(times)
  })
})

describe('what changes something', () => {
  // The body is part of what a key is made from, so on and off are different wishes although they
  // share an address.
  const star = (isOn: boolean) => client.post('/behavior/save', { isOn }, { once: true })
  const lost = new Error('offline')

  /** The keys of what was sent, a letter each in the order of their coming. */
  const keysOf = (sent: SentRequest[]) => {
    // Letters follow first appearance, so "aba" means that the third request repeated the first
    // one's key. "-" stands for a request without a key.
    const keys = sent.map(({ headers }) => headers.get('Idempotency-Key'))
    const letters = [...new Set(keys.filter(Boolean))]
    return keys.map((key) => (key ? 'abcdefgh'[letters.indexOf(key)] : '-')).join('')
  }

  /** Sends what each tap sends; "!" for an answer that gets lost, "?" for one that says nothing. */
  async function tap(taps: (() => Promise<unknown>)[][], answers: string) {
    // `sent` already counts the request being answered, so `answers[0]` belongs to the first. A
    // space, or a position past the end of the text, gets a normal reply; the empty text for "?"
    // passes `??` because it is not nullish.
    const sent = fakeServer(() => ({ '!': lost, '?': '' })[answers[sent.length - 1]!] ?? ok())
    for (const steps of taps) {
      const inTurn = async () => {
        for (const step of steps) await step()
      }
      // A lost answer rejects its step, which skips the later steps of that tap; the error is
      // swallowed here so that the next tap still runs.
      await attempt(inTurn).catch(() => {})
    }
    return keysOf(sent)
  }

  const on = () => star(true)
  const off = () => star(false)
  const save = () => client.post('/customer/save', { name: '王' }, { once: true })
  const submit = () => client.post('/api/workflow/agree', { taskId: '7' }, { once: true })
  const list = () => client.post('/customer/page')

  // Traced for "abaab" with the answers " !!": the first tap saves (a) and loses the submit (b),
  // the second loses a repeated save (a), and the third sends both again under their old keys (a,
  // b).
  it.each([
    ['a tap after a lost answer is the same wish', [[save], [save], [save]], '!!', 'aaa'],
    ['a tap after an answer is another one', [[save], [save]], '', 'ab'],
    ['an answer without a word of the server is none', [[save], [save]], '?', 'aa'],
    ['on, off and on again are three', [[on], [off], [on]], '', 'abc'],
    ['also when their answers get lost', [[on], [off], [on]], '!!!', 'abc'],
    [
      'what was sent before the lost step is repeated with it',
      [
        [save, submit],
        [save, submit],
      ],
      ' !',
      'abab',
    ],
    [
      'so is a step after another that has changed',
      [
        [on, submit],
        [off, submit],
      ],
      ' !',
      'abcb',
    ],
    ['a step that was not reached again stays known', [[save, submit], [save], [save, submit]], ' !!', 'abaab'],
    [
      'the same twice in one attempt is meant twice',
      [
        [save, save],
        [save, save],
      ],
      ' !',
      'abab',
    ],
    [
      'reading changes nothing, and its answers are never old',
      [
        [list, save],
        [list, save],
      ],
      ' !',
      '-a-a',
    ],
  ])('%s', async (_case, taps, answers, keys) => {
    expect(await tap(taps, answers)).toBe(keys)
  })

  it('is known again while something else is still on its way', async () => {
    // The first submit never gets an answer and its attempt stays open. The lost save after it
    // must still be recognised, hence "bb", while on, off and on get c, d and e.
    const sent = fakeServer(({ path }) => (path.endsWith('/agree') ? new Promise(() => {}) : lost))
    void attempt(submit)
    for (const step of [save, save, on, off, on]) await attempt(step).catch(() => {})
    expect(keysOf(sent)).toBe('abbcde')
  })

  // Outside `attempt` nothing links the two equal saves, so they get different keys. Every call
  // fails here, which is why `allSettled` waits for them.
  it('has a key of its own where nobody waits for it, and none on hosts that are not configured', async () => {
    const sent = fakeServer(() => lost)
    await Promise.allSettled([save(), save(), client.post('https://elsewhere.example/c', {}, { once: true })])
    expect(keysOf(sent)).toBe('ab-')
  })

  it('has none where the environment names no header for it: another server might refuse everything', async () => {
    // The module has to be loaded afresh after the variable is stubbed, since the client imported
    // above already holds its configuration.
    vi.resetModules()
    vi.stubEnv('VITE_ONCE_HEADER', '')
    const { restClient } = await import('./rest')
    const sent = fakeServer(() => ok())
    await restClient.post('/customer/save', {}, { once: true })
    await restClient.post('/customer/page')
    // Both requests are POSTs from the same client, so only the header for `once` could make their
    // headers differ.
    expect([...sent[0]!.headers]).toEqual([...sent[1]!.headers])
    vi.unstubAllEnvs()
  })
})
