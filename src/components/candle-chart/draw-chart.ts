import { dispose, init, type DeepPartial, type Styles } from 'klinecharts'
import type { Candle } from '@/records/market'
import { token } from '@/runtime/screen/tokens'

export interface ChartSettings {
  decimals: number
  /** The length of a candle decides how the time axis is written. */
  period: 'minute' | 'day' | 'month'
  /** Moving averages on the candles, and panes for the volume and the MACD. */
  withIndicators?: boolean
  /** A finger that moves up or down scrolls the page. Otherwise the chart keeps every touch. */
  letsPageScroll?: boolean
  /** A bar beneath the chart tells which part of the series is in view. */
  withScrollBar?: boolean
  /** Prices at which a dashed line is drawn. */
  marks?: number[]
  /** The server's own name for the time of a candle, which the time axis and the tooltip then show. */
  labelOf?(timestamp: number): string | undefined
}

/** Where the candles in view begin and end, as fractions of the series. */
export interface ChartView {
  from: number
  to: number
}

const candlesInView = 40
const axisWidth = 60
const indicatorHeight = 72

function stylesOf({ decimals, withIndicators, labelOf }: ChartSettings): DeepPartial<Styles> {
  const [rise, fall, ink, line] = [token('--candle-rise'), token('--candle-fall'), token('--ink-3'), token('--line')]
  const change = { upColor: rise, downColor: fall, noChangeColor: ink }
  const axis = { tickLine: { show: false }, tickText: { color: ink, size: 11 } }
  const prices = [['开', 'open'], ['收', 'close'], ['高', 'high'], ['低', 'low']] as const
  return {
    grid: { horizontal: { color: line, style: withIndicators ? 'solid' : 'dashed' }, vertical: { show: false } },
    xAxis: { ...axis, axisLine: { color: line } },
    yAxis: { ...axis, size: axisWidth, axisLine: { show: false } },
    separator: { color: line },
    candle: {
      bar: { ...change, upBorderColor: rise, upWickColor: rise, downBorderColor: fall, downWickColor: fall },
      priceMark: { last: change },
      tooltip: {
        showRule: 'follow_cross',
        showType: 'rect',
        title: { show: false },
        rect: { offsetLeft: 15, borderRadius: 4, paddingLeft: 8, paddingRight: 8, paddingTop: 5, paddingBottom: 5 },
        legend: {
          template: ({ current }: { current: Partial<Candle> | null }) => [
            ...(labelOf ? [{ title: '时间', value: labelOf(current?.timestamp ?? 0) ?? '' }] : []),
            ...prices.map(([title, field]) => ({ title, value: current?.[field]?.toFixed(decimals) ?? '' })),
          ],
        },
      },
    },
    indicator: {
      bars: [change],
      lines: (['--amber', '--sky', '--purple'] as const).map(name => ({ color: token(name) })),
      tooltip: { showRule: 'follow_cross', title: { showName: false, showParams: false } },
    },
  }
}

/** The chart claims every move that reaches the document, so those that begin up or down must not get there. */
function leaveScrollingToPage(surface: HTMLElement): void {
  let start: Touch
  let isScrolling: boolean | undefined
  Object.assign(surface.style, { touchAction: 'pan-y', overscrollBehavior: 'auto' })
  surface.addEventListener('touchstart', ({ touches }) => {
    start = touches[0]!
    isScrolling = touches.length > 1 ? false : undefined
  })
  surface.addEventListener('touchmove', event => {
    const { clientX, clientY } = event.touches[0]!
    isScrolling ??= Math.abs(clientY - start.clientY) > Math.abs(clientX - start.clientX)
    if (isScrolling) event.stopPropagation()
  })
}

export function drawChart(box: HTMLElement, settings: () => ChartSettings, moved: (view: ChartView) => void) {
  const { decimals, withIndicators, letsPageScroll, marks = [], labelOf } = settings()
  const chart = init(box, {
    locale: 'zh-CN',
    styles: stylesOf(settings()),
    decimalFold: { format: String },
    formatter: labelOf && { formatDate: ({ timestamp }) => labelOf(timestamp) ?? '' },
    layout: { pane: { height: indicatorHeight, dragEnabled: false } },
  })!
  // The chart would put itself first in the keyboard's order.
  chart.getDom()!.tabIndex = 0
  if (letsPageScroll) leaveScrollingToPage(chart.getDom()!)
  else box.addEventListener('touchstart', event => event.stopPropagation())
  let shown: Candle[] = []
  let update: (candle: Candle) => void

  chart.setSymbol({ ticker: '', pricePrecision: decimals, volumePrecision: decimals })
  chart.setOffsetRightDistance(8)
  // The chart adds to the list that it is given, so it gets a copy.
  chart.setDataLoader({ getBars: ({ callback }) => callback([...shown], false), subscribeBar: ({ callback }) => (update = callback) })
  chart.subscribeAction('onVisibleRangeChange', () => {
    const { from, to } = chart.getVisibleRange()
    if (shown.length) moved({ from: from / shown.length, to: to / shown.length })
  })
  if (box.clientWidth > axisWidth) chart.setBarSpace((box.clientWidth - axisWidth) / candlesInView)
  if (withIndicators) {
    chart.createIndicator({ name: 'MA', calcParams: [5, 10, 30], paneId: 'candle_pane' })
    chart.createIndicator({ name: 'VOL', calcParams: [] })
    chart.createIndicator('MACD')
  }
  const color = token('--candle-rise')
  const markStyles = { line: { style: 'dashed', color }, text: { backgroundColor: color, borderColor: color } } as const
  for (const value of marks) {
    chart.createOverlay({ name: 'simpleTag', lock: true, extendData: String(value), points: [{ dataIndex: 0, value }], styles: markStyles })
  }

  /** A series that has only grown is continued, so that the person stays where they have scrolled to. */
  function show(candles: Candle[]): void {
    const isContinued = shown.length > 1 && candles[0] === shown[0]
    const fresh = candles.slice(shown.length - 1)
    shown = candles
    if (isContinued) fresh.forEach(candle => update(candle))
    else chart.setPeriod({ type: settings().period, span: 1 })
  }

  return { show, end: () => dispose(chart) }
}
