import type { ProjectFeedRecord } from '@/api/siteRecord'
import { copyText } from '@/core/device'
import { askUser, withOverlay } from '@/core/feedback'
import type { PageParams } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'
import type { RouteName } from '@/core/routes'
import { emitAppEvent } from '../page/appEvents'
import type { FeedAction } from './useSiteFeed'

/* What most kinds of site record can do. Each kind says itself for which of its records. */

type Shown<Record> = FeedAction<Record>['show']

/** No approval is open, and none has ended with a "no". */
export const isSettled = ({ processInstanceId, auditStatus }: ProjectFeedRecord) =>
  !processInstanceId || auditStatus === 'pass'

export const sharing = <Record>(show: Shown<Record>): FeedAction<Record> => ({
  // The owner signs on the page that is shared with him.
  text: ({ awaitsSignature }) => (awaitsSignature ? '发起签字' : '转发到微信'),
  show,
  run: (_record, { share }, entry) => share(entry),
})

/** The names of the plan's nodes as some records have them, separated by blanks. */
export const nodesIn = (taskName = '') => taskName.split(/\s+/).filter(Boolean)

export const toTags = (tags: string[]) => tags.map((tag) => `#${tag}`).join(' ')

export const copying = <Record>(show: Shown<Record>): FeedAction<Record> => ({
  text: '复制文案',
  show,
  run: (_record, _tools, { tags, text, copy = `${toTags(tags)} ${text}` }) =>
    copyText({
      text: copy.trim(),
      successTips: '复制文案成功，立即黏贴到微信发送给客户吧！',
      failTips: '复制文案失败',
    }),
})

export const editing = <Record>(
  route: RouteName,
  params: (record: Record) => PageParams,
  show: Shown<Record>,
): FeedAction<Record> => ({
  text: '编辑',
  icon: 'xiugai',
  show,
  run: (record, { openForm }) => openForm(route, params(record)),
})

export const deleting = <Record extends ProjectFeedRecord>(
  call: (query: { id: string }) => Promise<ApiResponse>,
  show: Shown<Record>,
): FeedAction<Record> => ({
  text: '删除',
  icon: 'shanchu',
  show,
  async run({ id }, { refresh }) {
    const content = '删除后不可恢复，是否删除？'
    if (!(await askUser({ title: '温馨提示', content, confirmText: '删除' }))) return
    const reply = await withOverlay(() => call({ id })).catch(() => null)
    // A refusal too: another phone has changed the record.
    if (reply) await refresh()
    // What the record had finished is to be done again.
    if (reply?.status) {
      emitAppEvent('refreshTaskList')
      emitAppEvent('fresh-todo')
    }
  },
})
