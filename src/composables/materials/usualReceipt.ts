import { apiProjectMemberGetOneByDefaultType, type ProjectInfo } from '@/api/project'
import { dataOf } from '@/core/reply'
import { regionNameOf, type Receipt } from '../documents/delivery'

/** Where a site's materials go, and who usually takes them there; empty when nobody is known. */
export async function usualReceipt(site: ProjectInfo): Promise<Receipt> {
  const { customerId, region, houseProjectName = '', houseNum = '' } = site
  const [member, regionName] = await Promise.all([
    dataOf(apiProjectMemberGetOneByDefaultType({ id: customerId })),
    regionNameOf(region),
  ])
  if (!member) return {}
  const { userName: receiver, userPhone: receiverTel } = member
  return { receiver, receiverTel, receiverRegion: region, regionName, receiverAddress: houseProjectName + houseNum }
}
