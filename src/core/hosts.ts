import { envConfig } from './config'

/** Empty for what is no address. */
function originOf(address: string) {
  try {
    return new URL(address).origin
  } catch {
    return ''
  }
}

export const isWebAddress = (text: string) => /^https?:\/\//i.test(text) && !!originOf(text)

const ownOrigins = new Set(
  Object.values(envConfig)
    .filter((setting): setting is string => typeof setting === 'string' && isWebAddress(setting))
    .map(originOf),
)

/** Whether the address lies on one of the servers that the configuration names. */
export const isOwnAddress = (address: string) => ownOrigins.has(originOf(address))

/** The addresses below which stored files lie. */
export const STORAGES = Object.entries(envConfig)
  .filter(([name]) => /^oss.*Url$/.test(name))
  .map(([, base]) => String(base))
  .filter(isWebAddress)

/** As servers understand an address: without escapes, doubled slashes and steps up, and whatever its case. */
function placeOf(address: string) {
  const { host, pathname } = new URL(address)
  const path = `${pathname}/`
    .replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)))
    .replace(/[\\/]+/g, '/')
    // What would end a path here, or be left out of it.
    .replace(/[?#\t\r\n]/g, '_')
  return (host + new URL(path, location.origin).pathname).toLowerCase()
}

const hostAddress = (host: string) => (isWebAddress(host) ? host : `https://${host}`)
const storagePlaces = [...STORAGES, ...envConfig.ossHostMap.flat().map(hostAddress)].filter(isWebAddress).map(placeOf)

/** Whether a stored file lies there, which anybody may have uploaded. */
export const isStored = (address: string) =>
  isWebAddress(address) && storagePlaces.some((place) => placeOf(address).startsWith(place))

/** The system's own web pages know the user by the token in their address. */
export const isOwnPage = (address: string) =>
  isWebAddress(address) && envConfig.ownWebHosts.includes(new URL(address).host) && !isStored(address)
