/*
 * Builds the form for postponing a site's schedule and keeps its explanation in step with the days
 * and the reason. The pick field writes the chosen node or task straight into the document, while
 * the other inputs are bound by key. After an edit `explainDelay` compares the document with its
 * earlier state to renew the letter.
 */
import { customerCanViewNumber, customerSignatureNeed } from '@/api/options'
import type { PostponeRequest } from '@/api/siteRecord'
import type { DocFields, FieldContext } from '../forms/docFields'
import { pickNodes } from '../site/siteForm'
import { followLetter } from './letter'

export const DELAY_REASONS = 'root_erp_delay_reason_type'

const RULES = [
  { value: 1, label: '整体延期', hint: '延期前置节点任务后，后续节点任务会相应延期相同天数' },
  { value: 2, label: '单节点任务延期', hint: '仅调整选中的节点/任务的工期，其他节点任务不受影响' },
]

export type Postponement = Omit<PostponeRequest, 'createTime' | 'creator' | 'creatorId'>

/**
 * A task is chosen together with its parent node, a node alone.
 */
async function chooseItem(doc: Postponement) {
  const { projectId, taskId, nodeId } = doc
  // The task goes first because it is the more exact choice; the node counts only when `taskId` is
  // empty.
  const params = { title: '延期节点', projectId, checkedIds: taskId || nodeId, single: 'yes', completeSelect: 'yes' }
  const [item] = (await pickNodes(params)) ?? []
  // No result or an empty one leaves the former choice untouched.
  if (!item) return
  const { id, name, parentId = '', parentName } = item
  // A parent name marks the item as a task. Both branches set all four properties: picking node
  // 'paint' after task 'tiles' must also blank `taskId` and `taskInfo`, since `Object.assign`
  // keeps whatever it isn't given.
  const chosen = parentName
    ? { taskId: id, taskInfo: { name }, nodeId: parentId, nodeInfo: { name: parentName } }
    : { taskId: '', taskInfo: undefined, nodeId: id, nodeInfo: { name } }
  Object.assign(doc, chosen)
}

export const postponementFields = (
  doc: Postponement,
  { mode, config, dictionary }: FieldContext,
): DocFields<Postponement> => [
  {
    is: 'pick',
    label: '延期节点任务',
    required: true,
    text: [doc.nodeInfo?.name, doc.taskInfo?.name].filter(Boolean).join(' --- '),
    code: doc.nodeId,
    pick: () => chooseItem(doc),
  },
  {
    is: 'radio',
    label: '延期规则',
    required: true,
    key: 'delayType',
    options: RULES,
    hint: RULES.find(({ value }) => value === doc.delayType)?.hint,
  },
  {
    is: 'number',
    label: '延期天数',
    required: true,
    key: 'delayDay',
    whole: true,
    max: 3,
    unit: '天',
    placeholder: '请输入延期天数',
  },
  {
    is: 'choice',
    label: '延期原因',
    required: true,
    key: 'delayReason',
    // Kept in words.
    options: dictionary(DELAY_REASONS).map(({ label }) => ({ label, value: label })),
  },
  { is: 'text', label: '延期说明', required: true, key: 'content', placeholder: '输入延期说明', max: 300 },
  { is: 'files', label: '图片', key: 'attachmentList' },
  (mode === 'approve' || !!config?.enableStatus) && {
    is: 'radio',
    label: '需要客户签字确认',
    value: config?.customerConfirmSignature,
    options: customerSignatureNeed,
  },
  {
    is: 'radio',
    label: '给不给客户看',
    key: 'visible',
    options: customerCanViewNumber,
    disabled: !!config?.customerConfirmSignature,
  },
]

/** The explanation for the owner names the days and the reason; empty until both are known. */
const delayLetter = ({ delayDay, delayReason }: Postponement) =>
  delayDay && delayReason ? `尊敬的业主，因${delayReason}，您家项目将会延期${delayDay}天竣工` : ''

export function explainDelay(doc: Postponement, edited: string, before: Postponement) {
  // Edits to other fields must not touch the explanation.
  if (!['delayDay', 'delayReason'].includes(edited)) return
  doc.content = followLetter(doc.content, [delayLetter(before)], delayLetter(doc))
}
