import type { Service } from '../service.ts'

/** Holds nothing, as there is nothing newer than the installed app. */
const PACKAGE = { type: 'application/zip', bytes: new Uint8Array(22) }
PACKAGE.bytes.set([0x50, 0x4b, 5, 6])
const PACKAGE_KEY = 'VELK/release/app-1.0.0.wgt'

export function releaseArea(gateway: Service) {
  gateway.open.get(
    '/kovabase/anonymous/internal/release/getReleaseCurrentByTypeToAnonymous',
    ({ input, db, request }) => {
      db.group.files.set(PACKAGE_KEY, PACKAGE)
      const packageUrl = new URL(`/bucket/${PACKAGE_KEY}`, request.url).href
      return {
        id: '1',
        type: input.type,
        // The installed version: nothing to upgrade.
        version: 100,
        versionName: '1.0.0',
        updateType: 0,
        content: '1. 工地播报支持视频\n2. 客户列表筛选更快\n3. 修复已知问题',
        publishDt: db.day(-12, 10),
        releasePageUrl: new URL('/', request.url).href,
        releaseWgtUrl: packageUrl,
        releaseHarmonyWgtUrl: packageUrl,
      }
    },
  )
}
