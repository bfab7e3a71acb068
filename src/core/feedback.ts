import { reactive } from 'vue'
import { attempt } from './attempts'
import { currentPage } from './navigation'

export interface ModalResult {
  confirm: boolean
  /** The typed text of an editable dialog. */
  content: string
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  cancelColor?: string
  confirmText?: string
  confirmColor?: string
  /** Shows an input field in the dialog. */
  editable?: boolean
  placeholderText?: string
  /** What stands in it at first. */
  text?: string
  /** The keyboard for that field. */
  inputMode?: 'text' | 'numeric' | 'decimal'
  confirm?: (result: ModalResult) => void
  cancel?: (error?: unknown) => void
  complete?: () => void
}

interface ShownModal extends Required<Omit<ModalOptions, 'confirm' | 'cancel' | 'complete'>> {
  id: number
  close: (result: ModalResult) => void
}

interface Overlay {
  title: string
  mask: boolean
}

interface ShownActions {
  id: number
  title: string
  texts: string[]
  /** The place of the one that holds at present. */
  current?: number
  choose: (index: number) => void
  cancel: () => void
}

/** What the app shows above its pages; drawn by the component `app-feedback`. */
export const feedback = reactive({
  /** `held` is the page on which nothing can be tapped meanwhile. */
  toast: null as null | { id: number; text: string; held?: number },
  /** One entry for each call of `showLoading` that has not been hidden yet. */
  loading: [] as Overlay[],
  modal: null as ShownModal | null,
  actions: null as ShownActions | null,
})

const TOAST_MS = 2000
const MOST_ACTIONS = 6
let lastId = 0

/**
 * Shows a text for a while; the callback runs once the duration has passed. It mostly closes the page, so until then
 * nothing on that page can be tapped; a text that nothing follows is in nobody's way.
 */
export function showToast(text: unknown, durationOrDone: number | (() => void) = TOAST_MS, done?: () => void) {
  if (typeof text !== 'string') return
  const duration = typeof durationOrDone === 'number' ? durationOrDone : TOAST_MS
  const whenDone = typeof durationOrDone === 'number' ? done : durationOrDone
  const id = ++lastId
  const held = whenDone && currentPage()?.id
  // On the next turn, so that an overlay hidden in the same turn has gone before the text appears.
  setTimeout(() => {
    // What follows the text that stood there is still to come.
    feedback.toast = { id, text, held: held ?? feedback.toast?.held }
  })
  setTimeout(() => {
    if (feedback.toast?.id === id) feedback.toast = null
    whenDone?.()
  }, duration)
}

/** What a failure tells the user. Errors without a word of Chinese were written for programmers: they say nothing here. */
export function wordsOf(failure: unknown, otherwise = '') {
  const { message = '' } = (failure ?? {}) as Partial<Error>
  const isTechnical = failure instanceof Error && !/\p{Script=Han}/u.test(message)
  return (!isTechnical && message) || otherwise
}

/** The overlay is one for the whole app: it goes when every call that showed it has hidden it. */
export function showLoading(title = '', mask = true) {
  feedback.loading.push({ title, mask })
  return feedback.loading.at(-1)!
}

/** Takes back one call of `showLoading`: the latest, unless told which. */
export function hideLoading(overlay = feedback.loading.at(-1)) {
  feedback.loading = feedback.loading.filter((other) => other !== overlay)
}

/** Runs the work under the loading overlay, which closes whatever happens. */
export async function withOverlay<T>(work: () => Promise<T>, title = '') {
  const overlay = showLoading(title)
  try {
    return await attempt(work)
  } finally {
    hideLoading(overlay)
  }
}

export function showModalDialog(options: ModalOptions) {
  const { confirm, cancel, complete, ...look } = options
  feedback.modal?.close({ confirm: false, content: '' })
  const id = ++lastId
  feedback.modal = {
    id,
    title: look.title ?? '',
    content: look.content ?? '',
    showCancel: look.showCancel ?? true,
    cancelText: look.cancelText || '取消',
    cancelColor: look.cancelColor || '#000000',
    confirmText: look.confirmText || '确定',
    confirmColor: look.confirmColor || '#11c787',
    editable: look.editable ?? false,
    placeholderText: look.placeholderText || '请输入内容',
    text: look.text ?? '',
    inputMode: look.inputMode ?? 'text',
    close(result) {
      if (feedback.modal?.id !== id) return
      feedback.modal = null
      if (result.confirm) confirm?.(result)
      else cancel?.()
      complete?.()
    },
  }
}

/** Answers what is being asked with a "no". */
export function closeQuestions() {
  feedback.modal?.close({ confirm: false, content: '' })
  feedback.actions?.cancel()
}

/** A dialog with one button. The second argument is what follows, or the button's text. */
export function showAlert(content: string, doneOrText?: (() => void) | string, buttonText = '确定') {
  const isText = typeof doneOrText === 'string'
  showModalDialog({
    content,
    showCancel: false,
    confirmText: isText ? doneOrText : buttonText,
    complete: isText ? undefined : doneOrText,
  })
}

/** A notice that the user can only close. */
export const showNotice = (content: string, confirmText = '关闭') =>
  showModalDialog({ title: '温馨提示', content, showCancel: false, confirmText })

/** Resolves with true on "confirm" and rejects on "cancel". */
export function showConfirm(options: ModalOptions) {
  return new Promise<true>((resolve, reject) => {
    showModalDialog({ ...options, confirm: () => resolve(true), cancel: reject })
  })
}

/** Asks a question; the answer is a boolean, so a "no" needs no catching. */
export const askUser = (options: ModalOptions) => showConfirm(options).catch(() => false as const)

/** Lets the user type a text, perhaps an empty one; null on "cancel". */
export const askText = (options: ModalOptions) =>
  new Promise<string | null>((resolve) => {
    const confirm = ({ content }: ModalResult) => resolve(content.trim())
    showModalDialog({ ...options, editable: true, confirm, cancel: () => resolve(null) })
  })

/** Asks for a text; null when the user cancels, or writes nothing and is told so. */
export async function askForText(title: string, options: ModalOptions = {}) {
  const text = await askText({ ...options, title, placeholderText: title })
  if (text === '') showToast(title)
  return text || null
}

/** Offers the texts on a sheet, one of which may hold at present; answers the place of the chosen one. */
export function chooseFrom(texts: string[], { title = '', current }: { title?: string; current?: number } = {}) {
  return new Promise<number | null>((resolve) => {
    feedback.actions?.cancel()
    const id = ++lastId
    const close = (answer: number | null) => {
      if (feedback.actions?.id !== id) return
      feedback.actions = null
      resolve(answer)
    }
    feedback.actions = { id, title, texts, current, choose: close, cancel: () => close(null) }
  })
}

/** Offers the first six texts and resolves with the chosen one; a closed sheet rejects. */
export async function chooseAction(texts: string[], title = '') {
  const offered = texts.slice(0, MOST_ACTIONS)
  const tapIndex = await chooseFrom(offered, { title })
  if (tapIndex === null) throw new Error('showActionSheet:fail cancel')
  return { tapIndex, value: offered[tapIndex]! }
}
