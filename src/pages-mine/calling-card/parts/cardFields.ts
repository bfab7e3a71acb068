import type { CardContent } from '@/api/card'

interface CardField {
  key: keyof CardContent
  title: string
  /** Without one the field is a picture. */
  placeholder?: string
  /** Said when the field is empty; fields without it may stay so. */
  missing?: string
  maxlength?: number
  isLong?: boolean
}

/** In the order of the form. */
export const CARD_FIELDS: CardField[] = [
  { key: 'avatar', title: '头像', missing: '请上传头像' },
  { key: 'name', title: '姓名', placeholder: '请填写姓名', missing: '请输入姓名' },
  { key: 'phone', title: '手机', placeholder: '请填写手机号', missing: '请输入手机号码' },
  { key: 'position', title: '职位', placeholder: '请填写职位', missing: '请输入职业' },
  { key: 'qrCode', title: '二维码', missing: '请上传二给码' },
  { key: 'serviceCustomer', title: '服务客户数', placeholder: '请填写服务客户数', maxlength: 6 },
  {
    key: 'introduction',
    title: '个人介绍',
    placeholder: '请输入内容',
    missing: '请输入个人介绍',
    maxlength: 500,
    isLong: true,
  },
]

/** What the form edits of a card. What the card lacks is empty. */
export const contentOf = (card?: CardContent) =>
  Object.fromEntries(CARD_FIELDS.map(({ key }) => [key, card?.[key] ?? ''])) as Required<CardContent>
