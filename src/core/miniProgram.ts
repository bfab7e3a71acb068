import { envConfig } from './config'

/** The customers' mini program: as WeChat calls it when it is opened, and as its codes name it. */
export const MINI_PROGRAM = { id: 'gh_8e51f0a4c7d2', appid: 'wx5e0a9d17c4b2f680' }

const isTrial = envConfig.envVersion === 'UAT'

/** Test environments open the program's trial version. */
export const programVersion = isTrial ? 'trial' : 'release'
export const programType = isTrial ? 2 : 0
