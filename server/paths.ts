/** Where the local service answers, all on the app's own origin. */
export const SERVICE_PATHS = ['/service', '/gateway', '/bucket', '/amap', '/preview'] as const
