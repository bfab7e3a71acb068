/*
 * Translates a node or task into the flat values of its form and back, and describes the fields of
 * that form. Lists travel as comma-joined codes in between, and the owner's two flags share one
 * such string. The type decides whether the acceptance fields are shown and whether the flags are
 * written back.
 */
import type { CheckTemplate, ProjectTask } from '@/api/plan'
import { trueOrFalse } from '@/api/options'
import type { DictItem } from '@/api/dictionary'
import type { DocFields } from '@/composables/forms/docFields'
import { offered } from '@/composables/forms/useDictionaries'
import { splitCodes } from '@/core/format'
import { ACCEPTANCE, TASK_TYPES } from '@/core/plan/taskTypes'

/** What describes a node or a task, as its form holds it. */
export interface TaskForm extends Pick<ProjectTask, 'nodeType' | 'name' | 'type' | 'checkTemplateId' | 'remark'> {
  notice: boolean
  /** Posts and parts of the owner, joined by ",". */
  posts: string
  /**
   * Holds the keys from OWNER_PARTS whose flag is 1, for example "customerConfirm".
   */
  owner: string
}

/** What the user chooses from. */
export interface TaskChoices {
  nodeTypes: DictItem[]
  posts: DictItem[]
  checkTemplates: CheckTemplate[]
}

/**
 * The values are property names of ProjectTask as well as option codes, so toForm and fromForm can
 * use them as keys.
 */
const OWNER_PARTS = [
  { label: '业主确认', value: 'customerConfirm' },
  { label: '业主评价', value: 'customerEvaluation' },
] as const

export function toForm(item: ProjectTask): TaskForm {
  const { nodeType, name, type, checkTemplateId, remark, notice = false, postIdList = [] } = item
  const owner = OWNER_PARTS.flatMap(({ value }) => (item[value] === 1 ? value : [])).join()
  return { nodeType, name, type, checkTemplateId, remark, notice, posts: postIdList.join(), owner }
}

/** The server knows posts by numbers. */
const toPost = (code: string) => (Number.isNaN(Number(code)) ? code : Number(code))

/**
 * For an acceptance both flags are written, so an unticked part becomes 0 instead of being left
 * out. For other types neither appears in the result.
 */
export function fromForm({ posts, owner, ...fields }: TaskForm): Partial<ProjectTask> {
  // With owner "customerConfirm" this gives customerConfirm 1 and customerEvaluation 0.
  const asked = OWNER_PARTS.map(({ value }) => [value, Number(splitCodes(owner).includes(value))])
  return {
    ...fields,
    postIdList: splitCodes(posts).map(toPost),
    ...(fields.type === ACCEPTANCE && Object.fromEntries(asked)),
  }
}

/**
 * Object keys are strings, so the values are turned back into numbers to match an item's type.
 */
const types = Object.entries(TASK_TYPES).map(([value, { label = '' } = {}]) => ({ label, value: Number(value) }))

/**
 * Entries that don't apply are false rather than absent. It has to be called again when the type
 * changes, since the acceptance fields depend on it.
 */
export function taskFields({ type, nodeType }: TaskForm, isNode: boolean, choices: TaskChoices): DocFields<TaskForm> {
  const kind = isNode ? '节点' : '任务'
  const isAcceptance = type === ACCEPTANCE
  const checkTemplates = choices.checkTemplates.map(({ id, name }) => ({ label: name, value: id }))
  const required = true
  return [
    isNode && {
      is: 'choice',
      label: '施工节点类型',
      key: 'nodeType',
      placeholder: '请选择节点类型',
      options: offered(choices.nodeTypes, nodeType),
      required: '请选择节点类型',
    },
    { is: 'line', label: `${kind}名称`, key: 'name', max: 10, placeholder: `请输入${kind}名称`, required },
    { is: 'choice', label: `${kind}类型`, key: 'type', placeholder: `请选择${kind}类型`, options: types, required },
    isAcceptance && {
      is: 'choice',
      label: '关联验收模板',
      key: 'checkTemplateId',
      placeholder: '请选择验收模板',
      options: checkTemplates,
      required: '请选择验收模板',
    },
    isAcceptance && { is: 'several', label: '验收配置', key: 'owner', options: [...OWNER_PARTS] },
    { is: 'radio', label: '是否生成待办', key: 'notice', options: trueOrFalse },
    { is: 'several', label: '责任岗位', key: 'posts', options: choices.posts, required },
    { is: 'text', label: '施工说明', key: 'remark', max: 300, placeholder: '请输入施工说明' },
  ]
}
