import { apiMcsLabelSelectLabelGroupInfo } from '@/api/content'
import { envConfig } from '@/core/config'
import { copyText, openInBrowser } from '@/core/device'
import { askUser, withOverlay } from '@/core/feedback'
import { push } from '@/core/navigation'
import { dataOf } from '@/core/reply'
import { useInConsole } from '../record/recordContext'

/** The hosts of the panoramas that customers can open, as codes of labels. */
export async function panoramaHosts() {
  const query = { groupCode: 'vazarizerero_ROD', typeCode: '720dizhi' }
  const group = await dataOf(withOverlay(() => apiMcsLabelSelectLabelGroupInfo(query)))
  return group?.labelList ?? []
}

/** Panoramas of the design platform have a host of the company's own, which opens everywhere. */
function addressOf(link: string) {
  const { designHosts, url } = envConfig.panoramas
  const isDesign = designHosts.some((host) => link.includes(host))
  return isDesign ? link.replace(/^https?:\/\/[^/]+\//, () => url) : link
}

/** Shows a panorama in the app where that can be; otherwise the user takes its link to a browser. */
export async function showPanorama(link: string) {
  const url = addressOf(link)
  const hosts = await panoramaHosts()
  if (hosts.some(({ labelCode }) => url.includes(labelCode))) return push('h5', { url, title: '720全景' })
  const content = `请复制链接后，使用浏览器打开链接(${url})`
  const agrees = await askUser({ title: '温馨提示', content, confirmText: '复制链接' })
  if (agrees) await copyText({ text: link, successTips: '复制链接成功', failTips: '复制链接失败' })
}

/** Opens the link of a panorama that stands in a record. The office's console is no browser: there it leaves the page. */
export function usePanoramaLink() {
  const inConsole = useInConsole()
  return (url: string) => (inConsole ? openInBrowser(url) : push('h5', { url }))
}
