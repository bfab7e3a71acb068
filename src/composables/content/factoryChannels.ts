/** A channel on which one of the company's factories shows its work. */
interface VideoChannelEntry {
  base: string
  name: string
  /** The channel's account, by which everybody knows it. */
  finderUserName: string
  desc: string
}

export const FACTORY_CHANNELS: VideoChannelEntry[] = [
  { base: '杭州', name: '栖筑橱柜工厂', finderUserName: 'factory-1', desc: '柜体从开料到封边' },
  { base: '湖州', name: '栖筑木门工厂', finderUserName: 'factory-2', desc: '一扇门的二十道工序' },
  { base: '嘉兴', name: '栖筑地板工厂', finderUserName: 'factory-3', desc: '实木与多层地板' },
  { base: '佛山', name: '栖筑瓷砖工厂', finderUserName: 'factory-4', desc: '窑炉边的一天' },
  { base: '台州', name: '栖筑卫浴工厂', finderUserName: 'factory-5', desc: '花洒与龙头的检测线' },
]

export interface ChannelLiveStatus {
  finderUserName: string
  isLiving: boolean
  status: string
  nickname: string
  headUrl: string
  description: string
  feedId: string
}

/** Nothing outside WeChat tells whether a channel is live: until something does, none is. */
export const liveSource = {
  read: async (finderUserName: string): Promise<ChannelLiveStatus> => ({
    finderUserName,
    isLiving: false,
    ...{ status: '', nickname: '', headUrl: '', description: '', feedId: '' },
  }),
}

const KEPT_MS = 60_000
const known = new Map<string, { status: ChannelLiveStatus; readAt: number }>()

export async function getChannelLiveStatus(finderUserName: string) {
  const last = known.get(finderUserName)
  if (last && Date.now() - last.readAt < KEPT_MS) return last.status
  const status = await liveSource.read(finderUserName)
  known.set(finderUserName, { status, readAt: Date.now() })
  return status
}

/** Whether the factories are live, by their accounts. */
export async function fetchChannelLiveMap() {
  const statuses = await Promise.all(FACTORY_CHANNELS.map(({ finderUserName }) => getChannelLiveStatus(finderUserName)))
  return new Map(statuses.map((status) => [status.finderUserName, status]))
}
