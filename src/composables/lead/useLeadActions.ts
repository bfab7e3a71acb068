/*
 * Builds the table of lead actions and hands it to `useRecordActions` together with the lead they
 * act on. Most entries open a form, while deletion asks first and then calls the server. Every
 * entry passes through the same `permitted` guard.
 */
import { apiCustomerLeadsDelete } from '@/api/lead'
import { confirmCall } from '../page/serverCalls'
import { openForm } from '../record/actionEffects'
import { permitted } from '../record/actionGuards'
import { useRecordActions, type Action, type ActionTarget } from '../record/useRecordActions'

const FROM_LEAD = { fromType: 'potential' }

const removeLead = ({ id, changed }: ActionTarget) =>
  confirmCall({
    title: '温馨提示',
    content: '删除后不可恢复，请谨慎操作',
    confirmText: '确认删除',
    // The lead's `changed` callback is handed on as `done`, so the caller learns of the deletion
    // through it.
    call: () => apiCustomerLeadsDelete({ id }),
    okText: '删除成功',
    failText: '删除失败',
    done: changed,
  })

const action = (
  name: string,
  icon: string,
  permission: string,
  run: Action<ActionTarget>['run'],
): Action<ActionTarget> => ({ name, icon, permission, run, guards: [permitted] })

const LEAD_ACTIONS = [
  action('建档', 'jiandang', 'create', openForm('customer-info-add', { ...FROM_LEAD, operateType: 'edit' })),
  action('跟进', 'genjin', 'follow', openForm('followInfo')),
  action('轨迹', 'guiji', 'trajectory', openForm('potential-info-index')),
  action('分配', 'fenpei', 'distribution', openForm('updateCustomerBelong', FROM_LEAD)),
  action('删除', 'shanchu', 'delete', removeLead),
]

/** What can be done with a lead that is not a customer yet. */
export const useLeadActions = (lead: () => Pick<ActionTarget, 'id' | 'tableType' | 'changed'>) =>
  useRecordActions({
    list: 'potential',
    table: LEAD_ACTIONS,
    // Calls `lead` whenever the target is asked for, so a getter over changing state is not frozen
    // at setup.
    target: () => ({ ...lead(), params: { id: lead().id } }),
    inSight: LEAD_ACTIONS.length,
  })
