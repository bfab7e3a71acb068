import type { PageResult } from '@/core/rest'
import { APP, gatewayBaseOptions, get, post, read } from './define'
import type { UploadedFile } from './file'

/** A picture or video by which a site is shown to people who may become customers. */
export interface IntroductionFile extends UploadedFile {
  /** The address of the video's picture. */
  poster?: string
}

interface IntroductionQuery {
  projectId: string
  businessType: 'PROJECT_INTRODUCTION'
}

export const apiProjectInfoGetByProjectIdAndBusinessType = get<IntroductionFile[] | undefined, IntroductionQuery>(
  '/projectInfo/getByProjectIdAndBusinessType',
)
/** Takes the whole list: what is not in it is gone. */
export const apiProjectInfoSaveDiagram = post<unknown, IntroductionQuery & { attachmentList: IntroductionFile[] }>(
  '/projectInfo/saveDiagram',
  { fixed: APP, toast: false },
)

export const apiAppcenterAnonymousWxMaQrCodeCreate = post<{ qrcodeUrl: string }>(
  '/appcenter/anonymous/wx/ma/qrCode/create',
  gatewayBaseOptions,
)

/** Somebody who has scanned the code of a site and signed up for a visit to a store. */
export interface IntroductionRegistration {
  id: string
  createDt?: number
  /** 1 once a store has confirmed the visit. */
  verificationStatus?: number
  customerName?: string
  /** Masked. */
  customerTel?: string
  customerTelNoEncryption?: string
  address?: string
  /** Whose code was scanned. */
  sharerName?: string
  verificationShopName?: string
}

export interface RegistrationQuery {
  keyword?: string
  verificationStatus?: number
  /** One of the two: all registrations of the company, or those by the codes of one colleague. */
  tenantId: string | null
  sharerId: string | null
}

export const apiProxyPersonalcenterRegistrationPage = read<
  PageResult<IntroductionRegistration>,
  RegistrationQuery & { pageNo: number; pageSize: number }
>('/proxy/personalcenter/registration/page')
