import { onUnmounted, ref, shallowRef } from 'vue'
import { feedback, showToast, withOverlay, wordsOf } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'
import { isUploading, uploadProblem, uploadsForSaving } from '../upload/uploadState'
import { useBackToClose } from '../page/useBackToClose'

/** What must hold before something is sent, what the user hears if it doesn't, and the label of the field to look at. */
export type Check = [passed: unknown, text: string, field?: string]

interface SubmitOptions<T> {
  /** Brings in order what has been typed, before it is looked at. */
  settle?: () => void
  /** In order; the text of the first that fails is shown, and nothing is sent. */
  checks?: () => Check[]
  /** Hears of the check that has failed: of its field, where it names one, else of its text. */
  onProblem?: (about: string) => void
  /** Gathers what is sent besides; false ends the attempt. */
  prepare?: () => Promise<boolean>
  /** A last question to the user or the server; false ends the attempt. */
  confirm?: () => Promise<boolean>
  /**
   * What is sent, as the user has it. Without an answer it may have arrived: sent again without a change it is not
   * confirmed anew, where it would stand in its own way.
   */
  content?: () => unknown
  send: (again: boolean) => Promise<ApiResponse<T>>
  /** Lets the user have their way in spite of a refusal: true sends once more, false ends the attempt. */
  overrule?: (refusal: ApiResponse<T>) => Promise<boolean | undefined>
  /** Stands in the overlay meanwhile. */
  sendingText?: string
  /** Shown before `done` runs. */
  okToast?: string
  okMs?: number
  done?: (data: T | undefined, message?: string) => unknown
  /** For calls that show no message of their own: used when there is none. */
  failText?: string
}

/** Sends a form: checks, files on their way, one attempt at a time, the overlay, the toast, and what follows. */
export function useSubmit<T>(options: SubmitOptions<T>) {
  const busy = ref(false)
  const isSending = ref(false)
  const endToast = shallowRef<() => void>()
  let isLeft = false
  let unanswered: string | undefined
  const content = () => options.content && JSON.stringify(options.content())

  /** Whether it has been sent as it stands, without an answer. What has been changed is another one, also when changed back. */
  function isUnanswered() {
    if (unanswered !== content()) unanswered = undefined
    return !!unanswered
  }

  onUnmounted(() => (isLeft = true))

  /** What is on its way can't be called back, and its answer closes the page: that must not have gone before. */
  useBackToClose(
    () => isSending.value,
    () => {},
  )

  /** "Back" cuts the toast short: what follows it mostly closes the page, and must not close the one below as well. */
  useBackToClose(
    () => !!endToast.value,
    () => endToast.value?.(),
  )

  async function toastSuccess(text: string) {
    await new Promise<void>((seen) => {
      endToast.value = seen
      showToast(text, options.okMs ?? 2000, seen)
    })
    endToast.value = undefined
  }

  async function send(again = false) {
    isSending.value = true
    unanswered = undefined
    try {
      return await withOverlay(() => options.send(again), options.sendingText)
    } catch (failure) {
      // With what has been noted in it as it was sent.
      unanswered = content()
      return { status: false as const, message: wordsOf(failure) }
    } finally {
      isSending.value = false
    }
  }

  async function attempt() {
    // First of all: checks count the files, and the record knows them once they are stored.
    if (isUploading()) await withOverlay(uploadsForSaving, '文件上传中')
    if (isLeft) return
    // A check that misses a file would only puzzle the user who sees it there, not stored.
    const unstored = uploadProblem()
    if (!unstored) options.settle?.()
    const [, text, field] = unstored ? [false, unstored] : (options.checks?.().find(([passed]) => !passed) ?? [])
    if (text) {
      options.onProblem?.(field ?? text)
      return showToast(text)
    }
    if (options.prepare && !(await options.prepare())) return
    const again = isUnanswered()
    if (!again && options.confirm && !(await options.confirm())) return
    if (isLeft) return
    // Whether to leave may have been asked while files were on their way.
    feedback.modal?.close({ confirm: false, content: '' })
    let reply = await send(again)
    const isOverruled = reply.status ? undefined : await options.overrule?.(reply)
    if (isOverruled === false) return
    if (isOverruled) reply = await send()
    if (reply.status) {
      if (options.okToast) await toastSuccess(options.okToast)
      await options.done?.(reply.data, reply.message)
    } else if (options.failText) {
      showToast(reply.message || options.failText)
    }
  }

  async function submit() {
    if (busy.value) return
    busy.value = true
    try {
      await attempt()
    } finally {
      busy.value = false
    }
  }

  return { busy, submit, isUnanswered }
}
