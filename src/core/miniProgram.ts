import { envConfig } from './config'

/** The customers' mini program: as WeChat calls it when it is opened, and as its codes name it. */
export const MINI_PROGRAM = { id: 'gh_8e51f0a4c7d2', appid: 'wx5e0a9d17c4b2f680' }

/** The program in which people who may become customers look at building sites. */
const SITE_PROGRAM_APPID = 'wx0c86f2e4a91d5b73'

const isTrial = envConfig.envVersion === 'UAT'

/** Test environments open the program's trial version. */
export const programVersion = isTrial ? 'trial' : 'release'
export const programType = isTrial ? 2 : 0

/** Asks for a code that opens a page of a program; the scene travels as JSON text. */
const codeRequest = (appid: string, page: string, scene: object, width: number) => ({
  encrypt: true,
  appid,
  page,
  originalScene: JSON.stringify(scene),
  envVersion: programVersion,
  width,
  autoColor: false,
  isHyaline: false,
  lineColorR: 1,
  lineColorG: 1,
  lineColorB: 1,
})

export const sharedPageCode = (page: string, scene: object) => codeRequest(MINI_PROGRAM.appid, page, scene, 500)

export const siteIntroductionCode = (scene: object) =>
  codeRequest(SITE_PROGRAM_APPID, 'pages-business/decoration/my-project-introduce-imgs', scene, 400)
