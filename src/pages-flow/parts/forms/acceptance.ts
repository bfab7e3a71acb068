import { apiCheckDetail, type AcceptanceRecord } from '@/api/siteRecord'
import AcceptanceItem from '@/components/business/AcceptanceItem/index.vue'
import { customerCanViewNumber, customerSignatureNeed } from '@/composables/record/projectPanels'
import { defineAuditForm } from '../auditForm'

export const acceptanceForm = defineAuditForm<AcceptanceRecord>({
  load: ({ businessKey: id, projectId }) => apiCheckDetail({ id, projectId }),
  rows: (record) => [
    { label: '验收节点任务', kind: 'text', value: record.task?.name },
    { label: '验收说明', kind: 'text', value: record.description },
    !!record.allPic && { label: '全景图链接', kind: 'text', value: record.allPic },
    {
      label: '验收项',
      kind: 'group',
      rows: [
        {
          kind: 'custom',
          component: AcceptanceItem,
          props: { item: record, isDefaultShow: false, isDefaultShow1: false },
        },
      ],
    },
    {
      label: '需要客户签字确认',
      kind: 'radio',
      value: record.task?.customerConfirm ?? 0,
      options: customerSignatureNeed,
    },
    { label: '给不给客户看', kind: 'radio', value: record.visible, options: customerCanViewNumber },
  ],
  formData: 'none',
})
