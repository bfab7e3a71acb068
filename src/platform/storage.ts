/** The phone's key-value storage. It answers at once, so the stores can be restored before the first page is drawn. */
export const readStored = (key: string) => localStorage.getItem(key)

export const writeStored = (key: string, text: string) => localStorage.setItem(key, text)

export const storedKeys = () => Object.keys(localStorage)

/** Another tab of the browser has written under the key. */
export const onStoredElsewhere = (key: string, run: () => unknown) =>
  addEventListener('storage', (event) => event.key === key && run())

export const removeStored = (key: string) => localStorage.removeItem(key)
