import { previewDocument } from '@/core/device'
import { showToast, withOverlay } from '@/core/feedback'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'

interface OpenPdfTexts {
  loading: string
  missing: string
  failed: string
}

/** Shows a contract. It is fetched first: the preview would leave the user before an empty page when it can't be had. */
export async function openPdf({ url = '', name = '' }, texts: OpenPdfTexts) {
  if (!url) return showToast(texts.missing)
  const { path } = await withOverlay(() => downloadFile({ url }), texts.loading).catch(() => ({ path: '' }))
  if (!path) return showToast(texts.failed)
  releaseLocalFile(path)
  await previewDocument(url, name)
}
