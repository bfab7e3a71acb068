/*
 * Turns a stored case article into what its page displays. readDesignCase parses the content,
 * picks out the design module and derives the slides, the introduction and the spaces from both.
 * Stored keys become addresses on the way, and absent parts turn into empty lists or strings.
 */
import type { GuideCase } from '@/api/content'
import { readArticleContent } from '@/composables/content/articles'
import { buildOssUrl, isImageUrl, isVideoUrl } from '@/core/oss'

interface StoredFile {
  ossKey?: string
}

interface DesignModule {
  caseModuleTypeCode?: string
  caseIntroduction?: string
  caseIntroductionList?: { imageList?: StoredFile[]; desc?: string }[]
  spaceList?: {
    spaceName?: string
    spaceImageList?: { coverImage?: StoredFile }[]
    spaceImageDescList?: { imageList?: StoredFile[]; desc?: string }[]
  }[]
}

interface CaseContent {
  videoCoverImage?: StoredFile[]
  loopImageList?: StoredFile[]
  fullViewUrl?: string
  moduleList?: DesignModule[]
}

export const MEDIA_KINDS = { panorama: '720', image: '图片', video: '视频' }
export type MediaKind = keyof typeof MEDIA_KINDS

export interface CaseMedia {
  kind: MediaKind
  /** Where the picture or the video is; of a panorama, what stands for it. */
  address: string
}

/** A case as it is told: first in pictures that slide by, then space by space. */
export interface DesignCase {
  media: CaseMedia[]
  poster: string
  panorama: string
  introduction: { addresses: string[]; text: string }[]
  spaces: { name: string; covers: string[]; notes: { addresses: string[]; text: string }[] }[]
}

/**
 * Limits only the list that includes borrowed pictures; a case with ten pictures of its own keeps
 * all ten.
 */
const MOST_MEDIA = 8
const PICTURES_OF_A_SPACE = 2

/**
 * The options depend on the kind of file: a video key gets isDefault, any other key gets process
 * 720.
 */
const addressOf = (path = '') =>
  buildOssUrl({ path, isKova: true, ...(isVideoUrl(path) ? { isDefault: true } : { process: 720 }) })
/**
 * Files without a key drop out, because flatMap flattens the empty array to nothing.
 */
const addressesOf = (files: StoredFile[] = []) => files.flatMap(({ ossKey }) => (ossKey ? addressOf(ossKey) : []))
/**
 * Undefined means neither picture nor video, and the caller then leaves the file out.
 */
const kindOf = (key: string): MediaKind | undefined =>
  isImageUrl(key) ? 'image' : isVideoUrl(key) ? 'video' : undefined

const noteOf = ({ imageList, desc = '' }: { imageList?: StoredFile[]; desc?: string }) => ({
  addresses: addressesOf(imageList),
  text: desc,
})

export function readDesignCase(article: GuideCase): DesignCase {
  // An empty content falls back to that of the raw record. The cast checks nothing, which is why
  // the fields are optional and each is read with a fallback.
  const content = readArticleContent({ content: article.content || article.raw?.content }) as CaseContent
  const design = content.moduleList?.find(({ caseModuleTypeCode }) => caseModuleTypeCode === 'DesignEffect')
  const spaces = (design?.spaceList ?? []).map((space) => ({
    name: space.spaceName ?? '',
    covers: addressesOf(space.spaceImageList?.map(({ coverImage }) => coverImage ?? {})),
    notes: (space.spaceImageDescList ?? []).map(noteOf),
  }))
  const panorama = content.fullViewUrl ?? ''
  const own = (content.loopImageList ?? []).flatMap(({ ossKey = '' }): CaseMedia[] => {
    const kind = kindOf(ossKey)
    return kind ? [{ kind, address: addressOf(ossKey) }] : []
  })
  // The panorama comes first and is represented by the cover image; its own address is returned
  // separately.
  const all: CaseMedia[] = [
    ...(panorama ? [{ kind: 'panorama' as const, address: addressOf(article.coverImage) }] : []),
    ...own,
  ]
  // Taking at most two per space lets several spaces appear: spaces with 3, 1 and 4 covers lend 2
  // + 1 + 2 = 5 pictures.
  const borrowed = spaces.flatMap(({ covers }) =>
    covers.slice(0, PICTURES_OF_A_SPACE).map((address): CaseMedia => ({ kind: 'image', address })),
  )
  // The operator || also passes over empty strings, so a blank description doesn't hide the next
  // text.
  const text = article.description || design?.caseIntroduction || article.caseIntroduction || article.remark
  // What counts is a picture of its own: a case with nothing but videos still borrows.
  return {
    media:
      own.some(({ kind }) => kind === 'image') || !borrowed.length ? all : [...all, ...borrowed].slice(0, MOST_MEDIA),
    poster: addressOf(content.videoCoverImage?.[0]?.ossKey),
    panorama,
    introduction: [...(design?.caseIntroductionList ?? []).map(noteOf), ...(text ? [{ addresses: [], text }] : [])],
    spaces,
  }
}
