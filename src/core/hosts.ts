import { envConfig } from './config'
import { isWebAddress } from './rest'

const ownOrigins = new Set(
  Object.values(envConfig)
    .filter((setting): setting is string => typeof setting === 'string' && isWebAddress(setting))
    .map((setting) => new URL(setting).origin),
)

/** Whether the address lies on one of the servers that the configuration names. */
export function isOwnAddress(address: string) {
  return isWebAddress(address) && URL.canParse(address) && ownOrigins.has(new URL(address).origin)
}
