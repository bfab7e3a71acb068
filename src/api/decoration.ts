import { gatewayBaseOptions, read } from './define'

/** A page that the company lays out itself, block after block. Its blocks keep what their editor needs, mostly unfilled. */
export interface DecorationImage {
  /** A whole address. */
  fullPath?: string
  ossKey?: string
}

export interface DecorationJump {
  /** Where the jump leads, by the code of the app that shows the page. */
  router?: Partial<Record<string, { navigateType?: string; path?: string }>>
  categoryId?: string
}

/** A slide, a picture of a strip or a tile. */
export interface DecorationEntry {
  title?: string
  image?: DecorationImage[]
  clientMode?: string[]
  jump?: DecorationJump
}

/** In units of the grid. */
export type DecorationCubeCell = Partial<Record<'top' | 'left' | 'width' | 'height' | 'bottom' | 'right', number>>

export interface DecorationCube {
  list?: DecorationCubeCell[]
  /** How many of the grid's six rows are used. */
  row?: number
  /** Of all six rows with one gap, in design units. */
  containerHeight?: number
}

export interface DecorationItem {
  id?: string | number
  /** Names the block that draws it. */
  component?: string
  setting?: {
    clientMode?: string[]
    height?: number
    /** Columns. */
    listModel?: number | string
    showTitle?: boolean
    title?: string
    model?: string
    autoplay?: boolean
    loop?: boolean
  }
  styles?: { marginX?: boolean | { marginXValue?: number }; radius?: boolean; model?: string }
  align?: { model?: string }
  value?: { title?: string }
  cube?: DecorationCube
  /** One for each cell of the cube; the first of its own children is drawn there. */
  children?: { children?: DecorationItem[] }[]
  image?: { value?: DecorationImage[]; jump?: DecorationJump }
  badge?: {
    value?: boolean
    type?: string
    image?: DecorationImage[]
    text?: string
    bgColor?: string
    position?: string
  }
  title?: { value?: string; model?: string }
  clientMode?: string[]
  list?: DecorationEntry[]
  dataList?: DecorationEntry[]
}

export interface DecorationPage {
  /** JSON text of its `DecorationItem`s. */
  content?: string
}

export const apiMcsCustomDecorateHomeGetNoPermission = read<DecorationPage, { id: string; category: string }>(
  '/mcs/anonymous/customDecorateHome/getNoPermission',
  gatewayBaseOptions,
)
