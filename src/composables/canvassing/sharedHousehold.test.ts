import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { sharedHousehold } from './sharedHousehold'

/** With the number that the user has been shown. */
const DOOR = { id: '7', houseNo: '301', name: '孙清怡', tel: '18700002835', whetherFiling: '0' }

it.each([
  ['files the owner', { whetherFiling: '1' }, {}, { tel: DOOR.tel, whetherFiling: '1' }],
  ['writes a name down', { name: '孙先生' }, {}, { name: '孙先生', whetherFiling: '0' }],
  ['sees that a colleague has filed the owner', {}, { houseNo: '302', whetherFiling: '1' }, { whetherFiling: '1' }],
])('asks for no phone number to save when somebody %s', async (_, here, elsewhere, saved) => {
  // The server masks the number the user sees in full; both count as the same owner, since they
  // are compared masked.
  const sent = fakeServer(() => ok({ ...DOOR, tel: '187****2835', ...elsewhere }))
  const { toDoc, save } = sharedHousehold('7')
  const owner = Object.assign(toDoc(DOOR), here)
  await save(owner, { whetherFiling: owner.whetherFiling as '0' })
  expect(sent.map(({ path }) => path.split('/').at(-1))).toEqual(['info', 'update'])
  // The colleague's 302 is not overwritten: a house number left unchanged here is not sent. The
  // phone number goes along only with a new filing.
  expect(sent[1]!.data).toEqual({ id: '7', name: '孙清怡', whetherSyncTrovo: 0, ...saved })
})

it('tells an owner who was filed without an answer from another one whom a colleague has filed', async () => {
  let stored: object = { ...DOOR, name: '', tel: '' }
  // An update that throws leaves open whether the server has stored it.
  const sent = fakeServer(({ path }) => (path.endsWith('/info') ? ok(stored) : new Error('offline')))
  const { toDoc, save } = sharedHousehold('7')
  const owner = toDoc({ ...DOOR, name: '', tel: '' })
  Object.assign(owner, { name: '顾晓晨', tel: '13812345678', houseNo: '301A', whetherFiling: '1' })
  const meet = () => save(owner, { whetherFiling: '1' }).catch((failure: unknown) => failure)
  await meet()
  stored = { ...DOOR, name: '沈一诺', tel: '139****5678', whetherFiling: '1' }
  expect(await meet()).toEqual({ status: false, message: '该住户已由同事建档，请刷新后查看' })
  // Name and masked number now match the form, so this is taken for the user's own earlier save
  // and sent again.
  stored = { ...DOOR, name: '顾晓晨', tel: '138****5678', houseNo: '301A', whetherFiling: '1' }
  await meet()
  const [first, again, ...others] = sent.filter(({ path }) => path.endsWith('/update'))
  expect(again!.data, 'the same request, on which the server acts once').toEqual(first!.data)
  // Three saves make two updates, as the one that met the colleague's owner stopped before
  // sending.
  expect(others).toEqual([])
})
