import { apiMaQrCodeCreate } from '@/api/message'
import { loadPicture, renderToFile } from '@/composables/upload/canvasJob'
import { buildShareParams } from '@/composables/share/share'
import type { ShareData } from '@/composables/share/useShare'
import { envConfig } from '@/core/config'
import { sharedPageCode } from '@/core/miniProgram'
import { buildOssUrl, DEFAULT_AVATAR } from '@/core/oss'
import { outcomeOf } from '@/core/outcome'

interface PosterInfo {
  nickName?: string
  avatar?: string
  themeImage: string
}

/** One format for every phone: on a short screen the parts would lie over each other. */
const WIDTH = 390
const HEIGHT = 844
/** Sharp on a phone, and still a small file. */
const SCALE = 3
const EDGE = 0.15 * WIDTH
const COLUMN = 0.7 * WIDTH
const LONGEST_NAME = 18
const BACKGROUND = `${envConfig.ossProUrl}/VELK/images/share/posterBg.jpg`

/** The address of a mini-program code that leads to what is shared. */
async function createCode(shareData: ShareData) {
  const scene = buildShareParams(shareData) as ShareData
  const reply = await apiMaQrCodeCreate(sharedPageCode(scene.path || 'pages/home/Home', scene))
  if (!reply.status || !reply.data) throw new Error(reply.message)
  return `${envConfig.ossProUrl}/${reply.data.qrcodeUrl}`
}

type Box = [x: number, y: number, width: number, height: number]

/** Fills the box with the middle of the picture. */
function drawPicture(context: CanvasRenderingContext2D, picture: HTMLImageElement, box: Box, radius = 0) {
  const [x, y, width, height] = box
  const scale = Math.max(width / picture.naturalWidth, height / picture.naturalHeight)
  const fullWidth = picture.naturalWidth * scale
  const fullHeight = picture.naturalHeight * scale
  context.save()
  context.beginPath()
  context.roundRect(...box, radius)
  context.clip()
  context.drawImage(picture, x + (width - fullWidth) / 2, y + (height - fullHeight) / 2, fullWidth, fullHeight)
  context.restore()
}

/** People whose picture is missing get the one that stands for everybody. */
async function findAvatar(key = '') {
  const address = buildOssUrl({ path: key })
  const [error] = await outcomeOf(loadPicture(address || DEFAULT_AVATAR))
  return error ? DEFAULT_AVATAR : address || DEFAULT_AVATAR
}

const shorten = (text: string) => (text.length > LONGEST_NAME ? `${text.slice(0, LONGEST_NAME)}...` : text)

/** The local file of a poster with the sharer, the picture and a code that leads to what is shared. */
export async function createSharePoster(shareData: ShareData, info: PosterInfo) {
  const [error, code] = await outcomeOf(createCode(shareData))
  if (error) return [error, undefined] as const
  return renderToFile({
    name: 'poster.jpg',
    width: WIDTH,
    height: HEIGHT,
    scale: SCALE,
    images: [BACKGROUND, await findAvatar(info.avatar), info.themeImage, code],
    draw(context, [background, avatar, theme, codePicture]) {
      drawPicture(context, background!, [0, 0, WIDTH, HEIGHT])
      context.fillStyle = '#333'
      context.font = 'bold 16px sans-serif'
      context.fillText(info.nickName ?? '', EDGE + 60, 0.49 * WIDTH, COLUMN - 60)
      context.font = 'normal 14px sans-serif'
      context.fillText(shorten(shareData.name ?? ''), EDGE + 60, 0.55 * WIDTH, WIDTH - EDGE - 60)
      drawPicture(context, avatar!, [EDGE, 0.5 * WIDTH - 25, 50, 50], 25)
      drawPicture(context, theme!, [EDGE, 0.28 * HEIGHT, COLUMN, 0.43 * HEIGHT], 10)
      drawPicture(context, codePicture!, [EDGE, 0.71 * HEIGHT - 50, 100, 100], 50)
      context.fillText(shareData.scanTips || '扫码查看工地详情', EDGE + 115, 0.71 * HEIGHT + 30, COLUMN - 115)
    },
  })
}
