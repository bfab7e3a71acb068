import { askForSourceWith, type MediaSource } from '@/platform/media'
import { leaveApp, onDeviceBack } from '@/platform/runtime'
import { chooseAction, feedback } from './feedback'
import { back, currentPage, holdsBack } from './navigation'
import { entryRoute } from './routes'

/** Besides the tab pages: nothing lies behind them. */
const LAST_PAGES: string[] = [entryRoute.name, 'login']

const SOURCES: [MediaSource, string][] = [
  ['camera', '拍摄'],
  ['album', '从手机相册选择'],
]

async function askForSource(allowed: MediaSource[]) {
  const offered = SOURCES.filter(([source]) => allowed.includes(source))
  const { tapIndex } = await chooseAction(offered.map(([, text]) => text))
  return offered[tapIndex]![0]
}

/** The phone's back button closes what lies on top: a sheet, a dialog, a page and in the end the app. */
function goBack() {
  const { actions, modal } = feedback
  if (actions) return actions.cancel()
  if (modal) return modal.showCancel && modal.close({ confirm: false, content: '' })
  const page = currentPage()
  const isLast = page?.depth === 0 && (page.route.tab !== undefined || LAST_PAGES.includes(page.route.name))
  if (!isLast) return back()
  // Only a phone has the button, so nothing is left to do where the app can't be left.
  if (!holdsBack(page)) return leaveApp().catch(() => {})
}

/** Connects the phone's keys and pickers with the app. */
export function connectPhone() {
  onDeviceBack(goBack)
  askForSourceWith(askForSource)
}
