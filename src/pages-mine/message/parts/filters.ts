/*
 * Describes the filters of the message list as data: the query field each one sets, its label and
 * its options.
 */
import type { MessagePageQuery } from '@/api/message'

export type MessageFilters = Pick<MessagePageQuery, 'msgStatus' | 'title'>

interface MessageFilter {
  key: keyof MessageFilters
  /** Shown while nothing is filtered. */
  label: string
  options: { text: string; value: string }[]
}

const ALL = { text: '全部', value: '' }
/**
 * Each word is both the text and the value of its option, so rewording one also changes the value
 * of the filter.
 */
const TYPES = ['通知', '提醒', '审核', '设备离线', '设备续费']

export const FILTERS: MessageFilter[] = [
  {
    key: 'msgStatus',
    label: '消息状态',
    options: [ALL, { text: '未读', value: 'NEW' }, { text: '已读', value: 'READ' }],
  },
  { key: 'title', label: '消息类型', options: [ALL, ...TYPES.map((type) => ({ text: type, value: type }))] },
]
