/*
 * Works out the style of a popup's button. The size name gives height and text size; with a
 * picture, the width follows its proportions and the picture fills the button, otherwise the
 * settings decide width, corners and colours.
 */
import type { CSSProperties } from 'vue'
import type { ButtonsBlock, PopupButton } from '@/api/popup'
import { cssStyle } from '@/core/css'
import { buildOssUrl } from '@/core/oss'

/** Height and text size, in design units. */
const SIZES: Partial<Record<string, [height: number, text: number]>> = {
  small: [48, 24],
  default: [64, 28],
  large: [80, 36],
}
/**
 * For size names that aren't listed; a missing size counts as 'default' and gets the larger text.
 */
const OTHER_SIZE = [64, 24] as const

const backgroundOf = ({ bgImg }: PopupButton) => buildOssUrl({ path: bgImg?.image?.[0]?.ossKey })

/** A picture takes the place of the text. */
export const hasText = (button: PopupButton) => !backgroundOf(button)

function widthFor(height: number, { image, ratio = '' }: NonNullable<PopupButton['bgImg']>) {
  const { width: ownWidth, height: ownHeight } = image?.[0] ?? {}
  // The file's own size wins over the ratio, but only when both sides are known and not zero.
  const [wide, high] = ownWidth && ownHeight ? [ownWidth, ownHeight] : ratio.split(':').map(Number)
  // || also replaces 0 and NaN, so there is no division by zero, and a picture without any
  // proportions becomes a square.
  return Math.round((height * (wide || 1)) / (high || 1))
}

export function buttonLook(button: PopupButton, setting: ButtonsBlock['setting'] = {}): CSSProperties {
  const [height, text] = SIZES[setting.size ?? 'default'] ?? OTHER_SIZE
  const background = backgroundOf(button)
  if (background) {
    const width = `${widthFor(height, button.bgImg!)}rpx`
    return cssStyle({ width, height: `${height}rpx`, background: `url("${background}") center / 100% 100%` })
  }
  // A plain button uses this colour for its text, and its border, which names none, takes on the
  // text's colour.
  const { color = '#536dfe' } = button
  return cssStyle({
    width: setting.listModel === 'horizontal' ? 'auto' : '100%',
    height: `${height}rpx`,
    fontSize: `${text}rpx`,
    borderRadius: setting.round ? '48rpx' : '8rpx',
    ...(setting.plain ? { border: `2rpx solid`, color } : { backgroundColor: color, color: '#fff' }),
  })
}
