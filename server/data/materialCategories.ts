const NAMES = {
  assistCategory: '水电辅材 防水辅材 泥瓦辅材 木作辅材 油漆辅材 五金工具',
  materialCategory: '瓷砖 地板 橱柜 木门 卫浴洁具 灯具 窗帘',
  receipt_classify: '整装收款 定制收款 主材收款 其他收款',
}

/** What materials and payments are sorted by, as the whole group keeps it. */
export const materialCategories: Record<string, { id: string; name: string; status: string }[]> = Object.fromEntries(
  Object.entries(NAMES).map(([type, names]) => [
    type,
    names.split(' ').map((name, index) => ({ id: `${type}_${index + 1}`, name, status: 'ENABLE' })),
  ]),
)
