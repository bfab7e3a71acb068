/** Households by how they live … */
export const byState = {
  noScannedCount: '未扫楼',
  noneCount: '未知',
  noDecorateCount: '未装',
  decoratedCount: '已装',
  livedCount: '已住',
}

/** … and by who decorated for them. */
export const byDecorator = {
  otherCompanyCount: '装修公司',
  selfDecorateCount: '客户自装',
  selfCompanyCount: '自家公司',
}
