import { keepLocalFile } from './files'
import { facility, unsupported } from './shell'

/** Every phone plays these; what a browser chooses by itself, some don't. */
const PREFERRED = 'audio/mp4;codecs=mp4a.40.2'
const ENDINGS: Partial<Record<string, string>> = { 'audio/mp4': 'm4a', 'audio/ogg': 'ogg' }

/** A recording that has begun. */
export interface SoundRecording {
  stop: () => void
  /** The local path of the sound once it has ended, by `stop` or because the phone needed its microphone. */
  file: Promise<string>
}

/** Refused with "auth" when the user does not let the app listen. */
export const recordSound = facility('recordSound', async (): Promise<SoundRecording> => {
  const microphone = await navigator.mediaDevices?.getUserMedia({ audio: true }).catch(({ name }: Error) => {
    throw new Error(`recordSound:fail ${name === 'NotAllowedError' ? 'auth deny' : name}`)
  })
  // Browsers hide it from pages that did not come over a safe connection.
  if (!microphone) throw unsupported('recordSound')

  const mimeType = MediaRecorder.isTypeSupported(PREFERRED) ? PREFERRED : undefined
  const recorder = new MediaRecorder(microphone, { mimeType })
  const file = new Promise<string>((resolve, reject) => {
    recorder.ondataavailable = ({ data }) => {
      const ending = ENDINGS[data.type.split(';')[0]!] ?? 'webm'
      if (data.size) resolve(keepLocalFile(data, `recording.${ending}`))
      else reject(new Error('recordSound:fail empty'))
    }
    recorder.onerror = () => reject(new Error('recordSound:fail'))
  }).finally(() => microphone.getTracks().forEach((track) => track.stop()))
  recorder.start()
  return { file, stop: () => recorder.state === 'recording' && recorder.stop() }
})
