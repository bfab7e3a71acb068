import type { CSSProperties } from 'vue'

const PLAIN_NUMBER = /^[+-]?(\d+(\.\d*)?|\.\d+|\d(\.\d+)?e\+\d+)$/i

/** A plain number gets the unit; anything else stays as it is. */
export function addCssUnit(value: string | number = 'auto', unit = 'px') {
  const text = String(value)
  return PLAIN_NUMBER.test(text) ? text + unit : text
}

/** Makes a length given in design units ("24rpx", also several) fit for an inline style. */
export const cssLength = (text: string) => text.replace(/(-?[\d.]+)rpx\b/g, 'calc($1 * var(--rpx))')

/** The length of a component's size prop: plain numbers are px, design units are allowed. */
export const cssSize = (value: string | number | undefined) =>
  value === undefined || value === '' ? undefined : cssLength(addCssUnit(value))

/** Pairs of name and value as the text of a style attribute. */
export function styleToCssText(style: Record<string, string | number> = {}) {
  return Object.entries(style)
    .map(([name, value]) => `${name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}:${value}`)
    .join(';')
}

/** A style object that pages hand over, with its design units made fit for an inline style. */
export const cssStyle = (style: CSSProperties | undefined): CSSProperties =>
  Object.fromEntries(
    Object.entries(style ?? {}).map(([name, value]) => [name, typeof value === 'string' ? cssLength(value) : value]),
  )
