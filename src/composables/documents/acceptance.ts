/*
 * Builds the rows of the form in which a finished site task is accepted, in the order they are
 * drawn. The record supplies the node and the panorama, while the context supplies the mode, the
 * checked points and, where the node may change, its chooser. The points pass through untouched,
 * so the caller gets its own type back in the result. A row that doesn't apply stays in the list
 * as `false`.
 */
import { customerCanViewNumber, customerSignatureNeed } from '@/api/options'
import type { AcceptanceRecord } from '@/api/siteRecord'
import type { DocField, FieldContext } from '../forms/docFields'

export type Acceptance = Pick<
  AcceptanceRecord,
  'id' | 'projectId' | 'tenantId' | 'taskId' | 'task' | 'description' | 'allPic' | 'visible' | 'checkItems'
> &
  Partial<Pick<AcceptanceRecord, 'status'>>

interface Context<Points> extends Pick<FieldContext, 'mode'> {
  /** How the checked points are drawn. */
  points: Points
  /** Missing where the node stands fast. */
  chooseNode?: () => unknown
}

export function acceptanceFields<Points extends { is: 'part' | 'slot' }>(
  { taskId, task, allPic }: Acceptance,
  { mode, points, chooseNode }: Context<Points>,
): (DocField<Acceptance> | Points | false)[] {
  const isApproved = mode === 'approve'
  // A task without this setting counts as 0, no signature. A value other than 0 also locks the
  // visibility row at the end.
  const mustSign = task?.customerConfirm ?? 0
  return [
    {
      is: 'pick',
      label: '验收节点任务',
      required: '请选择验收节点',
      text: task?.name,
      code: taskId,
      disabled: !chooseNode,
      pick: () => chooseNode?.(),
    },
    {
      is: 'text',
      label: '验收说明',
      note: '（验收报告客户可见，请规范录入）',
      key: 'description',
      placeholder: '请输入验收说明',
      max: 500,
    },
    isApproved && !!allPic && { is: 'line', label: '全景图链接', value: allPic },
    points,
    !isApproved && { is: 'panorama', label: '全景图', key: 'allPic', placeholder: '请输入您要展示的720全景地址' },
    { is: 'radio', label: '需要客户签字确认', value: mustSign, options: customerSignatureNeed },
    { is: 'radio', label: '给不给客户看', key: 'visible', options: customerCanViewNumber, disabled: !!mustSign },
  ]
}
