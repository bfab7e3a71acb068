import { reactive, ref, watch } from 'vue'
import type { UploadedFile } from '@/api/file'
import type { ProjectFeedRecord } from '@/api/siteRecord'
import { envConfig } from '@/core/config'
import { copyText } from '@/core/device'
import { askUser, withOverlay } from '@/core/feedback'
import type { PageParams } from '@/core/navigation'
import { buildOssUrl, isImageUrl } from '@/core/oss'
import type { ApiResponse, PageResult } from '@/core/rest'
import type { RouteName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { useAppEvent, type AppEvents } from '../page/appEvents'
import { defaultThemeImage } from '../record/projectPanels'
import { openForSite, useSiteContext } from '../record/recordContext'
import type { FeedKind } from './siteForm'
import { usePagedList, type PageRequest } from '../lists/usePagedList'
import type { ShareData } from '../share/useShare'

/** What the feed shows of a record, whatever the server calls it. */
export interface FeedEntry {
  post?: string
  isDraft?: boolean
  customerSees: boolean
  /** Names of the plan's nodes and tasks that the record is about. */
  tags: string[]
  text: string
  files: UploadedFile[]
  /** The owner has still to sign. */
  awaitsSignature?: boolean
  /** The card that customers get: its title, and what its page is told besides the record's site and kind. */
  card: ShareData
}

/** One kind of site record: where its records come from, how they read, and what may be done with them. */
export interface SiteFeedDefinition<Record extends ProjectFeedRecord> {
  kind: FeedKind
  /** Raised when a record of the kind has been saved. */
  refreshOn: keyof AppEvents
  fetch: (query: { projectId: string } & PageRequest) => Promise<ApiResponse<PageResult<Record>>>
  remove: (query: { id: string }) => Promise<ApiResponse>
  describe: (record: Record) => FeedEntry
  form: (record: Record) => [RouteName, PageParams]
  /** Left out, a record may be shared and deleted without an open approval, and edited … */
  mayShare?: (record: Record) => boolean
  mayDelete?: (record: Record) => boolean
  /** … when it never had one; administrators may edit passed ones too. */
  mayEdit?: (record: Record, isAdministrator: boolean) => boolean
}

const PAGE_SIZE = 20
const POSTER_WIDTH = 720

const isSettled = (record: ProjectFeedRecord) => !record.processInstanceId || record.auditStatus === 'pass'

/** The records of one kind on the page of their site. */
export function useSiteFeed<Record extends ProjectFeedRecord>(definition: SiteFeedDefinition<Record>) {
  const { kind, fetch, describe, mayShare = isSettled, mayDelete = isSettled } = definition
  const { mayEdit = (record, isAdministrator) => isSettled(record) && (!record.processInstanceId || isAdministrator) } =
    definition
  const context = useSiteContext()
  const user = useUserStore()

  const list = usePagedList({ fetch, query: () => ({ projectId: context.projectId }), pageSize: PAGE_SIZE })
  watch(
    () => context.projectId,
    (projectId) => projectId && void list.reload(),
    { immediate: true },
  )
  useAppEvent(definition.refreshOn, () => void list.refresh())

  const isAdministrator = () => user.userInfo?.position?.type === 'SystemAdministrator'
  const isOperable = (record: Record) =>
    context.operable &&
    context.platform === 'B' &&
    (record.creatorId === user.userInfo?.id || context.can('editOthersBroadcast'))

  function edit(record: Record) {
    const [route, params] = definition.form(record)
    return openForSite(context, route, { from: 'project-detail', projectId: context.projectId, ...params })
  }

  async function remove({ id }: Record) {
    const content = '删除后不可恢复，是否删除？'
    if (!(await askUser({ title: '温馨提示', content, confirmText: '删除' }))) return
    const reply = await withOverlay(() => definition.remove({ id })).catch(() => null)
    if (reply?.status) await list.refresh()
  }

  const copy = ({ tags, text }: FeedEntry) =>
    copyText({
      text: `${tags.map((tag) => `#${tag}`).join(' ')} ${text}`,
      successTips: '复制文案成功，立即黏贴到微信发送给客户吧！',
      failTips: '复制文案失败',
    })

  /** What the share panel is open for. */
  const shared = ref<{ data: ShareData; themeImage: string }>()

  /** Shares the site's page with the record, or another page of the customers' mini program. */
  function share({ files, card }: Pick<FeedEntry, 'files' | 'card'>) {
    const path = files[0]?.path
    const picture = path && isImageUrl(path) ? path : ''
    shared.value = {
      data: {
        path: 'pages-project/project-detail/index',
        id: context.projectId,
        momentType: kind,
        name: context.project.houseProjectName ?? '',
        image: picture || `${envConfig.ossUrl}/VELK/images/project/${kind}_share_cover.jpg`,
        ...card,
      },
      themeImage: picture ? buildOssUrl({ path: picture, process: POSTER_WIDTH }) : defaultThemeImage,
    }
  }

  return reactive({
    list,
    shared,
    describe,
    mayShare,
    mayEdit: (record: Record) => isOperable(record) && mayEdit(record, isAdministrator()),
    mayDelete: (record: Record) => isOperable(record) && mayDelete(record),
    edit,
    remove,
    copy,
    share,
  })
}
