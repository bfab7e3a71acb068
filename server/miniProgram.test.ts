// @vitest-environment node
import { expect, it } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

it('tells whoever opens a link or a code of the mini program what is there, without a session', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const path = '/pages-material/material/detail'
  // This goes straight to the service and returns the page as text, unlike `client.post`, whose
  // answers carry data.
  const open = async (address: string) => (await client.service.request(address)).text()

  const { data: link } = await client.post('/ma/generateLink', { path, query: 'id=7<b>' })
  const page = await open(link)
  expect(page).toContain('物料详情')
  // What the link carries is shown on the page, so markup in it has to come out escaped: `<b>`
  // becomes `&lt;b&gt;`.
  expect(page).toContain('7&lt;b&gt;')

  const { data: code } = await client.post('/ma/qrCode/create', { page: path, originalScene: '{"id":"<i>8"}' })
  const { pathname } = new URL(link)
  expect(await open(`${pathname}?scene=${code.scene}`)).toContain('&lt;i&gt;8')
  const { data: odd } = await client.post('/ma/qrCode/create', { page: path, originalScene: 'id=8' })
  // An unknown scene, or one whose content is not JSON like `id=8`, must still open the page with
  // its title.
  for (const scene of ['unknown', odd.scene]) {
    expect(await open(`${pathname}?scene=${scene}`), scene).toContain('物料详情')
  }
  expect(await open('/gateway/program/pages/home/Home')).toContain('首页')
})
