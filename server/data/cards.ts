import { collection, type Database } from '../database.ts'
import { staff } from './staff.ts'

const INTRODUCTIONS: Record<string, string> = {
  ShoppingGuide: '从事家装行业八年，熟悉整装与全屋定制，陪您从看方案到验收的每一步。',
  Designer: '擅长现代简约与原木风格，重视收纳与动线，已完成两百余套住宅设计。',
  ProjectManager: '持证项目经理，现场管理十二年，坚持样板先行、节点验收、每日播报。',
}

/** The calling card of everybody. */
export const cards = collection('cards', (db, random) =>
  staff(db).map((user) => ({
    id: `${user.id}9`,
    userId: user.id,
    avatar: user.avatar,
    name: user.name,
    phone: user.phone,
    position: user.position.typeName,
    qrCode: 'VELK/images/common/qr-code.png',
    serviceCustomer: String(random.whole(20, 480)),
    introduction:
      INTRODUCTIONS[user.position.type] ?? `${db.company.shortName}${user.position.typeName}，很高兴为您服务。`,
    tmplType: 'template1',
    department: user.department,
  })),
)

export const cardOf = (db: Database, userId?: string) => cards(db).find((card) => card.userId === userId)!
