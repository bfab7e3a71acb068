import type { SchemeMaterial } from '@/api/scheme'
import type { TableColumn } from '@/core/kit'

/** A material for a room, as it stands in the quotation or may be added to it. */
export type RoomMaterial = Omit<SchemeMaterial, 'id'>

/** Many have the same trade: only the name tells them apart. */
export const NAME_AT = 1

export const materialColumns: TableColumn<RoomMaterial>[] = [
  { title: '工序', text: ({ workCategory }) => workCategory },
  { title: '名称', slot: 'name' },
  { title: '封面', slot: 'cover' },
  { title: '品牌', text: ({ brand }) => brand },
  { title: '规格', text: ({ spec }) => spec },
  { title: '型号', text: ({ model }) => model },
  { title: '销售价', text: ({ salesPrice = 0 }) => `￥${salesPrice}` },
]
