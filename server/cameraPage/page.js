import { drawView } from './view.js'

const query = new URLSearchParams(location.hash.split('?')[1])
const canvas = document.querySelector('canvas')
const notice = document.querySelector('.notice')

const shown = { device: null, picture: new Image(), aim: { x: 0, y: 0 }, span: null, startedAt: 0 }

const tell = (type, data = {}) => parent.postMessage({ type, data }, location.origin)

async function ask(path, body) {
  const reply = await fetch(path, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: query.get('token'), 'Content-Type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  const { status, message, data } = await reply.json()
  if (!status) throw new Error(message)
  return data
}

async function showDevice(id) {
  try {
    const device = await ask(`devices/${id}`)
    shown.picture.src = `/bucket/${device.lastSnapshotUrl}`
    await shown.picture.decode()
    shown.device = device
    notice.textContent = ''
    tell('DEVICE_INFO', { isNewDevice: device.isNewDevice })
  } catch (error) {
    notice.textContent = error.message
    tell('DEVICE_INFO_ERROR', { msg: error.message })
  }
}

async function takeSnapshot() {
  if (!shown.device) return
  const [, picture] = canvas.toDataURL('image/jpeg', 0.9).split(',')
  const file = await ask('snapshots', { picture })
  tell('screenShotCallback', { file, projectId: query.get('projectId'), customerId: query.get('customerId') })
}

let isFull = false
const TOOLS = {
  snapshot: takeSnapshot,
  fullScreen(button) {
    isFull = !isFull
    button.textContent = isFull ? '退出全屏' : '全屏'
    tell('FULLSCREEN_STATUS', { status: isFull })
  },
}
const HANDLERS = {
  transfer_data: ({ deviceId }) => showDevice(deviceId),
  FIND_PROBLEM: takeSnapshot,
  START_TALKING: () => setTimeout(tell, 500, 'LOADING_HIDE'),
  PLAYBACK_LOADING({ startTime, endTime }) {
    Object.assign(shown, { span: { startTime, endTime }, startedAt: Date.now() })
    tell('PLAYBACK_CALLBACK', { status: true })
  },
}

for (const button of document.querySelectorAll('[data-tool]')) {
  button.onclick = () => TOOLS[button.dataset.tool](button)
}
document.querySelector('select').onchange = ({ target }) => {
  tell(target.value, { type: 'network', msg: '获取设备信息异常' })
  target.value = ''
}
addEventListener('message', ({ source, origin, data }) => {
  if (source === parent && origin === location.origin) HANDLERS[data?.type]?.(data.data)
})

function draw() {
  requestAnimationFrame(draw)
  if (!shown.device) return
  const played = shown.span && shown.span.startTime + Date.now() - shown.startedAt
  drawView(canvas, { ...shown, moment: played ?? Date.now(), title: shown.device.deviceNo })
}
draw()
if (query.has('deviceId')) showDevice(query.get('deviceId'))
