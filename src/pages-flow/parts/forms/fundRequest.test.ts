import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import CostControlInfo from '@/components/business/money/cost-control-info/index.vue'
import { useUserStore } from '@/stores/userState'
import { formDataText } from '../auditForm'
import { fundRequestForm } from './fundRequest'

const wages = (requestMoney: string) => ({ requestMoney, workTaskIds: '3', workTaskNames: '墙地砖铺贴' })

it('asks for what its approver has granted in all', () => {
  // The stored 900 must give way to the sum of the lines: 200.1 + 100.2 = 300.3.
  const request = { type: '6', requestMoney: 900, reqfundDetailList: [wages('200.1'), wages('100.2')] }
  const sent = formDataText(fundRequestForm, request as never, { facts: { costOf: () => undefined } } as never)
  expect(JSON.parse(sent)).toMatchObject({ requestMoney: 300.3, reqfundDetailList: request.reqfundDetailList })
})

it('notes what the chosen work may cost, and as long as that is unknown nothing that was noted before', () => {
  // The line already carries costs of an earlier decision, 900 and 5, which must not be sent
  // again.
  const request = { type: '6', reqfundDetailList: [{ ...wages('200'), costMoney: 900, historyMoney: 5 }] }
  const noted = (cost?: object) => {
    const sent = formDataText(fundRequestForm, request as never, { facts: { costOf: () => cost } } as never)
    const { costMoney, historyMoney } = JSON.parse(sent).reqfundDetailList[0]
    return { costMoney, historyMoney }
  }
  // A history of 0 is a known amount and has to survive, unlike an undefined one, which JSON
  // leaves out.
  const known = { costMoney: 70, historyMoney: 0 }
  expect([noted(), noted(known)]).toEqual([{}, known])
})

it('is for no tasks that were chosen for another way of settling it', () => {
  // Only the settlement type matters to the edit; the line itself stays, with its tasks emptied.
  const request = { settlementType: 'mode_own', reqfundDetailList: [wages('200')] } as never
  fundRequestForm.onEdit!(request, 'settlementType' as never, request)
  expect(request).toMatchObject({ reqfundDetailList: [{ workTaskIds: '', workTaskNames: '' }] })
})

it.each([
  ['who may see that', ['/project/showCostControlAmount'], true],
  ['nobody else', ['/project/otherRight'], false],
])('tells what the site may cost to %s', (_, rights, isTold) => {
  // The right must be in the active store before the component is mounted, because it decides
  // whether ¥800 is rendered.
  setActivePinia(createPinia())
  useUserStore().permissionButton = rights
  const props = {
    showCostControlInfo: true,
    costInfo: { settleAmount: 800 },
    requestFundsInfo: { type: '2', reqfundDetailList: [] } as never,
  }
  expect(mount(CostControlInfo, { props }).text().includes('¥800')).toBe(isTold)
})
