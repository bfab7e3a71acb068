import { apiBroadcastDetail, type BroadcastRecord } from '@/api/siteRecord'
import { customerCanViewNumber, trueOrFalse } from '@/composables/record/projectPanels'
import { FINISHED } from '@/core/plan/types'
import { defineAuditForm, joinNames } from '../auditForm'

export const BroadcastAuditForm = defineAuditForm<BroadcastRecord>({
  codes: ['PROJECT_BROADCAST_FORM_DEFAULT'],
  load: ({ businessKey }) => apiBroadcastDetail(businessKey),
  derive: (record) => ({ ...record, broadcastItems: record.broadcastItems ?? [] }),
  rows: ({ broadcastItems }, { uploadTip }) => [
    { label: '播报节点任务', kind: 'text', value: joinNames(broadcastItems.map(({ name }) => name)) },
    ...broadcastItems.map(({ name, status }) => ({
      label: `${name}是否完工`,
      kind: 'radio' as const,
      value: status === FINISHED,
      options: trueOrFalse,
    })),
    {
      label: '播报内容',
      kind: 'group',
      rows: [
        { kind: 'textarea', bind: 'content', placeholder: '请输入播报内容', max: 500 },
        { kind: 'media', bind: 'attachmentList' },
        { kind: 'note', value: uploadTip && `注：${uploadTip}` },
      ],
    },
    { label: '给不给客户看', kind: 'radio', bind: 'visible', options: customerCanViewNumber },
  ],
  formData: ['id', 'content', 'attachmentList', 'visible'],
  status: ({ status }) => status,
})
