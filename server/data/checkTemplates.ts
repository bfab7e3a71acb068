/** What is looked at in an acceptance: name and standard. The first two need a photo. */
const ITEMS: Record<string, string> = {
  水电验收: `强弱电间距 强弱电管平行间距不小于300毫米, 水管打压 0.8兆帕保压30分钟压降不超过0.05兆帕, 线管固定 管卡间距不大于800毫米,
    回路标识 配电箱回路标识清晰完整`,
  防水验收:
    '涂刷高度 淋浴区不低于1800毫米其余墙面不低于300毫米, 闭水试验 蓄水48小时楼下无渗漏, 阴角处理 阴角与管根加强处理',
  泥瓦验收:
    '空鼓率 单砖空鼓不超过5%且无边角空鼓, 平整度 2米靠尺误差不大于2毫米, 地漏坡度 排水通畅无积水, 砖缝 缝隙均匀一致',
  木作验收: '龙骨间距 主龙骨间距不大于800毫米, 板缝处理 石膏板留缝并做防裂处理, 水平度 吊顶水平误差不大于3毫米',
  油漆验收: '平整度 侧光检查无明显波浪, 阴阳角 方正顺直误差不大于2毫米, 涂刷质量 颜色均匀无流坠无透底',
  竣工验收: `墙地面 完好洁净无破损, 门窗五金 开关顺畅无异响, 水电通畅 龙头排水与开关插座全部测试正常, 洁具灯具 安装牢固使用正常,
    现场清洁 保洁完成无建筑垃圾`,
}

const PHOTOGRAPHED = 2

/** How acceptances are checked. */
export const checkTemplates = Object.entries(ITEMS).map(([name, items], index) => ({
  id: String(index + 1),
  name: `${name}标准`,
  checkTemplateItemList: items.split(/,\s+/).map((entry, position) => {
    const [itemName = '', standardDesc = ''] = entry.split(' ')
    return {
      checkTemplateItemId: `${index + 1}${position + 1}`,
      name: itemName,
      standardDesc,
      requiredItems: true,
      mustUpload: position < PHOTOGRAPHED,
      attachmentList: [],
    }
  }),
}))

/** What an acceptance adds to a task of a plan. */
export function checkTemplateFor(taskName: string) {
  const template = checkTemplates.find(({ name }) => name === `${taskName}标准`)
  return template && { checkTemplateId: template.id, customerConfirm: 1, customerEvaluation: 1 }
}
