import { version } from '../../package.json'

/** Raised with every release; the server's release record is compared with it. */
const VERSION_CODE = '100'

/** What is known of the phone and the app without asking. */
export interface PhoneFacts {
  osName: string
  appId: string
  appName: string
  /** Version of the installed package; the pages inside it may be newer. */
  appVersion: string
  appWgtVersion: string
  versionCode: string
  /** The store through which the app was installed. */
  channel: string
  installTime: string
  updateTime: string
  privacyConsent: boolean
  /** The link that started or woke the app. */
  launchArguments: string
  brand: string
}

export interface PhoneEvents {
  pushMessage: { type: 'receive' | 'click'; data: { title?: string; content?: string; payload?: unknown } }
  deviceBack: void
  foregroundChange: boolean
  /** The phone asks for a page by its path. */
  newPath: { path?: string }
}

interface PhoneCall {
  name: string
  args: unknown[]
}

/**
 * `window.phone` is where the app meets what it runs in. A phone's shell puts its facts there before the app starts
 * and reports events. In a browser tests do the same, read what the app asked of the phone, and set answers.
 */
export interface Phone {
  facts: PhoneFacts
  calls: PhoneCall[]
  /** By the facility's name: a value, an error to refuse with, or a function of the arguments. */
  answers: Record<string, unknown>
  emit: <Name extends keyof PhoneEvents>(event: Name, payload: PhoneEvents[Name]) => void
}

declare global {
  interface Window {
    phone: Phone
  }
}

const MOST_CALLS = 200
const given = window.phone as Partial<Phone> | undefined
/** Only a phone's shell holds an installed app. A browser loads the pages of today at every start. */
export const hasShell = !!given
const handlers = new Map<keyof PhoneEvents, Set<(payload: never) => unknown>>()

export const phone: Phone = {
  calls: [],
  answers: {},
  ...given,
  facts: {
    osName: 'android',
    appId: 'com.qizhu.staff',
    appName: '栖筑家装',
    appVersion: version,
    appWgtVersion: version,
    versionCode: VERSION_CODE,
    channel: '',
    installTime: '',
    updateTime: '',
    privacyConsent: true,
    launchArguments: '',
    brand: '',
    ...given?.facts,
  },
  emit: (event, payload) => handlers.get(event)?.forEach((run) => run(payload as never)),
}
window.phone = phone

export function onPhoneEvent<Name extends keyof PhoneEvents>(
  event: Name,
  run: (payload: PhoneEvents[Name]) => unknown,
) {
  if (!handlers.has(event)) handlers.set(event, new Set())
  handlers.get(event)!.add(run)
}

/** What the phone or the browser can't do at all is refused in these words. */
export const unsupported = (name: string) => new Error(`${name}:fail not supported`)
export const isUnsupported = ({ message }: Error) => message.includes('not supported')

const isMissing = (error: unknown) =>
  ['UNIMPLEMENTED', 'UNAVAILABLE'].includes((error as { code?: string } | null)?.code ?? '')

/** Something that the app asks of the phone. What the phone or the browser lacks is refused with a plain text. */
export function facility<Args extends unknown[], Answer>(name: string, work: (...args: Args) => Promise<Answer>) {
  return async (...args: Args): Promise<Answer> => {
    phone.calls.push({ name, args })
    if (phone.calls.length > MOST_CALLS) phone.calls.shift()
    if (name in phone.answers) {
      const answer = phone.answers[name]
      if (answer instanceof Error) throw answer
      return (typeof answer === 'function' ? answer(...args) : answer) as Answer
    }
    try {
      return await work(...args)
    } catch (error) {
      throw isMissing(error) ? unsupported(name) : error
    }
  }
}
