/*
 * Turns a stored broadcast into the shape its form edits, then lists the rows for it.
 * `toBroadcast` has to run first, because the rows bind to the `complete` flag it derives from
 * each task's status. The names of the tasks are joined once and serve both as the text of the
 * picker and as the subject of the uploaded media. Without `chooseTasks` the picker and the
 * completion switches are locked together.
 */
import { customerCanViewNumber, trueOrFalse } from '@/api/options'
import type { BroadcastRecord } from '@/api/siteRecord'
import { FINISHED } from '@/core/plan/types'
import type { DocFields, FieldContext } from '../forms/docFields'

export type Broadcast = Pick<
  BroadcastRecord,
  'id' | 'projectId' | 'content' | 'visible' | 'status' | 'attachmentList'
> & {
  broadcastItems: { id: string; name?: string; complete: boolean }[]
}

/**
 * A record without tasks gets an empty list. An item whose status equals `FINISHED` becomes
 * `complete: true`, and one with another status or none becomes `false`.
 */
export const toBroadcast = ({ broadcastItems = [], ...record }: BroadcastRecord): Broadcast => ({
  ...record,
  broadcastItems: broadcastItems.map(({ id, name, status }) => ({ id, name, complete: status === FINISHED })),
})

interface Context extends Pick<FieldContext, 'mode'> {
  /** How many pictures the company asks for, in words. */
  uploadTip: string
  /** Missing where the tasks stand fast. */
  chooseTasks?: () => unknown
  /** The task is a to-do of the user's, who reports that it is done. */
  isTodo?: boolean
}

export function broadcastFields(
  { broadcastItems }: Broadcast,
  { mode, uploadTip, chooseTasks, isTodo }: Context,
): DocFields<Broadcast> {
  const tasks = broadcastItems.map(({ name }) => name).join('、')
  return [
    {
      is: 'pick',
      label: mode === 'approve' ? '播报节点任务' : '播报节点',
      required: '请选择播报节点任务',
      text: tasks,
      disabled: !chooseTasks,
      pick: () => chooseTasks?.(),
    },
    !isTodo && {
      is: 'list',
      key: 'broadcastItems',
      fields: ({ name = '' }) => [
        { is: 'radio', label: `${name}是否完工`, key: 'complete', options: trueOrFalse, disabled: !chooseTasks },
      ],
    },
    { is: 'text', label: '播报内容', key: 'content', placeholder: '请输入播报内容', max: 500 },
    {
      is: 'files',
      label: '现场图片/视频',
      key: 'attachmentList',
      accept: 'media',
      watermark: 'broadcast',
      about: tasks,
      hint: uploadTip && `注：${uploadTip}`,
    },
    { is: 'radio', label: '给不给客户看', key: 'visible', options: customerCanViewNumber },
  ]
}
