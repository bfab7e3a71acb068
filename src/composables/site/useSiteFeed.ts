import { reactive, ref, watch } from 'vue'
import type { AuditStatus } from '@/api/approval'
import type { UploadedFile } from '@/api/file'
import type { ProjectFeedRecord, SiteRecordQuery } from '@/api/siteRecord'
import { envConfig } from '@/core/config'
import type { InfoRow } from '@/core/kit'
import { push, type PageParams } from '@/core/navigation'
import { isImageUrl } from '@/core/oss'
import type { ApiResponse, PageResult } from '@/core/rest'
import type { RouteName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { usePagedList, type PageRequest } from '../lists/usePagedList'
import type { AppEvents } from '../page/appEvents'
import { useFresh } from '../page/useFresh'
import { useRecordContext } from '../record/recordContext'
import type { ShareData } from '../share/useShare'
import type { FeedKind } from './recordKinds'
import { recordShare } from './siteShare'
import { FEED_PAGE, useEarlyFeed } from './useEarlyFeed'

/** What the feed shows of a record, whatever the server calls it. */
export interface FeedEntry {
  post?: string
  isDraft?: boolean
  /** Left out for kinds that no customer ever sees. */
  customerSees?: boolean
  /** How far the approval has got; left out where the panel shows that itself. */
  stamp?: AuditStatus | 'draft' | ''
  /** Names of the plan's nodes and tasks that the record is about. */
  tags: string[]
  lines?: InfoRow[]
  text: string
  /** Copied for the customer, where that isn't the tags and the text. */
  copy?: string
  files: UploadedFile[]
  signature?: { path: string; createTime?: number } | null
  /** The owner has still to sign. */
  awaitsSignature?: boolean
  /** The card that customers get: its title, and what its page is told besides the record's site and kind. */
  card: ShareData
  /** The card's picture where the record has none, when it isn't called like the kind. */
  cover?: string
  /** Where that picture lies, when it isn't in the bucket of the app's environment. */
  coverBucket?: string
}

/** What the user may do with a record, whatever its state. */
export interface FeedRights {
  /** On a page on which the site can be worked with. */
  isOpen: boolean
  isAuthor: boolean
  /** The author, and whoever may edit what others have written. */
  mayChange: boolean
  isAdministrator: boolean
}

/** What an action can do besides calling the server. */
export interface FeedTools {
  refresh: () => unknown
  /** Opens a form for the feed's site. */
  openForm: (route: RouteName, params: PageParams) => unknown
  /** Shares the site's page with the record, or another page of the customers' mini program. */
  share: (entry: Pick<FeedEntry, 'files' | 'card' | 'cover' | 'coverBucket'>) => void
}

/** What says who wrote a record, and when. */
export type Written = Partial<ProjectFeedRecord> & Pick<ProjectFeedRecord, 'creator' | 'createTime'>

export interface FeedAction<Record> {
  text: string | ((entry: FeedEntry) => string)
  /** Drawn in place of the text, at the end of the line. */
  icon?: string
  show: (record: Record, rights: FeedRights) => boolean
  run: (record: Record, tools: FeedTools, entry: FeedEntry) => unknown
}

/** How the records of a kind read, and what may be done with them. */
interface FeedReading<Record> {
  describe: (record: Record) => FeedEntry
  actions?: FeedAction<Record>[]
}

/** The same for the cards that show them. */
export interface FeedCards<Record> {
  describe: (record: Record) => FeedEntry
  /** What can be done with a record, each ready to be tapped. */
  actionsOn: (record: Record, entry: FeedEntry) => { text: string; icon?: string; tap: () => unknown }[]
}

/** One kind of site record, and where its records come from. */
export interface SiteFeedDefinition<Record extends ProjectFeedRecord> extends FeedReading<Record> {
  kind: FeedKind
  /** Raised when a record of the kind has been saved. */
  refreshOn: keyof AppEvents
  fetch: (query: { projectId: string } & PageRequest) => Promise<ApiResponse<PageResult<Record>>>
  /** Leaves the records that the customer may see, for kinds that have others too. */
  forCustomers?: Partial<SiteRecordQuery>
  /** The same for what no query tells apart. */
  isForCustomers?: (record: Record) => boolean
  /** All that can be done with a record in the office's console. */
  consoleActions?: FeedAction<Record>[]
}

/** The records of one kind on the page of their site. */
export function useSiteFeed<Record extends ProjectFeedRecord>(definition: SiteFeedDefinition<Record>) {
  const { kind, refreshOn, fetch, forCustomers, isForCustomers } = definition
  const context = useRecordContext()
  const user = useUserStore()

  const filter = context.inConsole && forCustomers
  const early = useEarlyFeed()
  const list = usePagedList({
    fetch: (query) => early.takeOr(kind, () => fetch(query)),
    query: () => ({ projectId: context.projectId, ...filter }),
    pageSize: FEED_PAGE,
    isShown: context.inConsole ? isForCustomers : undefined,
  })
  watch(
    () => context.projectId,
    (projectId) => projectId && void list.reload(),
    { immediate: true },
  )
  useFresh(list, refreshOn)

  function rightsOn({ creatorId }: Written): FeedRights {
    const isOpen = context.operable && context.platform === 'B'
    const isAuthor = isOpen && creatorId === user.userInfo?.id
    return {
      isOpen,
      isAuthor,
      mayChange: isAuthor || (isOpen && context.can('editOthersBroadcast')),
      isAdministrator: user.userInfo?.position?.type === 'SystemAdministrator',
    }
  }

  /** What the share panel is open for. */
  const shared = ref<ReturnType<typeof recordShare>>()

  const tools: FeedTools = {
    refresh: () => list.refresh(),
    openForm(route, params) {
      const { projectId, customerId, tableType } = context
      return push(route, { from: 'project-detail', projectId, customerId, tableType, ...params })
    },
    share({ files, card, cover = kind, coverBucket = envConfig.ossUrl }) {
      const path = files[0]?.path
      shared.value = recordShare(
        { id: context.projectId, momentType: kind, name: context.project?.houseProjectName ?? '', ...card },
        `${coverBucket}/VELK/images/project/${cover}_share_cover.jpg`,
        isImageUrl(path) ? path : '',
      )
    },
  }

  /** Also for what the feed's records hold. */
  const cardsFor = <Record extends Written>({ describe, actions = [] }: FeedReading<Record>): FeedCards<Record> => ({
    describe,
    actionsOn(record, entry) {
      const rights = rightsOn(record)
      return actions
        .filter(({ show }) => show(record, rights))
        .map(({ text, icon, run }) => ({
          text: typeof text === 'string' ? text : text(entry),
          icon,
          tap: () => run(record, tools, entry),
        }))
    },
  })

  /** Where all records have passed, and all may be seen by the customer, none has to say so. */
  const unmarked = filter && { stamp: '' as const, customerSees: undefined }
  const inConsole: FeedReading<Record> = {
    describe: (record) => ({ ...definition.describe(record), signature: undefined, ...unmarked }),
    actions: definition.consoleActions,
  }

  return reactive({ list, shared, cardsFor, ...cardsFor(context.inConsole ? inConsole : definition) })
}

export type SiteFeed<Record extends ProjectFeedRecord> = ReturnType<typeof useSiteFeed<Record>>
