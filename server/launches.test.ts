// @vitest-environment node
import { expect, it } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

it('makes a site of a launch once it has passed, with the team that was last agreed on', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const query = { pageNo: 1, pageSize: 1, serviceNodeList: ['n_chutu'] }
  const { id: customerId } = (await client.post('/customer/page', query)).data.records[0]
  const people = (await client.post('/user/manager/page', { userType: 'PROJECT_MANAGER', pageSize: 9 })).data.records
  const team = (index: number) => {
    const { id: userId, name: userName } = people[index]
    return [{ userType: 'PROJECT_MANAGER', userList: [{ userId, userName, postId: '' }] }]
  }
  const form = { customerId, name: '样板工地', memberList: team(0) }
  const processStartInfo = await client.startInfo('PROJECT:2', customerId)
  expect((await client.post('/projectInfo/save', { ...form, processStartInfo })).status).toBe(true)
  const again = await client.post('/projectInfo/save', { ...form, processStartInfo })
  expect(again).toMatchObject({ status: false, message: '该客户已发起过项目，请勿重复发起' })

  const launch = async () => (await client.get('/projectInfo/info/bycustomerid', { customerId })).data
  const decide = async (verdict: string, formDataJson?: string) => {
    const { processInstanceId } = await launch()
    const decision = { taskId: '', processInstanceId, comments: '', formDataJson }
    expect((await client.post(`/api/workflow/${verdict}`, decision)).status).toBe(true)
  }
  const sites = async () =>
    (await client.post('/projectInfo/page', { tableType: 'myManage', pageSize: 999 })).data.total
  const before = await sites()
  await decide('refuse')
  const { id, auditStatus } = await launch()
  expect(auditStatus).toBe('REFUSE')
  await client.post('/projectInfo/audit/update', { id, name: '江景样板工地', memberList: team(1) })
  await decide('agree')
  expect(await sites()).toBe(before)
  await decide('agree', JSON.stringify({ id, name: '江景样板工地', memberList: team(2) }))

  expect(await sites()).toBe(before + 1)
  expect(await launch()).toMatchObject({ id, name: '江景样板工地', auditStatus: 'PASS', constructionStatus: 1 })
  const managers = (await launch()).projectMemberList.filter(
    ({ userType }: { userType: string }) => userType === 'PROJECT_MANAGER',
  )
  expect(managers).toMatchObject([{ userId: people[2].id }])
})
