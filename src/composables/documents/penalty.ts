/*
 * Describes the form of a penalty ticket. The caller supplies the nodes to choose from and the
 * function that picks the receivers; the form shows the receivers as the text made by `namesOf`.
 */
import type { PenaltyForm } from '@/api/siteRecord'
import type { KitOption } from '@/core/kit'
import type { DocFields } from '../forms/docFields'

interface Context {
  categories: KitOption<string>[]
  chooseReceivers: () => unknown
}

/**
 * Gives an empty string when there are no receivers; a missing list counts as empty, but null
 * would fail.
 */
export const namesOf = ({ receiverList = [] }: Pick<PenaltyForm, 'receiverList'>, separator: string) =>
  receiverList.map(({ receiverName }) => receiverName).join(separator)

export const penaltyFields = (
  ticket: PenaltyForm,
  { categories, chooseReceivers }: Context,
): DocFields<PenaltyForm> => [
  { is: 'choice', label: '选择节点', required: '请选择罚单节点', key: 'nodeMaterial', options: categories },
  { is: 'number', label: '罚单金额', required: true, key: 'price', unit: '元', placeholder: '请输入处罚金额' },
  { is: 'text', label: '罚单内容', key: 'content', placeholder: '请输入罚单内容', max: 500 },
  { is: 'files', label: '图片/视频', key: 'attachments', accept: 'media' },
  { is: 'pick', label: '罚单对象', required: true, text: namesOf(ticket, ','), pick: chooseReceivers },
]
