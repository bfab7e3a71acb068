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
  const sent = fakeServer(() => ok({ ...DOOR, tel: '187****2835', ...elsewhere }))
  const { toDoc, save } = sharedHousehold('7')
  const owner = Object.assign(toDoc(DOOR), here)
  await save(owner, { whetherFiling: owner.whetherFiling as '0' })
  expect(sent.map(({ path }) => path.split('/').at(-1))).toEqual(['info', 'update'])
  expect(sent[1]!.data).toEqual({ id: '7', name: '孙清怡', whetherSyncTrovo: 0, ...saved })
})
