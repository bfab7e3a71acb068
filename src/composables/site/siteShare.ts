import type { ProjectInfo } from '@/api/project'
import { envConfig } from '@/core/config'
import { buildOssUrl } from '@/core/oss'
import { defaultThemeImage } from '../share/share'
import type { ShareData } from '../share/useShare'

const SITE_PAGE = 'pages-project/project-detail/index'
const POSTER_WIDTH = 720

/** Stands for any site that has no picture yet: `defaultThemeImage`, but always from the production's bucket. */
export const SITE_PICTURE = `${envConfig.ossProUrl}/VELK/images/share/broadcastDefaultBg.png`

/** A site's page as it is passed on to customers, and what the share is counted for. */
export const siteShare = ({ id, name = '', houseProjectName = '' }: ProjectInfo) => ({
  shareData: { path: SITE_PAGE, id, name: houseProjectName, title: `${name}工地详情` },
  behaviorData: { businessType: 'project-detail', businessName: '项目详情', businessId: id },
})

/** The same page, opened at something of the site; without a picture of its own, a cover stands for that. */
export const recordShare = (card: ShareData, cover: string, picture = '') => ({
  shareData: { path: SITE_PAGE, image: picture || cover, ...card },
  behaviorData: { businessType: 'project-detail', businessName: '工地详情' },
  themeImage: picture ? buildOssUrl({ path: picture, process: POSTER_WIDTH }) : defaultThemeImage,
})
