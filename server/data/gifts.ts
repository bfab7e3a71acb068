/*
 * Turns a compact list of gifts into materials of type 'gift' when the module loads. Ids and stock
 * figures follow from the place in the list, so new gifts belong at its end.
 */
import type { Material } from '../../src/api/material.ts'

const PICTURE = 'VELK/images/materials/gift.png'
/** What the company pays, as a share of what its customers would. */
const SHARE_PAID = 0.65

/** Name, brand, model, size, unit and price. */
const GIFTS = [
  '智能门锁 筑邻 ZS-F5 适用40-100mm门厚 把 1280',
  '扫地机器人 澜岳 SD-20 激光导航 台 1899',
  '除螨吸尘器 澜岳 CM-8 手持 台 399',
  '空气净化器 澜岳 KJ-500 适用60㎡ 台 1560',
  '电动晾衣架 匠禾 LY-3 带照明 套 1180',
  '厨房净水器 沐川 JS-800 反渗透 台 1680',
  '恒温花洒 澜岳 HS-2 三挡出水 套 680',
  '乳胶枕 匠禾 RJ-60 60×40cm 对 298',
  '记忆棉床垫 匠禾 CD-180 1.8×2.0m 张 2380',
  '全屋开荒保洁 栖筑 KH-1 120㎡以内 次 600',
]

export const gifts = GIFTS.map((entry, index): Material => {
  // Single spaces part the six fields, so no field may contain one.
  const [name = '', brand, model, spec, unit, price] = entry.split(' ')
  // A price of 298 gives 193.7, rounded to 194; packagePrice takes the same figure.
  const costPrice = Math.round(Number(price) * SHARE_PAID)
  return {
    id: `gift_${index + 1}`,
    type: 'gift',
    status: 'ENABLE',
    name,
    brand,
    model,
    spec,
    unit,
    salesPrice: Number(price),
    costPrice,
    packagePrice: costPrice,
    stockNum: (index * 7) % 30,
    catalogIdList: ['catalog_gift'],
    imageUrl: PICTURE,
    carouselList: [{ path: PICTURE }],
  }
})
