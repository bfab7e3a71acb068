/*
 * Tells the app about the current release and puts the files it links to into storage. Each
 * request stores them anew under the same keys, so repeated requests replace and do not pile up.
 * The links are built on the address of the request and lead to /bucket/.
 */
import type { Service } from '../service.ts'

/** An archive that holds nothing, as there is no phone that could install it. */
const PACKAGE = new Uint8Array(22)
// The signature of a ZIP's end record; with the other 18 bytes zero it states no entries, which
// makes 22 bytes a complete, empty archive.
PACKAGE.set([0x50, 0x4b, 5, 6])

/** From this an iPhone learns what to install. */
const manifest = (packageUrl: string) => `<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0"><dict><key>items</key><array><dict>
  <key>assets</key><array><dict>
    <key>kind</key><string>software-package</string>
    <key>url</key><string>${packageUrl}</string>
  </dict></array>
  <key>metadata</key><dict>
    <key>bundle-identifier</key><string>com.example.qizhu</string>
    <key>bundle-version</key><string>3.5.1</string>
    <key>kind</key><string>software</string>
    <key>title</key><string>栖筑家装</string>
  </dict>
</dict></array></dict></plist>
`

export function releaseArea(gateway: Service) {
  gateway.open.get(
    '/kovabase/anonymous/internal/release/getReleaseCurrentByTypeToAnonymous',
    ({ input, db, request }) => {
      // Stores first and returns the link: 'ipa' gives a key ending in app-3.5.1.ipa and a link of
      // /bucket/ plus that key. Without bytes of its own a file gets PACKAGE.
      const store = (ending: string, type: string, bytes = PACKAGE) => {
        const key = `VELK/release/app-3.5.1.${ending}`
        db.group.files.set(key, { type, bytes })
        return new URL(`/bucket/${key}`, request.url).href
      }
      // Stored once, as both resource links below point to the same archive.
      const resources = store('wgt', 'application/zip')
      // Must be stored before the manifest is written, because the manifest contains this link.
      const iphonePackage = store('ipa', 'application/octet-stream')
      return {
        id: '1',
        type: input.type,
        // Companies are further than the number that the app is built with.
        version: 351,
        versionName: '3.5.1',
        updateType: 0,
        content: '1. 工地播报支持视频\n2. 客户列表筛选更快\n3. 修复已知问题',
        publishDt: db.day(-12, 10),
        releasePageUrl: new URL('/pages-common/h5/publish', request.url).href,
        releaseWgtUrl: resources,
        releaseHarmonyWgtUrl: resources,
        andriodUrl: store('apk', 'application/vnd.android.package-archive'),
        plistUrl: store('plist', 'application/xml', new TextEncoder().encode(manifest(iphonePackage))),
      }
    },
  )
}
