import { renderToFile, sharpScale } from '@/composables/upload/canvasJob'
import type { GanttDay } from './gantt'

/** Lengths of the chart as it is drawn; on the screen it is magnified. */
export const DAY = 12
/** What was planned and what was done stand in the two halves of a row. */
export const HALF = 12
export const ROW = 2 * HALF
export const HEAD = 36
export const NAMES = 60

/** A part of the drawing at its place in the whole. The screen shows parts in a size of its own, for which they tell theirs. */
export const part = (x: number, y: number, width: number, height: number) => ({
  x,
  y,
  width,
  height,
  viewBox: `0 0 ${width} ${height}`,
  style: { '--width': width, '--height': height },
})

const NUMERALS = '一,二,三,四,五,六,七,八,九,十,十一,十二'.split(',')
/** A month is named so often that its name is always in sight. */
const DAYS_BY_LABEL = 12

const WEEKDAYS = '日一二三四五六'
/** Width of a digit. */
const DIGIT = 4.6

/** One text for all days, which tells the place of each letter: single texts would be slow to draw. */
function letters(texts: string[]) {
  const places = texts.flatMap((text, index) =>
    Array.from(text, (_, letter) => (index + 0.5) * DAY + (letter - (text.length - 1) / 2) * DIGIT),
  )
  return { text: texts.join(''), x: places.join(' ') }
}

/** What lies behind the bars, with one path for all days: a chart has hundreds of them. */
export function dayMarks(days: GanttDay[]) {
  const edges = days.map((_, index) => (index + 1) * DAY)
  const lines = (places: number[]) => places.map((x) => `M${x} 0v9999`).join('')
  return {
    days: lines(edges),
    months: lines(edges.filter((_, index) => days[index + 1]?.date === 1)),
    weekends: edges
      .filter((_, index) => days[index]!.weekday % 6 === 0)
      .map((x) => `M${x} 0h-${DAY}v9999h${DAY}z`)
      .join(''),
  }
}

/** The days month by month, with the places of the month's name above them. */
export function monthsOf(days: GanttDay[]) {
  const starts = days.flatMap(({ date }, index) => (date === 1 || !index ? index : []))
  return starts.map((start, position) => {
    const own = days.slice(start, starts[position + 1])
    const labels = Math.ceil(own.length / DAYS_BY_LABEL)
    return {
      start,
      days: own,
      name: NUMERALS[own[0]!.month]! + (own.length > 1 ? '月' : ''),
      dates: letters(own.map(({ date }) => String(date))),
      weekdays: letters(own.map(({ weekday }) => WEEKDAYS[weekday]!)),
      labels: Array.from({ length: labels }, (_, at) => (((at + 0.5) * own.length) / labels) * DAY),
    }
  })
}

export const rowLines = (count: number) =>
  Array.from({ length: count }, (_, row) => `M0 ${(row + 1) * ROW}h99999`).join('')

/** Puts the parts of a drawing, each at its place, into one picture file. */
export async function pictureOf(parts: SVGSVGElement[], name: string) {
  const edge = (side: 'x' | 'y', length: 'width' | 'height') =>
    Math.max(...parts.map((piece) => Number(piece.getAttribute(side)) + Number(piece.getAttribute(length))))
  const width = edge('x', 'width')
  const height = edge('y', 'height')
  const content = parts.map((piece) => new XMLSerializer().serializeToString(piece)).join('')
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${content}</svg>`
  const address = URL.createObjectURL(new Blob([drawing], { type: 'image/svg+xml' }))
  const outcome = await renderToFile({
    name,
    width,
    height,
    scale: sharpScale(width, height),
    images: [address],
    draw: (context, [picture]) => context.drawImage(picture!, 0, 0, width, height),
  })
  URL.revokeObjectURL(address)
  return outcome
}
