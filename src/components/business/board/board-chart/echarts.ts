/*
 * Registers the bar and pie charts, the components and the SVG renderer once, when the module is
 * loaded. A further kind of chart has to be added both to use and to ChartOption.
 */
import { BarChart, PieChart, type BarSeriesOption, type PieSeriesOption } from 'echarts/charts'
import {
  GridComponent,
  LegendComponent,
  TooltipComponent,
  type GridComponentOption,
  type LegendComponentOption,
  type TooltipComponentOption,
} from 'echarts/components'
import { init, use, type ComposeOption } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

use([BarChart, PieChart, GridComponent, LegendComponent, TooltipComponent, SVGRenderer])

export type ChartOption = ComposeOption<
  BarSeriesOption | PieSeriesOption | GridComponentOption | LegendComponentOption | TooltipComponentOption
>

/**
 * Without the renderer option ECharts would ask for canvas, which is not registered above.
 */
export const createChart = (box: HTMLElement) => init(box, null, { renderer: 'svg' })
