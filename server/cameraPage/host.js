/** What the app has put into the address. */
export const query = new URLSearchParams(location.hash.split('?')[1])

/** Shown for itself, with all that a user does with a camera; otherwise only the picture, for a page of the app. */
export const isWhole = location.hash.startsWith('#/cameraH5/camera')

/** Opened by a link that was passed on, it only shows the camera. */
export const isFramed = parent !== window

export const tell = (type, data = {}) => parent.postMessage({ type, data }, location.origin)

export function listen(handlers) {
  addEventListener('message', ({ source, origin, data }) => {
    if (source === parent && origin === location.origin) handlers[data?.type]?.(data.data)
  })
}

/** The data that the service answers; a refusal is an error with its words. */
export async function ask(path, body) {
  const reply = await fetch(path, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: query.get('token'), 'Content-Type': 'application/json' },
    body: body && JSON.stringify(body),
  }).catch(() => null)
  if (!reply?.ok) throw new Error('网络异常，点击重试')
  const { status, message, data } = await reply.json()
  if (!status) throw new Error(message)
  return data
}
