/*
 * Fetches up to 200 stored pictures of a project and turns each record into a figure with its date
 * and, if the address allows it, a delete button.
 */
import { ask, query } from './host.js'

/** The pictures that the site's cameras have taken over time, the latest first. */
export async function showPictures(list) {
  list.hidden = false
  const projectId = query.get('projectId')
  const { records } = await ask('/service/device/timeMachine/page', { projectId, pageNo: 1, pageSize: 200 })
  list.replaceChildren(...records.map((record) => pictureOf(record)))
  if (!records.length) list.textContent = '暂无相关数据'
}

function pictureOf({ id, url, createTime }) {
  const entry = document.createElement('figure')
  const picture = Object.assign(new Image(), { src: `/bucket/${url}`, loading: 'lazy' })
  const line = document.createElement('p')
  line.append(new Date(createTime).toLocaleDateString('zh-CN', { timeZone: 'Asia/Shanghai' }))
  if (query.get('deleteSnapshot') === 'true') {
    const button = Object.assign(document.createElement('button'), { type: 'button', textContent: '删除' })
    // The entry goes only after the service has agreed; on a refusal ask() rejects and the picture
    // stays in the list.
    button.onclick = () => ask('pictures/delete', { id }).then(() => entry.remove())
    line.append(button)
  }
  entry.append(picture, line)
  return entry
}
