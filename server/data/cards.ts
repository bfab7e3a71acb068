/*
 * Gives each member of staff whose account has a password a calling card, filled from the staff
 * record and the number of teams the person is in. Cards are found by user id, and saving changes
 * the stored card itself or adds one for somebody who had none.
 */
import { collection, type Database } from '../database.ts'
import { staff, type Staff } from './staff.ts'
import { teamMembers } from './team.ts'

const INTRODUCTIONS: Record<string, string> = {
  ShoppingGuide: '从事家装行业八年，熟悉整装与全屋定制，陪您从看方案到验收的每一步。',
  Designer: '擅长现代简约与原木风格，重视收纳与动线，已完成两百余套住宅设计。',
  ProjectManager: '持证项目经理，现场管理十二年，坚持样板先行、节点验收、每日播报。',
}

/**
 * Has all fields of a card, so that the spread in the collection only replaces what is known. The
 * id is the user's with a 9 after it: 12 becomes 129.
 */
const blankCard = ({ id, department }: Staff) => ({
  id: `${id}9`,
  userId: id,
  avatar: '',
  name: '',
  phone: '',
  position: '',
  qrCode: '',
  serviceCustomer: '',
  introduction: '',
  tmplType: 'template1',
  department: { ...department, region: department.address },
})

type Card = ReturnType<typeof blankCard>

/** The calling cards; who has never signed in has none yet. */
export const cards = collection('cards', (db) =>
  staff(db)
    .filter(({ account }) => account.password)
    .map((user): Card => ({
      ...blankCard(user),
      avatar: user.avatar,
      name: user.name,
      phone: user.phone,
      position: user.position.typeName,
      qrCode: 'VELK/images/people/wechat-code.png',
      serviceCustomer: String(teamMembers(db).filter(({ userId }) => userId === user.id).length || ''),
      introduction:
        INTRODUCTIONS[user.position.type] ?? `${db.company.shortName}${user.position.typeName}，很高兴为您服务。`,
    })),
)

/**
 * Undefined for somebody without a password, until a first card is saved for them.
 */
export const cardOf = (db: Database, userId?: string) => cards(db).find((card) => card.userId === userId)

export function saveCard(db: Database, user: Staff, content: Partial<Card>) {
  const card = cardOf(db, user.id) ?? blankCard(user)
  // Compares by identity: a card just made from the blank is not in the list yet, while one that
  // was found is not added twice.
  if (!cards(db).includes(card)) cards(db).push(card)
  // Fields that the content lacks keep their values.
  Object.assign(card, content)
}
