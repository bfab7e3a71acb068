/*
 * Puts together random Chinese names and mobile numbers from fixed lists, drawing on the generator
 * passed in.
 */
import type { Random } from '../random.ts'

const SURNAMES = [
  ...'王李张刘陈杨黄赵吴周徐孙马朱胡郭何林罗高郑梁谢宋唐许邓冯韩曹曾彭萧蔡潘田董袁于余叶蒋杜苏魏程吕丁沈任姚卢傅钟姜崔谭廖范汪陆金石戴贾韦夏邱方侯邹熊孟秦白江阎薛尹段雷',
]
const GIVEN =
  `伟 芳 娜 敏 静 丽 强 磊 洋 艳 勇 军 杰 娟 涛 明 超 霞 平 刚 桂英 文华 建国 志强 秀兰 海燕 晓东 玉梅 立新 国庆
  雨欣 梓涵 浩宇 欣怡 子轩 诗涵 宇航 佳琪 俊熙 思远 一帆 若彤 嘉怡 天佑 书瑶 景天 亦菲 慧敏 春晖 雪松 学文 爱华 红梅 振宇 晨曦
  婉婷 启明 云鹏 清怡 泽民 少峰 淑贞 宏伟 凯旋 悦宁 予安 知夏 沐阳`.split(/\s+/)

export const fullName = (random: Random) => random.pick(SURNAMES) + random.pick(GIVEN)

/**
 * A 1, two digits and eight more make the eleven of a mobile number.
 */
export const mobile = (random: Random) =>
  `1${random.pick(['35', '36', '37', '38', '39', '50', '58', '59', '82', '87', '88'])}${random.whole(10000000, 99999999)}`
