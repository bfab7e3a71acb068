import { facility } from './shell'

const WEB_ADDRESS = /^https?:\/\//i
const APP_LINK = /^(?!javascript|data|vbscript|blob|file|about|view-source)[a-z][a-z\d+.-]*:/i
const APP_OPENS_WITHIN = 2000

/** Another app that opens covers this one. */
function isCovered() {
  return new Promise<boolean>((resolve) => {
    const answer = () => {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', answer)
      resolve(document.hidden)
    }
    const timer = setTimeout(answer, APP_OPENS_WITHIN)
    document.addEventListener('visibilitychange', answer)
  })
}

/** Opens a web address in the phone's browser, any other in the app that answers to its scheme; refused when none does. */
export const openOutside = facility('openOutside', async (address: string) => {
  if (WEB_ADDRESS.test(address)) {
    window.open(address, '_blank', 'noopener')
    return
  }
  if (!APP_LINK.test(address)) throw new Error('openURL:fail invalid address')
  location.href = address
  if (!(await isCovered())) throw new Error('openURL:fail')
})
