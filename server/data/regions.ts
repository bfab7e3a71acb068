/** "code name" by "code name"; the codes go on from the parent's. */
const PLACES: Record<string, string> = {
  '': `11 北京市, 12 天津市, 13 河北省, 14 山西省, 15 内蒙古自治区, 21 辽宁省, 22 吉林省, 23 黑龙江省, 31 上海市, 32 江苏省, 33 浙江省,
    34 安徽省, 35 福建省, 36 江西省, 37 山东省, 41 河南省, 42 湖北省, 43 湖南省, 44 广东省, 45 广西壮族自治区, 46 海南省, 50 重庆市,
    51 四川省, 52 贵州省, 53 云南省, 54 西藏自治区, 61 陕西省, 62 甘肃省, 63 青海省, 64 宁夏回族自治区, 65 新疆维吾尔自治区,
    71 台湾省, 81 香港特别行政区, 82 澳门特别行政区`,
  31: '01 上海市',
  32: `01 南京市, 02 无锡市, 03 徐州市, 04 常州市, 05 苏州市, 06 南通市, 07 连云港市, 08 淮安市, 09 盐城市, 10 扬州市, 11 镇江市,
    12 泰州市, 13 宿迁市`,
  33: `01 杭州市, 02 宁波市, 03 温州市, 04 嘉兴市, 05 湖州市, 06 绍兴市, 07 金华市, 08 衢州市, 09 舟山市, 10 台州市, 11 丽水市`,
  34: `01 合肥市, 02 芜湖市, 03 蚌埠市, 04 淮南市, 05 马鞍山市, 06 淮北市, 07 铜陵市, 08 安庆市, 10 黄山市, 11 滁州市, 12 阜阳市,
    13 宿州市, 15 六安市, 16 亳州市, 17 池州市, 18 宣城市`,
  35: `01 福州市, 02 厦门市, 03 莆田市, 04 三明市, 05 泉州市, 06 漳州市, 07 南平市, 08 龙岩市, 09 宁德市`,
  36: `01 南昌市, 02 景德镇市, 03 萍乡市, 04 九江市, 05 新余市, 06 鹰潭市, 07 赣州市, 08 吉安市, 09 宜春市, 10 抚州市, 11 上饶市`,
  3301: `02 上城区, 05 拱墅区, 06 西湖区, 08 滨江区, 09 萧山区, 10 余杭区, 11 富阳区, 12 临安区, 13 临平区, 14 钱塘区, 22 桐庐县,
    27 淳安县, 82 建德市`,
  330102: `001 清波街道, 002 湖滨街道, 003 小营街道, 004 南星街道, 005 紫阳街道, 006 望江街道, 007 凯旋街道, 008 采荷街道,
    009 四季青街道, 010 闸弄口街道, 011 彭埠街道, 012 笕桥街道, 013 丁兰街道, 014 九堡街道`,
  330105: `001 米市巷街道, 002 湖墅街道, 003 小河街道, 004 和睦街道, 005 拱宸桥街道, 006 大关街道, 007 上塘街道, 008 祥符街道,
    009 康桥街道, 010 半山街道, 011 天水街道, 012 武林街道, 013 长庆街道, 014 潮鸣街道, 015 朝晖街道, 016 文晖街道, 017 东新街道,
    018 石桥街道`,
  330106: `001 北山街道, 002 西溪街道, 003 翠苑街道, 004 古荡街道, 005 灵隐街道, 006 文新街道, 007 蒋村街道, 008 留下街道,
    009 转塘街道, 010 三墩镇, 011 双浦镇`,
  330108: `001 西兴街道, 002 长河街道, 003 浦沿街道`,
  330109: `001 城厢街道, 002 北干街道, 003 蜀山街道, 004 新塘街道, 005 宁围街道, 006 盈丰街道, 007 闻堰街道, 008 新街街道`,
  330110: `001 五常街道, 002 仓前街道, 003 闲林街道, 004 余杭街道, 005 良渚街道, 006 仁和街道, 007 中泰街道`,
  330111: `001 富春街道, 002 春江街道, 003 东洲街道, 004 鹿山街道`,
  330112: `001 锦城街道, 002 锦北街道, 003 锦南街道, 004 玲珑街道, 005 青山湖街道`,
  330113: `001 临平街道, 002 南苑街道, 003 东湖街道, 004 星桥街道, 005 乔司街道, 006 塘栖镇`,
  330114: `001 下沙街道, 002 白杨街道, 003 义蓬街道, 004 河庄街道`,
}

/**
 * The country apart, id and code are the same string of 12 digits, filled up with zeros on the
 * right.
 */
export interface Region {
  id: string
  code: string
  name: string
  /** 0 for the country, 4 for a street. */
  level: number
  /**
   * The country has '0' here, which is the id of no region in the list.
   */
  parentId: string
  /** Ids from the country down to the region itself. */
  parentIds: string
  /**
   * The names along the same path as parentIds, joined by dots instead of commas: 中国.浙江省.杭州市.
   */
  parentIdsName: string
}

/**
 * Root of the tree. Its id begins every parentIds, and its level 0 is what the levels below count
 * up from.
 */
const country: Region = {
  id: '1',
  code: '1',
  name: '中国',
  level: 0,
  parentId: '0',
  parentIds: '1',
  parentIdsName: '中国',
}

/**
 * Walks the table depth first, so each region stands in the list before its own districts or
 * streets. The prefix is the parent's code without the filling zeros, since that is how the table
 * is keyed; parent.code would find nothing.
 */
function below(parent: Region, prefix: string): Region[] {
  // A prefix without an entry ends the recursion with an empty list, as for provinces whose cities
  // aren't listed. Trimming removes the line breaks and indents inside the longer entries.
  const places = PLACES[prefix]?.split(',').map((entry) => entry.trim().split(' ')) ?? []
  return places.flatMap(([end, name = '']) => {
    // Both are strings, so this joins and doesn't add: '3301' and '06' give '330106', whose id is
    // '330106000000'. Its street '001' becomes '330106001000'.
    const code = prefix + end
    const id = code.padEnd(12, '0')
    const region = {
      id,
      code: id,
      name,
      level: parent.level + 1,
      parentId: parent.id,
      parentIds: `${parent.parentIds},${id}`,
      parentIdsName: `${parent.parentIdsName}.${name}`,
    }
    // The short code goes down as the next prefix, while the padded one stays in the region.
    return [region, ...below(region, code)]
  })
}

/** The country, all provinces, the cities around the companies' own and its districts and streets. */
export const regions = [country, ...below(country, '')]
