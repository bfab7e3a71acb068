import { renderToFile } from '@/composables/upload/canvasJob'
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
const WEEKDAYS = '日一二三四五六'
/** A month is named so often that its name is always in sight. */
const DAYS_BY_LABEL = 12
/** Width of a digit. */
const DIGIT = 4.6

const isWeekend = ({ weekday }: GanttDay) => weekday % 6 === 0

/** One path for all days that fit, and one text that tells the place of each letter: a chart has hundreds of days. */
export function dayMarks(days: GanttDay[]) {
  const places = (fits: (day: GanttDay, index: number) => boolean) =>
    days.flatMap((day, index) => (fits(day, index) ? index : []))
  const linesAfter = (indices: number[]) => indices.map((index) => `M${(index + 1) * DAY} 0v9999`).join('')

  function letters(indices: number[], textOf: (day: GanttDay) => string) {
    const texts = indices.map((index) => textOf(days[index]!))
    const x = texts.flatMap((text, at) =>
      Array.from(text, (_, letter) => (indices[at]! + 0.5) * DAY + (letter - (text.length - 1) / 2) * DIGIT),
    )
    return { x: x.join(' '), text: texts.join('') }
  }
  const named = (indices: number[]) => ({
    dates: letters(indices, ({ date }) => String(date)),
    weekdays: letters(indices, ({ weekday }) => WEEKDAYS[weekday]!),
  })

  const weekends = places(isWeekend)
  return {
    dayLines: linesAfter(places(() => true)),
    monthLines: linesAfter(places((_, index) => days[index + 1]?.date === 1)),
    weekendFields: weekends.map((index) => `M${index * DAY} 0h${DAY}v9999h-${DAY}z`).join(''),
    workdays: named(places((day) => !isWeekend(day))),
    weekends: named(weekends),
  }
}

/** The names of the months over their days. */
export function monthLabels(days: GanttDay[]) {
  const starts = days.flatMap(({ date }, index) => (date === 1 || !index ? index : []))
  return starts.flatMap((start, position) => {
    const length = (starts[position + 1] ?? days.length) - start
    const text = NUMERALS[days[start]!.month]! + (length > 1 ? '月' : '')
    const labels = Math.ceil(length / DAYS_BY_LABEL)
    return Array.from({ length: labels }, (_, at) => ({ text, x: (start + ((at + 0.5) * length) / labels) * DAY }))
  })
}

export const rowLines = (count: number) =>
  Array.from({ length: count }, (_, row) => `M0 ${(row + 1) * ROW}h99999`).join('')

/** Safari draws on no larger canvas. */
const MOST_PIXELS = 16_777_216
const SHARPEST = 2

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
    scale: Math.min(SHARPEST, Math.sqrt(MOST_PIXELS / (width * height))),
    images: [address],
    draw: (context, [picture]) => context.drawImage(picture!, 0, 0, width, height),
  })
  URL.revokeObjectURL(address)
  return outcome
}
