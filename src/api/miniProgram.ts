import { post } from './define'

interface LinkRequest {
  /** A page of the customers' mini program. */
  path: string
  query: string
  envVersion: 'trial' | 'release'
  isExpire: boolean
}

/** Answers a link that opens the mini program from outside. */
export const apiMaGenerateLink = post<string, LinkRequest>('/ma/generateLink')
