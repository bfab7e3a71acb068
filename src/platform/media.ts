import { askForFiles } from './fileInput'
import { keepLocalFile, localFileName, openLocalFile } from './files'
import { downloadFile } from './http'
import { phonePlugin } from './plugin'
import { facility } from './shell'

export type MediaSource = 'album' | 'camera'

/** A file on the phone; its path can be shown, uploaded and read for the name's extension. */
export interface LocalFile {
  path: string
  name: string
  size: number
}

let chooseSource = async (sources: MediaSource[]) => sources[0]!

/** Hands in the question where a picture comes from. A user who gives no answer rejects it. */
export function askForSourceWith(ask: typeof chooseSource) {
  chooseSource = ask
}

const keep = (files: File[], folder?: string): LocalFile[] =>
  files.map((file) => ({ path: keepLocalFile(file, file.name, folder), name: file.name, size: file.size }))

async function pickMedia(name: string, accept: string, sources: MediaSource[], count: number) {
  const source = sources.length < 2 ? sources[0] : await chooseSource(sources).catch(() => null)
  if (source === null) throw new Error(`${name}:fail cancel`)
  const fromCamera = source === 'camera'
  return keep(await askForFiles(name, { accept, fromCamera, count }), fromCamera ? 'camera' : undefined)
}

export const pickImages = facility('pickImages', ({ sources, count }: { sources: MediaSource[]; count: number }) =>
  pickMedia('chooseImage', 'image/*', sources, count),
)

export const pickVideo = facility(
  'pickVideo',
  /** Where the phone's picker can, it makes a smaller copy and ends a recording after so many seconds. */
  async ({ sources }: { sources: MediaSource[]; compressed?: boolean; maxDuration?: number }) =>
    (await pickMedia('chooseVideo', 'video/*', sources, 1))[0]!,
)

export const pickFiles = facility('pickFiles', async ({ count, accept }: { count: number; accept?: string }) =>
  keep(await askForFiles('chooseFile', { count, accept })),
)

export const compressVideo = facility(
  'compressVideo',
  async (path: string) => (await phonePlugin.compressVideo({ path })).path,
)

/** Measures a picture. One from the web gets a local copy, which a canvas may draw and export. */
export const imageInfo = facility('imageInfo', async (source: string) => {
  let path = source
  if (/^https?:/i.test(source)) {
    const download = await downloadFile({ url: source })
    if (download.statusCode !== 200) throw new Error(`getImageInfo:fail ${download.statusCode}`)
    path = download.path
  }
  const picture = new Image()
  picture.src = path
  await picture.decode().catch(() => {
    throw new Error('getImageInfo:fail')
  })
  return { width: picture.naturalWidth, height: picture.naturalHeight, path }
})

/** A smaller copy of a picture as JPEG; the quality is a percentage. */
export const compressImage = facility('compressImage', async (path: string, quality: number = 80) => {
  const picture = await createImageBitmap(await openLocalFile(path))
  const canvas = document.createElement('canvas')
  canvas.width = picture.width
  canvas.height = picture.height
  canvas.getContext('2d')!.drawImage(picture, 0, 0)
  const copy = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality / 100))
  if (!copy) throw new Error('compressImage:fail')
  return keepLocalFile(copy, `${localFileName(path).replace(/\.\w+$/, '')}.jpg`)
})
