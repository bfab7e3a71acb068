import { outcomeOf, type Outcome } from '@/core/outcome'
import { keepLocalFile } from '@/platform/files'
import type { LocalFile } from '@/platform/media'

interface CanvasJob {
  /** File name of the result. "jpg" suits photos, "png" keeps transparency. */
  name: string
  folder?: string
  width: number
  height: number
  /** Pixels of the file for each unit of the drawing. */
  scale?: number
  /** Addresses of the pictures that the drawing needs; without one of them the job fails. */
  images?: string[]
  draw: (context: CanvasRenderingContext2D, pictures: HTMLImageElement[]) => void
}

const JPEG_QUALITY = 0.85
/** Safari draws on no larger canvas. */
const MOST_PIXELS = 16_777_216
const SHARPEST = 2

/** The scale at which a drawing of that size is sharp and can still be drawn everywhere. */
export const sharpScale = (width: number, height: number) =>
  Math.min(SHARPEST, Math.sqrt(MOST_PIXELS / (width * height)))

let lastJob: Promise<unknown> = Promise.resolve()

export function loadPicture(address: string) {
  return new Promise<HTMLImageElement>((resolve, reject) => {
    const picture = new Image()
    // Without it, a canvas that shows a picture of another host can't be exported.
    picture.crossOrigin = 'anonymous'
    picture.onload = () => resolve(picture)
    picture.onerror = () => reject(new Error(`Picture not readable: ${address}`))
    picture.src = address
  })
}

async function run({ name, folder, width, height, scale = 1, images = [], draw }: CanvasJob): Promise<LocalFile> {
  const pictures = await Promise.all(images.map(loadPicture))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const context = canvas.getContext('2d')!
  context.scale(scale, scale)
  draw(context, pictures)
  const type = /\.jpe?g$/i.test(name) ? 'image/jpeg' : 'image/png'
  const content = await new Promise<Blob | null>((done) => canvas.toBlob(done, type, JPEG_QUALITY))
  // Safari keeps the memory of a canvas until it is emptied.
  canvas.width = canvas.height = 0
  if (!content) throw new Error('canvas:fail export')
  return { path: keepLocalFile(content, name, folder), name, size: content.size }
}

/** Draws a picture into a file on the phone. One at a time: a phone has no memory for several large canvases. */
export function renderToFile(job: CanvasJob): Promise<Outcome<LocalFile>> {
  const outcome = lastJob.then(() => outcomeOf(run(job)))
  lastJob = outcome
  return outcome
}
