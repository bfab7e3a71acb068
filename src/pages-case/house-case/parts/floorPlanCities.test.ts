/*
 * Pins floorPlanCityId to the expected numbers for pairs of province and city; a pair without a
 * number gives undefined and no error.
 */
import { expect, it } from 'vitest'
import { floorPlanCityId } from './floorPlanCities'

it.each([
  ['北京市', '北京市', 36],
  ['黑龙江省', '大兴安岭地区', 142],
  ['广东省', '云浮市', 309],
  ['青海省', '海南藏族自治州', 466],
  ['海南省', '中沙群岛', 344],
  ['安徽省', '宣城市', 202],
  ['山东省', '菏泽市', 239],
  ['河南省', '济源市', 257],
  ['湖北省', '神农架林区', 274],
  ['四川省', '凉山彝族自治州', 405],
  ['云南省', '迪庆藏族自治州', 430],
  ['新疆维吾尔自治区', '五家渠市', 492],
  ['台湾省', '台北市', undefined],
])('%s %s has the number %s', (province, city, id) => {
  expect(floorPlanCityId(province, city)).toBe(id)
})
