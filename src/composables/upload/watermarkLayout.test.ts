/*
 * Checks the geometry and colours that the watermark layout computes, without a canvas. A simple
 * rule for text widths stands in for real fonts, so the expected positions can be worked out by
 * hand from the margin of 20 and the font size of 34.
 */
import { describe, expect, it } from 'vitest'
import { layoutWatermark, type WatermarkStyle } from './watermarkLayout'

/** Every character is as wide as the font is high; the colon and its blank together, too. */
const textWidth = (text: string, size: number) => (text === ': ' ? 1 : [...text].length) * size
const photo = { width: 1200, height: 900 }
const time = { title: '时间', text: '2027/01/01' }

const layout = (lines = [time], style: WatermarkStyle = {}, logoRatio?: number) =>
  layoutWatermark(photo, lines, style, textWidth, logoRatio)

describe('layoutWatermark', () => {
  // The size does not simply follow the width: half of 34 would be 17, yet the photo 600 wide gets
  // 20.
  it.each([
    [1200, undefined, 34],
    [1200, 'small', 24],
    [1200, 'large', 43],
    [600, 'medium', 20],
  ] as const)('on a photo %i wide chooses for "%s" the font size %i', (width, fontSize, expected) => {
    const panel = layoutWatermark({ width, height: 900 }, [time], { fontSize }, textWidth)
    expect(panel.fontSize).toBe(expected)
  })

  it('spreads short titles, centres single characters and squeezes long ones', () => {
    // The last two texts are the colon and the value; what is left are the pieces of the title.
    // Its column is four characters wide, 136 pixels: a single character starts at 20 + 51 = 71,
    // and six characters, 204 wide, are squeezed into it.
    const places = (title: string) =>
      layout([{ title, text: '值' }])
        .texts.slice(0, -2)
        .map(({ text, x, maxWidth }) => [text, x, maxWidth])
    expect(places('时 间')).toEqual([
      ['时', 20, undefined],
      ['间', 20 + 3 * 34, undefined],
    ])
    expect(places('人')).toEqual([['人', 20 + 1.5 * 34, undefined]])
    expect(places('施工内容说明')).toEqual([['施工内容说明', 20, 4 * 34]])
  })

  it('breaks long texts inside the margins and grows with them', () => {
    const text = '栖'.repeat(60)
    const panel = layout([{ title: '地点', text }], { position: 'bottom' })
    const rows = panel.texts.filter(({ text: piece }) => piece.startsWith('栖'))
    expect(rows.map((row) => row.text).join('')).toBe(text)
    for (const row of rows) expect(row.x + textWidth(row.text, 34)).toBeLessThanOrEqual(1200 - 20)
    // A row is 1.45 × 34 = 49.3 high, and its `y` is the middle of the row, 24.65 below its upper
    // edge.
    expect(panel.height).toBeCloseTo(2 * 20 + rows.length * 1.45 * 34)
    expect(panel.top + panel.height).toBeCloseTo(900)
    expect(rows[0]!.y).toBeCloseTo(panel.top + 20 + (1.45 * 34) / 2)
  })

  it('gives the logo its shape, or names its place', () => {
    // Half of 1200 is 600, and a ratio of 3 makes that 200 high. Without a ratio the placeholder
    // takes one font size, so its middle lies at 20 + 17 = 37.
    const lines = [{ title: '', text: '', isLogo: true }]
    expect(layout(lines, { logoWidth: 50 }, 3)).toMatchObject({
      top: 0,
      height: 2 * 20 + 200 + 20,
      logos: [{ x: 20, y: 20, width: 600, height: 200 }],
    })
    expect(layout(lines)).toMatchObject({ height: 2 * 20 + 34 + 20, texts: [{ text: '[LOGO]', x: 20, y: 37 }] })
  })

  it('colours the panel', () => {
    // An opacity above 100 ends at 1, and black text gets a white panel.
    expect(layout([time], { color: 'black', opacity: 150 })).toMatchObject({
      background: 'rgba(255,255,255,1)',
      color: '#000000',
    })
    expect(layout()).toMatchObject({ background: 'rgba(0,0,0,0.7)', color: '#ffffff' })
  })
})
