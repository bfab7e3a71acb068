import { createHmac, randomUUID } from 'node:crypto'
import { MANAGER, PASSWORD } from './demo.ts'
import { createService } from './index.ts'

export * from './demo.ts'

const MESSAGE_KEY = 'test-signing-key'

export interface Reply<T> {
  status: boolean
  code: string | number
  message: string
  data: T
}

/** A phone that talks to a service of its own. */
export class TestClient {
  readonly missing: string[] = []
  readonly service = createService({ log: (text) => void this.missing.push(text), messageKey: MESSAGE_KEY })
  token = ''

  // Answers are what the tests are about: each names the fields that it reads.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  async get<T = any>(path: string, query: Record<string, string> = {}): Promise<Reply<T>> {
    const address = `/service${path}?${new URLSearchParams(query)}`
    return (await this.service.request(address, { headers: { Authorization: this.token } })).json()
  }

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  async post<T = any>(path: string, data: object = {}): Promise<Reply<T>> {
    const headers = { Authorization: this.token, 'Content-Type': 'application/json' }
    const body = JSON.stringify(data)
    return (await this.service.request(`/service${path}`, { method: 'POST', headers, body })).json()
  }

  /** What starts an approval: its process, with everybody who can decide its steps. */
  async startInfo(processDefinitionId: string, customerId = '') {
    const query = { processDefinitionId, customerId }
    const { data: nextActivityUserList } = await this.get('/api/workflow/nextActivityUser', query)
    return { processDefinitionId, nextActivityUserList, comment: '' }
  }

  async logIn(phone: string) {
    let reply = await this.post('/auth/login', { authType: 'PhonePassword', phone, password: PASSWORD })
    if (reply.code === 500005) {
      const { users, code } = reply.data
      reply = await this.post('/auth/login', { authType: 'MultiUser', user: users[0].id, verifyCode: code })
    }
    this.token = reply.data
  }

  sendSmsCode(phone: string, key = MESSAGE_KEY) {
    const [timestamp, nonce] = [String(Date.now()), randomUUID()]
    const signature = createHmac('sha256', key)
      .update(phone + timestamp + nonce)
      .digest('base64')
    return this.get('/auth/sendVerifyCode', { phone, timestamp, nonce, signature })
  }
}

/** The manager's phone, and the customer for whom a site is built. */
export async function managerOf(siteId: string) {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { data } = await client.get('/projectInfo/info', { id: siteId })
  return { client, customerId: data.customerId as string }
}
