const ICONS: Record<string, string> = {
  png: 'file-image',
  jpg: 'file-image',
  jpeg: 'file-image',
  gif: 'file-image',
  doc: 'file-word',
  docx: 'file-word',
  xls: 'file-excel',
  xlsx: 'file-excel',
  ppt: 'file-ppt',
  pptx: 'file-ppt',
  pdf: 'file-pdf',
  txt: 'file-txt',
}

/** The icon of a file by its suffix, with or without the dot. */
export const fileIcon = (suffix = '') => ICONS[suffix.toLowerCase().split('.').at(-1)!] ?? 'file-unknown'
