import { lockOrientation } from './orientation'

/** Safari on iPhones fills the screen in a way of its own, and with videos only. */
type AppleVideo = Omit<HTMLVideoElement, 'requestFullscreen'> &
  Partial<Pick<HTMLVideoElement, 'requestFullscreen'>> & { webkitEnterFullscreen?: () => void }

/** Shows a video as large as the screen, on its side where the phone lets itself be turned. */
export async function fillScreen(video: AppleVideo) {
  if (!video.requestFullscreen) return video.webkitEnterFullscreen?.()
  await video.requestFullscreen()
  await lockOrientation('landscape').catch(() => {})
}
