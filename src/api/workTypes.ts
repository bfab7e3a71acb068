/** The kinds of work of the quota library, with the labour and the auxiliary material that each calls for. */
export const workTypeMapList = (
  [
    ['chaiqiang', '拆除项目', '拆墙工', '其他材料'],
    ['shuidian', '水电项目', '水电工', '水电材料'],
    ['mugong', '木工项目', '木工', '木工材料'],
    ['niwa', '砌筑项目、泥瓦项目', '泥瓦工', '泥工材料'],
    ['fangshui', '防水项目', '防水工', '防水材料'],
    ['yougong', '油工项目', '油工', '油工材料'],
    ['other', '其他项目', '其他劳务', '其他材料'],
    ['dingzhi', '定制项目', '定制安装工', '其他材料'],
    ['kaigong', '开工准备', '开工', '开工'],
    ['chaichu', '拆除项目', '拆除', '拆除'],
    ['qizhu', '砌筑项目', '砌筑', '砌筑'],
    ['xinshuidian', '水电项目', '水电', '水电'],
    ['xindinuan', '地暖项目', '地暖', '地暖'],
    ['mugong', '木工项目', '木工', '木工'],
    ['xinniwa', '泥瓦项目', '泥瓦', '泥瓦'],
    ['xinfangshui', '防水项目', '防水', '防水'],
    ['yougong', '油工项目', '油工', '油工'],
    ['meifeng', '美缝项目', '美缝', '美缝'],
    ['anzhuang', '安装阶段', '安装', '安装'],
    ['xinother', '其他项目', '其他', '其他'],
  ] as const
).map(([value, categoryName, personalType, materialType]) => ({ value, categoryName, personalType, materialType }))

/** How a kind of work is called on a site of that construction mode; of two entries with one code the first counts. */
export function workTypeName(workerType: string, constructionMode?: string) {
  const found = workTypeMapList.find(({ value }) => value === workerType)
  return (constructionMode === 'construction_package' ? found?.categoryName : found?.personalType) ?? ''
}
