/*
 * Checks that choosing a company also picks a seal that it may use. Each of the two companies gets
 * an unauthorised seal listed first, so simply taking the first record would fail, and the seal
 * ids carry the company's id, so a seal left over from the other company would show.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { restClient } from '@/core/rest'
import { fakeServer, ok } from '@/test/fakeServer'
import { useSigner } from './useSigner'

it('signs for a company with a seal of its own, which it may use', async () => {
  restClient.connect({ sessionToken: () => 'session', endSession: () => {}, logError: () => {} })
  const companies = ['1', '2'].map((id) => ({ id, orgAuthorized: 1 }))
  fakeServer(({ path, data }) => {
    if (path.endsWith('/unifiedToken')) return ok({ token: 'token' })
    if (path.endsWith('/organize/page')) return ok({ records: companies })
    const seals = ['UNAUTH', 'AUTH'].map((authStatus) => ({ id: `${authStatus} ${data.psnOrgAuthId}`, authStatus }))
    return ok({ records: seals })
  })
  let signer!: ReturnType<typeof useSigner>
  mount({ setup: () => ((signer = useSigner()), () => null) })
  await flushPromises()
  for (const id of ['1', '2']) {
    signer.choose(signer.organizations.data!.find((company) => company.id === id)!)
    // The seals are loaded only once their company is chosen, so the seal is set after that
    // answer.
    await flushPromises()
    expect(signer.seal?.sealId).toBe(`AUTH ${id}`)
  }
})
