import { envConfig } from './config'

export const isWebAddress = (text: string) => /^https?:\/\//i.test(text)

function originOf(address: string) {
  try {
    return new URL(address).origin
  } catch {
    return ''
  }
}

const ownOrigins = new Set(
  Object.values(envConfig)
    .filter((setting): setting is string => typeof setting === 'string' && isWebAddress(setting))
    .map(originOf),
)

/** Whether the address lies on one of the servers that the configuration names. */
export const isOwnAddress = (address: string) => ownOrigins.has(originOf(address))

/** The system's own web pages know the user by the token in their address. */
export const isOwnPage = (address: string) =>
  URL.canParse(address) && envConfig.ownWebHosts.includes(new URL(address).host)
