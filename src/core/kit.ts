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
  /** Stands before the arrow. */
  value?: string | number
  showRedDot?: boolean
}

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
  /** Kept free at the sides; above and below 50 px more, for the bars there. */
  margin?: string
}

export interface KitOption<Value = string | number | boolean> {
  label: string
  value: Value
}

/** A group of choices in the filter drawer. */
export interface ScreenOptionGroup {
  /** The field of the query that it fills. */
  key: string
  label: string
  options: KitOption[]
  multiple?: boolean
  /** A list of values when several may be chosen. */
  value?: KitOption['value'] | KitOption['value'][] | null
}
