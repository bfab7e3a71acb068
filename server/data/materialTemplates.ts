import type { TemplateCategory, TemplateSpace } from '../../src/api/material.ts'
import { dictionaries } from './dictionaries.ts'
import { mainMaterials, showMaterial } from './materials.ts'

/** What is chosen for each room. */
const ROOMS = {
  客厅: '瓷砖 灯具 窗帘',
  餐厅: '瓷砖 灯具',
  主卧: '地板 木门 灯具 窗帘',
  次卧: '地板 木门 灯具 窗帘',
  厨房: '瓷砖 橱柜 木门',
  主卫: '瓷砖 卫浴洁具 木门',
  阳台: '瓷砖 灯具',
}

/** How much of each category may be chosen from, the simpler things first. */
const TEMPLATES = { 舒适整装选材: 0.5, 品质整装选材: 0.75, 臻享整装选材: 1 }

function categoryOf(spaceId: string, category: string, share: number): TemplateCategory {
  const offered = mainMaterials
    .filter((material) => material.category === category && material.isOffered)
    .sort((one, other) => one.price - other.price)
  const id = `${spaceId}_${offered[0]!.categoryId}`
  return {
    id,
    materialCategory: category,
    materialCategoryBaseDataId: offered[0]!.categoryId,
    children: offered
      .slice(0, Math.ceil(offered.length * share))
      .map((material) => ({ id: `${id}_${material.id}`, materialCO: showMaterial(material) })),
  }
}

/** From which materials owners choose, room by room, as the company keeps it for each of its packages. */
export const materialTemplates = Object.entries(TEMPLATES).map(([name, share], index) => {
  const id = `selection_${index + 1}`
  const spaces = Object.entries(ROOMS).map(([space, categories]): TemplateSpace => {
    const spaceId = `${id}_${space}`
    return {
      id: spaceId,
      space,
      spaceBaseDataId: dictionaries.root_erp_space!.find(({ label }) => label === space)!.id,
      children: categories.split(' ').map((category) => categoryOf(spaceId, category, share)),
    }
  })
  return { id, name, spaces }
})

/** The packages that are quoted, each with the template of what it holds. */
export const packages = materialTemplates.map(({ id, name }, index) => ({
  id: `package_${index + 1}`,
  comboName: name.replace('选材', '套餐'),
  materialSelectTemplateId: id,
}))
