import { expect, it } from 'vitest'
import { formDataText } from '../auditForm'
import { fundRequestForm } from './fundRequest'

const wages = (requestMoney: string) => ({ requestMoney, workTaskIds: '3', workTaskNames: '墙地砖铺贴' })

it('asks for what its approver has granted in all', () => {
  const request = { type: '6', requestMoney: 900, reqfundDetailList: [wages('200.1'), wages('100.2')] }
  const sent = formDataText(fundRequestForm, request as never, { facts: { costOf: () => undefined } } as never)
  expect(JSON.parse(sent)).toMatchObject({ requestMoney: 300.3, reqfundDetailList: request.reqfundDetailList })
})

it('is for no tasks that were chosen for another way of settling it', () => {
  const request = { settlementType: 'mode_own', reqfundDetailList: [wages('200')] } as never
  fundRequestForm.onEdit!(request, 'settlementType' as never, request)
  expect(request).toMatchObject({ reqfundDetailList: [{ workTaskIds: '', workTaskNames: '' }] })
})
