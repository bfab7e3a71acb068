import type { Service } from '../service.ts'

export function releaseArea(gateway: Service) {
  gateway.open.get('/kovabase/anonymous/internal/release/getReleaseCurrentByTypeToAnonymous', ({ input, db }) => ({
    id: '1',
    type: input.type,
    // The installed version: nothing to upgrade.
    version: 100,
    versionName: '1.0.0',
    updateType: 0,
    content: '1. 工地播报支持视频\n2. 客户列表筛选更快\n3. 修复已知问题',
    publishDt: db.day(-12, 10),
    releasePageUrl: '',
    releaseWgtUrl: '',
    releaseHarmonyWgtUrl: '',
    andriodUrl: '',
    plistUrl: '',
  }))
}
