export interface WatermarkStyle {
  /** At the top edge unless this is "bottom". */
  position?: string
  /** In percent. */
  opacity?: number
  /** "black" is black on white, everything else white on black. */
  color?: string
  fontSize?: 'small' | 'medium' | 'large'
  /** In percent of the photo's width. */
  logoWidth?: number
}

export interface WatermarkLine {
  title: string
  text: string
  isLogo?: boolean
}

interface PlacedText {
  text: string
  x: number
  y: number
  /** Longer texts are drawn narrower. */
  maxWidth?: number
}

export interface WatermarkPanel {
  top: number
  height: number
  background: string
  color: string
  fontSize: number
  /** Each begins at x and has its middle at y. */
  texts: PlacedText[]
  logos: { x: number; y: number; width: number; height: number }[]
}

interface Photo {
  width: number
  height: number
}

type TextWidth = (text: string, fontSize: number) => number

const FONT_SCALES: Partial<Record<string, number>> = { small: 0.7, large: 1.25 }
const COLON = ': '

/** Breaks a text between any two characters; the first always fits. */
function wrap(text: string, limit: number, widthOf: (text: string) => number) {
  const pieces: string[] = []
  let piece = ''
  for (const character of text) {
    if (piece && widthOf(piece + character) > limit) {
      pieces.push(piece)
      piece = ''
    }
    piece += character
  }
  return piece ? [...pieces, piece] : pieces
}

/** Spreads a title over its column; one that is wider is squeezed into it in one piece. */
function justify(
  title: string,
  left: number,
  column: number,
  widthOf: (text: string) => number,
): Omit<PlacedText, 'y'>[] {
  const characters = [...title.replace(/\s/g, '')]
  const widths = characters.map(widthOf)
  const total = widths.reduce((sum, width) => sum + width, 0)
  if (characters.length === 1) return [{ text: characters[0]!, x: left + (column - total) / 2 }]
  if (total > column) return [{ text: characters.join(''), x: left, maxWidth: column }]
  const gap = (column - total) / (characters.length - 1)
  let x = left
  return characters.map((text, index) => {
    const place = { text, x }
    x += widths[index]! + gap
    return place
  })
}

/** Where everything on the panel stands. `logoRatio` is width to height; without it "[LOGO]" takes the logo's place. */
export function layoutWatermark(
  photo: Photo,
  lines: WatermarkLine[],
  style: WatermarkStyle,
  textWidth: TextWidth,
  logoRatio?: number,
): WatermarkPanel {
  const base = Math.max(20, Math.round(photo.width / 35))
  const fontSize = Math.round(base * (FONT_SCALES[style.fontSize ?? ''] ?? 1))
  const widthOf = (text: string) => textWidth(text, fontSize)
  const lineHeight = 1.45 * fontSize
  const margin = Math.round(0.6 * fontSize)
  const logoWidth = (photo.width * (style.logoWidth || 30)) / 100
  const logoHeight = logoRatio ? logoWidth / logoRatio : fontSize
  const titleColumn = 4 * fontSize
  const textStart = margin + titleColumn + widthOf(COLON)

  const texts: WatermarkPanel['texts'] = []
  const logos: WatermarkPanel['logos'] = []
  let y = margin
  for (const { title, text, isLogo } of lines) {
    if (isLogo) {
      if (logoRatio) logos.push({ x: margin, y, width: logoWidth, height: logoHeight })
      else texts.push({ text: '[LOGO]', x: margin, y: y + fontSize / 2 })
      y += logoHeight + margin
      continue
    }
    const pieces = wrap(text, photo.width - margin - textStart, widthOf)
    const head = [...justify(title, margin, titleColumn, widthOf), { text: COLON, x: margin + titleColumn }]
    pieces.forEach((piece, index) => {
      const row = [...(index === 0 ? head : []), { text: piece, x: textStart }]
      texts.push(...row.map((part) => ({ ...part, y: y + lineHeight / 2 })))
      y += lineHeight
    })
  }

  const height = y + margin
  const top = style.position === 'bottom' ? photo.height - height : 0
  const isBlack = style.color === 'black'
  const opacity = Math.min(100, Math.max(0, style.opacity || 70)) / 100
  return {
    top,
    height,
    background: `rgba(${isBlack ? '255,255,255' : '0,0,0'},${opacity})`,
    color: isBlack ? '#000000' : '#ffffff',
    fontSize,
    texts: texts.map((part) => ({ ...part, y: top + part.y })),
    logos: logos.map((logo) => ({ ...logo, y: top + logo.y })),
  }
}
