import type { ProjectInfo } from '@/api/project'

/** A site's page as it is passed on to customers, and what the share is counted for. */
export const siteShare = ({ id, name = '', houseProjectName = '' }: ProjectInfo) => ({
  shareData: { path: 'pages-project/project-detail/index', id, name: houseProjectName, title: `${name}工地详情` },
  behaviorData: { businessType: 'project-detail', businessName: '项目详情', businessId: id },
})
