/*
 * Gives out the live picture and the recordings of cameras and passes turning commands on to the
 * camera aims. A single step is one request, while a continuous turn begins with one request and
 * ends with another. Steps and starts need the camera to be online. The other routes do without
 * that check.
 */
import { beginTurn, endTurn, turnStep } from '../data/cameraAims.ts'
import { cameras } from '../data/cameras.ts'
import { recordingsOf } from '../data/recordings.ts'
import type { Database } from '../database.ts'
import { findIn } from '../records.ts'
import { Refusal, type Service } from '../service.ts'

const MOST_SPANS = 64

/**
 * Directions are unit steps in which y grows downwards, so up is -1.
 */
const UP = { x: 0, y: -1 }
const DOWN = { x: 0, y: 1 }
const LEFT = { x: -1, y: 0 }
const RIGHT = { x: 1, y: 0 }
const COMMANDS: Record<string, typeof UP> = {
  cloud_deck_up: UP,
  cloud_deck_down: DOWN,
  cloud_deck_left: LEFT,
  cloud_deck_right: RIGHT,
}
/**
 * Continuous turns name their direction by number and single steps by command, but both lead to
 * the same four vectors.
 */
const DIRECTIONS: Record<number, typeof UP> = { 1: UP, 2: DOWN, 3: LEFT, 4: RIGHT }

export const cameraOf = (db: Database, deviceId?: string) => findIn(cameras(db), deviceId, '摄像头不存在或已解绑')

function onlineCamera(db: Database, deviceId: string) {
  const camera = cameraOf(db, deviceId)
  if (camera.onlineStatus !== 'online') throw new Refusal('摄像头已离线')
  return camera
}

function known<T>(entry: T | undefined) {
  // The tables' types promise an entry for each key, yet a direction of 5 gives undefined at run
  // time and is refused here.
  if (!entry) throw new Refusal('不支持的云台指令')
  return entry
}

interface Device {
  deviceId: string
}

/** What cameras show and have recorded, and how they are turned. */
export function cameraLiveArea(rest: Service) {
  rest.post<Device>('/device/camera/live', ({ input, db }) => {
    const { id, onlineStatus } = cameraOf(db, input.deviceId)
    // An offline camera gets an empty answer rather than a refusal.
    return onlineStatus === 'online' ? { flvsUrl: `/cameras/${id}.flv` } : {}
  })

  rest.post<Device & { hideVoice: boolean; hideYuntai: boolean; talkback: boolean }>(
    '/device/camera/live/h5',
    ({ input, db, request, token }) => {
      const { id, deviceNo, devicePlatform } = cameraOf(db, input.deviceId)
      const query = new URLSearchParams({ deviceId: id, deviceNo, devicePlatform, token, authorization: token })
      // The parameters stand behind the #, so the page in the browser has to read them itself.
      return { h5url: new URL(`/cameras/#/cameraH5?${query}`, request.url).href }
    },
  )

  rest.post<Device & { cmd: string }>('/device/camera/live/cloudDeckControl', ({ input, db }) => {
    turnStep(db, onlineCamera(db, input.deviceId).id, known(COMMANDS[input.cmd]))
  })
  rest.post<Device & { direction: number }>('/device/camera/live/cloudDeckControlStart', ({ input, db }) => {
    beginTurn(db, onlineCamera(db, input.deviceId).id, known(DIRECTIONS[input.direction]))
  })
  rest.post<Device>('/device/camera/live/cloudDeckControlStop', ({ input, db }) => {
    // There is no online check here, so a camera that went offline during a turn doesn't cause a
    // refusal.
    endTurn(db, input.deviceId)
  })

  rest.post<Device & { startTime: number; endTime: number }>('/device/camera/live/playback', ({ input, db }) => {
    const { deviceId, startTime, endTime } = input
    const spans = recordingsOf(cameraOf(db, deviceId), startTime)
    // A span must lie wholly within the times asked for, so one that begins before startTime is
    // left out. At most the first 64 are returned.
    return { times: spans.filter(({ start, end }) => start >= startTime && end <= endTime).slice(0, MOST_SPANS) }
  })
}
