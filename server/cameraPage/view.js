const SWAY_MS = 20_000
const WALK_MS = 16_000
const ZOOM = 1.3

/** The time of the company, wherever the page is shown. */
const timeText = (moment) => new Date(moment).toLocaleString('sv-SE', { timeZone: 'Asia/Shanghai' })

/** Somebody at work, on the way from one side to the other and back. */
function drawWorker(pen, moment) {
  const turn = (moment % WALK_MS) / WALK_MS
  const x = 320 + 640 * Math.abs(2 * turn - 1)
  const y = 520 + 6 * Math.abs(Math.sin(moment / 180))
  pen.fillStyle = '#35566b'
  pen.beginPath()
  pen.roundRect(x - 30, y, 60, 110, 20)
  pen.fill()
  pen.fillStyle = '#f4b400'
  pen.beginPath()
  pen.arc(x, y - 12, 30, Math.PI, 0)
  pen.fill()
  pen.fillRect(x - 38, y - 14, 76, 8)
}

/** Draws what a camera sees at a moment: its site's own picture, somebody at work, and the time. */
export function drawView(canvas, { picture, moment, aim, title }) {
  const pen = canvas.getContext('2d')
  const { width, height } = canvas
  const sway = 0.05 * Math.sin((moment / SWAY_MS) * 2 * Math.PI)
  const room = (ZOOM - 1) / 2
  pen.save()
  pen.translate(-width * room * (1 + 0.95 * aim.x + sway), -height * room * (1 + aim.y))
  pen.scale(ZOOM, ZOOM)
  pen.drawImage(picture, 0, 0, width, height)
  drawWorker(pen, moment)
  pen.restore()

  pen.save()
  pen.font = '28px sans-serif'
  pen.fillStyle = '#fff'
  pen.shadowColor = '#000'
  pen.shadowBlur = 6
  pen.fillText(timeText(moment), 32, 56)
  pen.fillText(title, 32, height - 32)
  pen.restore()
}
