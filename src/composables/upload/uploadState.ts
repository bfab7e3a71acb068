import { onUnmounted } from 'vue'
import { currentPage, type PageEntry } from '@/core/navigation'
import type { UploadEntry } from './uploadEntries'
import { usePage } from '../page/usePage'

interface ShownList {
  page: PageEntry
  entries: () => UploadEntry[]
}

const lists = new Set<ShownList>()

/** Lets the forms of the component's page know what becomes of these files. */
export function announceUploads(entries: ShownList['entries']) {
  const list = { page: usePage(), entries }
  lists.add(list)
  onUnmounted(() => lists.delete(list))
}

/** Whether a list that can be edited holds the file. */
export const isListed = (entry: UploadEntry) => [...lists].some(({ entries }) => entries().includes(entry))

const filesOn = (shown = currentPage()) =>
  [...lists].filter(({ page }) => page === shown).flatMap(({ entries }) => entries())

const running = (page?: PageEntry) => filesOn(page).filter(({ status }) => status === 'loading')

/** On the page on top, unless told which. */
export const isUploading = (page?: PageEntry) => running(page).length > 0

/** Resolves as soon as no file of the page on top is on its way; the page's own lists are complete then. */
export async function pendingUploads() {
  while (isUploading()) await Promise.all(running().map(({ transfer }) => transfer))
}

/** What keeps the page from being saved, or an empty text. */
export const uploadProblem = (page?: PageEntry) =>
  filesOn(page).some(({ status }) => status === 'fail') ? '有文件上传失败，请点击重试或删除后再提交' : ''

/** Resolves as soon as all of them are stored, or one has failed: the page can't be saved without it. */
export async function uploadsForSaving() {
  while (isUploading() && !uploadProblem()) await Promise.race(running().map(({ transfer }) => transfer))
}
