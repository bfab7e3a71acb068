/**
 * Local files are known by an address that a picture element can show. Behind the "#" it carries the file's
 * name, so that the extension and the folder ("/camera/" for captures) can be read from the address itself.
 */
export function keepLocalFile(content: Blob, name: string, folder = '') {
  const plainName = name.replace(/[/\\?#%]/g, '_')
  return `${URL.createObjectURL(content)}#/${folder ? `${folder}/` : ''}${plainName}`
}

export const localFileName = (path: string) => path.slice(path.lastIndexOf('/') + 1)

export async function openLocalFile(path: string) {
  const content = await (await fetch(path)).blob()
  return new File([content], localFileName(path), { type: content.type })
}

/** Files that somebody needs besides their owner. */
const shared: string[] = []

/** Keeps a file for one more, who may need it longer than its owner: it is there until each has released it. */
export const shareLocalFile = (path: string) => void shared.push(path)

export function releaseLocalFile(path: string) {
  const at = shared.indexOf(path)
  if (at < 0) URL.revokeObjectURL(path.split('#')[0]!)
  else shared.splice(at, 1)
}
