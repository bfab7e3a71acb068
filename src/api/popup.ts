import { post } from './define'

export interface PopupFile {
  ossKey?: string
  fullPath?: string
  width?: number
  height?: number
  name?: string
  suffix?: string
}

/** What a button does. */
export interface PopupJump {
  actionType?: 'CLOSE' | 'EVENT' | 'PAGE_JUMP'
  eventType?: 'DOWNLOAD'
  files?: PopupFile[]
  /** A mini program or a web page. */
  jumpType?: 'MP' | 'H5'
  /** Without it `mpPath` is a page of the app. */
  mpAppid?: string
  mpPath?: string
  envVersion?: string
  /** JSON text. */
  extraData?: string
  h5Url?: string
}

export interface PopupButton {
  title?: string
  color?: string
  /** `ratio` is "width:height". */
  bgImg?: { image?: PopupFile[]; ratio?: string }
  jump?: PopupJump
}

interface BlockStyles {
  marginX?: boolean
  radius?: boolean
}

interface TitleBlock {
  component: 'PopupTitle'
  value?: { title?: string }
}

export interface ImageBlock {
  component: 'PopupImg'
  image?: { value?: PopupFile[] }
  props?: { type?: 'image' | 'video' }
  styles?: BlockStyles
}

export interface SwiperBlock {
  component: 'PopupSwiper'
  list?: { image?: PopupFile[] }[]
  setting?: { autoplay?: boolean; loop?: boolean; height?: number | string }
  styles?: BlockStyles
}

export interface ButtonsBlock {
  component: 'PopupButtonList'
  dataList?: PopupButton[]
  setting?: {
    size?: string
    plain?: boolean
    round?: boolean
    listModel?: string
    justify?: string
    /** In percent of the popup's height, where the buttons lie over its picture. */
    top?: number
  }
  styles?: BlockStyles
}

/** A popup as the content service describes it. */
export interface PopupConfig {
  /** "PopupLayout2": the buttons lie over the background picture. */
  component?: string
  styles?: { bgImg?: PopupFile[] }
  mask?: { closeable?: boolean; isShow?: boolean }
  closeButton?: { isHiddenClose?: boolean; position?: string; closeImg?: PopupFile[] }
  /** Sections, each with its blocks. */
  children?: { children?: (TitleBlock | ImageBlock | SwiperBlock | ButtonsBlock)[] }[]
}

interface PopupQuery {
  scenarioCode: string
  popupsType: 'erp_popups'
  mainUserId?: string
}

/** Told but once. `content` is the JSON text of a list, of which only the first popup counts. */
export const apiMcsPopupsSelectCurrentUserPopups = post<{ content?: string }, PopupQuery>(
  '/proxy/mcs/popups/selectCurrentUserPopups',
)
