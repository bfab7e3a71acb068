/*
 * Serves the routes that list, bind and unbind the cameras of building sites. They all work on the
 * one array that cameras(db) returns, in which projectId ties a camera to its site. Binding and
 * unbinding change that array first and call countCameras for the site afterwards, so the order of
 * these two steps matters.
 */
import type { CameraBindForm, CameraDevice } from '../../src/api/camera.ts'
import { cameras, countCameras, newCamera, platformOf, YINGTU_SERIAL } from '../data/cameras.ts'
import { siteOf } from '../data/customers.ts'
import { reportStatusOf } from '../data/offlineReports.ts'
import type { Database } from '../database.ts'
import { Refusal, type Service } from '../service.ts'

const SHORTEST_SERIAL = 6

/**
 * Both ids must match, so a camera that now hangs on another site counts as gone from this one.
 */
const cameraOn = (db: Database, projectId: string, deviceId: string) =>
  cameras(db).find((camera) => camera.id === deviceId && camera.projectId === projectId)

/** Which cameras hang on which sites. */
export function siteCameraArea(rest: Service) {
  rest.get<{ businessId: string }>('/device/camera/list', ({ input, db }): CameraDevice[] =>
    cameras(db)
      .filter(({ projectId }) => projectId === input.businessId)
      .map((camera) => ({ ...camera, offlineReportStatus: reportStatusOf(db, camera) })),
  )

  // Changes nothing: the call only confirms that the camera still hangs on this site.
  rest.post<{ deviceId: string; projectId: string }>('/device/camera/refreshDeviceStatus', ({ input, db }) => {
    if (!cameraOn(db, input.projectId, input.deviceId)) throw new Refusal('该摄像头已解绑')
  })

  /** The codes on one brand's cameras say more than the serial number. */
  rest.get<{ pkdn: string }>('/device/camera/yingtu/getEquipmentName', ({ input }) => ({
    equipmentName: YINGTU_SERIAL.exec(input.pkdn)?.[0] ?? '',
  }))

  // Gives one entry for each matching camera record, and an empty list for a number that is bound
  // nowhere.
  rest.get<CameraBindForm>('/device/camera/listRelationByDeviceNo', ({ input, db }) =>
    cameras(db)
      .filter(({ deviceNo, devicePlatform }) => deviceNo === input.deviceNo && devicePlatform === input.devicePlatform)
      .map(({ projectId }) => ({ projectId, projectName: siteOf(db, projectId).name })),
  )

  rest.post<CameraBindForm>('/device/camera/bind', ({ input, db }) => {
    const { businessId, deviceNo, devicePlatform } = input
    const site = siteOf(db, businessId)
    // The number must have at least six characters, and its platform as platformOf derives it must
    // be the one the form names. "12345" already fails on its length.
    const exists = deviceNo.length >= SHORTEST_SERIAL && platformOf(deviceNo) === devicePlatform
    if (!exists) throw new Refusal(`设备号${deviceNo}不存在`)
    // Looks at the cameras of all sites, so binding a number again to its own site is refused too.
    if (cameras(db).some((camera) => camera.deviceNo === deviceNo)) throw new Refusal('该摄像头已绑定其他工地')
    cameras(db).push(newCamera(site, db.newId(), deviceNo))
    countCameras(db, site)
  })

  rest.post<{ businessId: string; deviceId: string }>('/device/camera/unbind', ({ input, db }) => {
    const camera = cameraOn(db, input.businessId, input.deviceId)
    if (!camera) throw new Refusal('该摄像头已解绑')
    // The camera was just found in this array, so indexOf cannot give -1, with which splice would
    // drop the last entry instead.
    cameras(db).splice(cameras(db).indexOf(camera), 1)
    countCameras(db, siteOf(db, input.businessId))
  })
}
