import type { SchemeWorkItem } from '../../src/api/scheme.ts'
import { collection, type Database } from '../database.ts'

/** Room by room: the work, how much of it and what that costs. Some is still to be measured. */
const PACKAGES: Record<string, Record<string, string>> = {
  基础施工包: {
    客厅: '墙面乳胶漆 62 ㎡ 38, 地面找平 31 ㎡ 42, 吊顶石膏线 24 m 35',
    厨房: '墙地砖铺贴 28 ㎡ 96, 烟道包管 1 项 280',
    卫生间: '防水施工 0 ㎡ 65, 墙地砖铺贴 22 ㎡ 96',
  },
  水电施工包: { 全屋: '强电布线 180 m 26, 弱电布线 60 m 22, 给水管路 45 m 48, 排水改造 3 处 260' },
}

const changed = collection('packageWork', () => new Map<string, Partial<SchemeWorkItem>>())
export const changePackageWork = (db: Database, work: SchemeWorkItem) => changed(db).set(work.id, work)

/** What the packages of a quotation hold. */
export function packageWork(db: Database, schemeId: string) {
  const workIn = (place: string, list: string) =>
    list.split(', ').map((entry, index) => {
      const [workName = '', qty, unit, unitPrice] = entry.split(' ')
      const id = `${schemeId}-${place}${index}`
      return { id, workName, qty: Number(qty), unit, unitPrice: Number(unitPrice), ...changed(db).get(id) }
    })
  const packages = Object.entries(PACKAGES).map(([name, rooms]) => [
    name,
    Object.entries(rooms).map(([spaceName, list], index) => {
      return { roomId: String(index + 1), spaceName, workList: workIn(name + spaceName, list) }
    }),
  ])
  return Object.fromEntries(packages)
}
