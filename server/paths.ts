/** Where the local service answers, all on the app's own origin. */
const SERVICE_PATHS = /^\/(service|gateway|bucket|amap|preview|cameras|console)(\/|\?|$)/

export const isServicePath = (path = '') => SERVICE_PATHS.test(path)
