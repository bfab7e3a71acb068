/*
 * Builds the label types with their values, and an initially empty map for the labels that records
 * are given.
 */
import type { LabelRelation, LabelType } from '../../src/api/label.ts'
import { collection } from '../database.ts'

const KINDS = {
  居住习惯: '养宠物, 经常做饭, 居家办公, 喜欢泡澡, 常有客人',
  家庭成员: '有老人, 有幼儿, 二胎家庭, 独居',
  收纳需求: '衣物较多, 书籍较多, 大量鞋帽, 需要储物间',
  特别关注: '环保等级, 隔音降噪, 防水防潮, 无障碍设计',
}

export const labelTypes = Object.entries(KINDS).map(([name, values], kind): LabelType => {
  // Ids come from places in KINDS: 养宠物 is label_1_1, so reordering changes what stored ids mean.
  const pid = `label_${kind + 1}`
  return {
    id: pid,
    name,
    labelValueList: values.split(', ').map((value, index) => ({ id: `${pid}_${index + 1}`, name: value, pid })),
  }
})

/** By the ids of the records that have them. */
export const labelRelations = collection('labelRelations', () => new Map<string, LabelRelation[]>())
