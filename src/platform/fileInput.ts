interface Question {
  accept?: string
  fromCamera?: boolean
  count?: number
}

/**
 * Opens the phone's camera, album or files; a user who changes their mind rejects with "NAME:fail cancel". Browsers
 * let the user choose more than `count`.
 */
export function askForFiles(name: string, { accept = '', fromCamera = false, count = 1 }: Question) {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = count > 1 && !fromCamera
  input.hidden = true
  if (fromCamera) input.capture = 'environment'
  // Some browsers forget an input that is on no page.
  document.body.append(input)
  return new Promise<File[]>((resolve, reject) => {
    input.onchange = () => resolve([...input.files!])
    input.oncancel = () => reject(new Error(`${name}:fail cancel`))
    input.click()
  }).finally(() => input.remove())
}
