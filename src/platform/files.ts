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

export const releaseLocalFile = (path: string) => URL.revokeObjectURL(path.split('#')[0]!)
