/*
 * Draws a camera's picture on a canvas, either live or as the playback of a span, and exchanges
 * messages with the page that frames it. What is seen lives in `shown`: loading a device,
 * following its aim and starting or ending a span write to it, and draw() reads it on each frame.
 * Commands from the parent arrive through listen(), and results go back through tell(). The
 * address decides at the end of the script whether the stored pictures are listed or the drawing
 * and polling loops start.
 */
import { ask, isFramed, isWhole, listen, query, tell } from './host.js'
import { showPictures } from './pictures.js'
import { drawView } from './view.js'

const LONGEST_TALK_MS = 60_000
const LOOK_MS = 500

const find = (selector) => document.querySelector(selector)
const canvas = find('canvas')
const notice = find('.notice')

/** What is seen: a device with its picture, and of a recording the span and when it was begun. */
const shown = { device: null, picture: new Image(), aim: { x: 0, y: 0 }, span: null, begun: 0 }

let retry = () => {}
notice.onclick = () => retry()

/**
 * Sets retry first, so that a click on the notice repeats a failed attempt. The device is put into
 * `shown` only after its picture is decoded, because draw() starts painting as soon as there is
 * one. A recording may be watched while the camera is offline.
 */
async function showDevice(id, isRecording) {
  retry = () => showDevice(id, isRecording)
  try {
    const device = await ask(`devices/${id}`)
    if (!isRecording && device.onlineStatus !== 'online') throw new Error('设备已离线')
    shown.picture.src = `/bucket/${device.lastSnapshotUrl || 'VELK/images/live/default-image-app.png'}`
    await shown.picture.decode()
    shown.device = device
    notice.textContent = isRecording ? '请选择回放时间段' : ''
    tell('DEVICE_INFO', { isNewDevice: device.isNewDevice })
  } catch (error) {
    notice.textContent = error.message
  }
}

/** Follows the camera as it is turned. */
async function look() {
  if (shown.device && !shown.span && !document.hidden) {
    // If the request fails, `shown` itself stands in for the answer, so the last known aim stays.
    const { aim } = await ask(`devices/${shown.device.id}`).catch(() => shown)
    shown.aim = aim
  }
  // Set only after the answer has come, so slow requests do not pile up.
  setTimeout(look, LOOK_MS)
}

async function storePicture() {
  const [, picture] = canvas.toDataURL('image/jpeg', 0.9).split(',')
  return ask('snapshots', { picture })
}

async function findProblem() {
  if (!shown.device) return
  tell('screenShotCallback', {
    file: await storePicture(),
    projectId: query.get('projectId'),
    customerId: query.get('customerId'),
  })
}

let talk
function startTalking() {
  clearTimeout(talk)
  // The timer passes its third argument on to tell(). Starting again begins a new minute, and
  // STOP_TALKING cancels it.
  talk = setTimeout(tell, LONGEST_TALK_MS, 'EXCEED_LIMIT')
  setTimeout(tell, 500, 'LOADING_HIDE')
}

function playSpan(span) {
  Object.assign(shown, { span, begun: Date.now() })
  notice.textContent = ''
  tell('PLAYBACK_CALLBACK', { status: true })
}

function endSpan() {
  shown.span = null
  notice.textContent = '播放结束'
  tell('PLAYBACK_CALLBACK', { status: false })
}

let isFull = false
const TOOLS = {
  snapshot: findProblem,
  fullScreen(button) {
    isFull = !isFull
    button.textContent = isFull ? '退出全屏' : '全屏'
    find('.actions').hidden = !isWhole || isFull
    tell('FULLSCREEN_STATUS', { status: isFull })
  },
  talk(button) {
    const isTalking = button.textContent === '结束通话'
    button.textContent = isTalking ? '开始通话' : '结束通话'
  },
  async copyLink() {
    const deviceId = query.get('deviceId')
    const link = new URLSearchParams({ deviceId, token: await ask('links', { deviceId }) })
    tell('copy', { url: `${location.origin}${location.pathname}#/cameraH5?${link}` })
  },
  savePicture: async () =>
    tell('downloadImg', { url: new URL(`/bucket/${(await storePicture()).path}`, location).href }),
}
for (const button of document.querySelectorAll('[data-tool]')) {
  const { tool, right } = button.dataset
  // A tool with a data-right needs that parameter to be 'true' in the address; the others appear
  // only inside a frame.
  button.hidden = right ? query.get(right) !== 'true' : !isFramed
  button.onclick = () => TOOLS[tool](button)
}

find('select').onchange = ({ target }) => {
  tell(target.value, { type: 'network' })
  if (target.value === 'PLAY_ERROR') notice.textContent = '画面中断，点击重试'
  // Cleared so that choosing the same entry again still fires a change.
  target.value = ''
}

listen({
  /** Of recordings the address names no camera. */
  transfer_data({ deviceId }) {
    if (query.has('deviceId')) return
    find('[data-tool=snapshot]').hidden = true
    showDevice(deviceId, true)
  },
  FIND_PROBLEM: findProblem,
  START_TALKING: startTalking,
  STOP_TALKING: () => clearTimeout(talk),
  PLAYBACK_LOADING: playSpan,
})

/**
 * Cuts minutes and seconds out of the ISO time: 83000 ms is 00:01:23, shown as 01:23. Negative
 * values become 00:00.
 */
const clock = (ms) => new Date(Math.max(ms, 0)).toISOString().slice(14, 19)

function draw() {
  // Requested before the early return, or the loop would end while no device is loaded.
  requestAnimationFrame(draw)
  const { device, span, begun } = shown
  if (!device) return
  const passed = Date.now() - begun
  drawView(canvas, { ...shown, moment: span ? span.startTime + passed : Date.now(), title: device.deviceNo })
  find('.time').textContent = span ? `${clock(passed)} / ${clock(span.endTime - span.startTime)}` : ''
  if (span && passed >= span.endTime - span.startTime) endSpan()
}

if (query.get('tabType') === 'timeMachine') {
  find('.player').hidden = true
  showPictures(find('.pictures')).catch((error) => (find('.pictures').textContent = error.message))
} else {
  find('.actions').hidden = !isWhole
  if (query.has('deviceId')) showDevice(query.get('deviceId'))
  draw()
  look()
}
