/*
 * Turns a file name into the address of an icon for its kind.
 */
import { buildOssUrl, fileExtension } from '@/core/oss'

const PICTURES: Record<string, string> = {
  doc: 'doc',
  docx: 'doc',
  xls: 'excel',
  xlsx: 'excel',
  xlsm: 'excel',
  xltx: 'excel',
  xltm: 'excel',
  gif: 'gif',
  jpg: 'jpg',
  jpeg: 'jpg',
  mp4: 'mp4',
  pdf: 'pdf',
  ppt: 'ppt',
  zip: 'zip',
}

/** The picture that stands for a file of that name. */
export function filePicture(name: string) {
  // 'Plan.XLSX' finds 'excel' through its lowercased extension; one that isn't listed, as png,
  // gets 'default'.
  const picture = PICTURES[fileExtension(name).toLowerCase()] ?? 'default'
  return buildOssUrl({ path: `KOVA/field-kit-frontend/images/common/file/${picture}.png`, isKova: true, process: 160 })
}
