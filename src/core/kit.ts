/** Records that pages hand to the components of the kit; they may carry fields of their own besides. */

export interface TabItem {
  name: string | number
  title: string
  /** Shown in a badge, instead of `badgeNum`. */
  badge?: string
  /** Shown in parentheses. */
  badgeNum?: number
  /** Only looks it: taps are reported all the same. */
  disabled?: boolean
}

export interface FooterAction {
  text: string
  /** "primary" is the filled button. */
  type?: string
  action?: string
  /** Only looks it: a tap is reported all the same, so that the page can say what is missing. */
  disabled?: boolean
}

/** A row that leads somewhere. */
export interface MenuEntry {
  name: string
  icon?: string
  /** A second, quiet line. */
  hint?: string
  showRedDot?: boolean
}

/** How something stands, told by the colour of its tag. */
export type Tone = 'brand' | 'info' | 'warning' | 'danger' | 'quiet'

/** A field of a record to read. */
export interface InfoRow {
  label: string
  value?: string | number
  /** The row is left out unless this holds. */
  when?: unknown
  tap?: () => unknown
  tone?: 'brand' | 'warning' | 'danger'
  /** Shares its line with the next such row. */
  half?: boolean
  /** Draws the value in place of its text. */
  slot?: string
}

/** Where something that floats over the page is at first, and how it moves when it is dragged. */
export interface FloatPlace {
  leftPosition?: string
  topPosition?: string
  rightPosition?: string
  bottomPosition?: string
  /** Glides to the nearer side after it was dragged. */
  autoSide?: boolean
  /** Keeps clear of the content, as while the user reads on. */
  tucked?: boolean
  /** Kept free at the sides; above and below 50 px more, for the bars there. */
  margin?: string
}

export interface KitOption<Value = string | number | boolean> {
  label: string
  value: Value
}

/** A record as it is shown once it has been picked. */
export interface NamedEntry {
  id: string
  name: string
}

/** A list of values when several may be chosen; the first moments of two days; the records picked. */
export type FilterValue = KitOption['value'] | KitOption['value'][] | NamedEntry[] | null

/** A group of choices in the filter drawer. */
export interface ScreenOptionGroup {
  /** The field of the query that it fills. */
  key: string
  label: string
  /** What stands in the place of choices. */
  kind?: 'days' | 'people' | 'departments'
  options?: KitOption[]
  multiple?: boolean
  /** Shown only while these other groups have these values, and forgotten with them. */
  needs?: Record<string, KitOption['value']>
  /** Holds when no other choice does. */
  fallback?: KitOption['value']
  value?: FilterValue
}

export interface TableColumn<Row> {
  title: string
  /** What stands in the cell, unless a slot of that name draws it. */
  text?: (row: Row, index: number) => string | number | undefined
  slot?: string
  width?: string
}

/** By which column a table is sorted, if by any. */
export interface TableOrder {
  title?: string
  isDescending: boolean
}
