import { collection } from '../database.ts'
import { findIn } from '../records.ts'
import { pageOf, type Service } from '../service.ts'

const NEWS = [
  ['工地播报支持视频', '播报时可以上传三分钟以内的视频，业主在小程序中直接播放。'],
  ['客户列表筛选更快', '筛选条件合并为一次查询，结果即时刷新。'],
  ['照片水印可自定义', '企业管理员可以设置水印的内容、位置与透明度。'],
  ['辅料下料支持复制', '从历史领料单一键复制到其他工地。'],
]

/** The update log; the latest entry comes first. */
const versions = collection('versions', (db) =>
  Array.from({ length: 23 }, (_, index) => {
    const [title, detail] = NEWS[index % NEWS.length]!
    return {
      id: String(100 - index),
      versionName: `V1.${22 - index}.0 ${title}`,
      publishTime: db.day(-index * 14 - 3, 10),
      versionDetail: `<h3>${title}</h3><p>${detail}</p><p><img src="/bucket/VELK/images/homes/home-${(index % 8) + 1}.png" width="100%"></p>`,
    }
  }),
)
/** Ids of those who have opened the log since the latest entry. */
const readers = collection('version readers', () => new Set<string>())
/** Ids of those whom the popup has told of the latest entry. */
const informed = collection('informed users', () => new Set<string>())

export function versionArea(rest: Service) {
  rest.post('/versions/page', ({ input, db, user }) => {
    readers(db).add(user.id)
    return pageOf(versions(db), input)
  })
  rest.get('/versions/info', ({ input, db }) => findIn(versions(db), input.id, '更新日志不存在'))
  rest.post('/versions/select/currentUser/newPopupVersion', ({ db, user }) => {
    const isNews = !readers(db).has(user.id) && !informed(db).has(user.id)
    informed(db).add(user.id)
    return isNews ? versions(db)[0] : null
  })
  rest.post('/versions/currentUser/hasUnRead', ({ db, user }) => !readers(db).has(user.id))
}
