import { facility } from './shell'

/** Browsers keep the clipboard to themselves on pages without encryption, but still copy a selection. */
function copySelection(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  if (!copied) throw new Error('setClipboardData:fail')
}

export const writeClipboard = facility('writeClipboard', async (text: string) => {
  const { Clipboard } = await import('@capacitor/clipboard')
  await Clipboard.write({ string: text }).catch(() => copySelection(text))
})
