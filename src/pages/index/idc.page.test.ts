/*
 * Watches the market page through the label of its chart, which names the latest price, and
 * through the `wallet.trade_kline` requests behind it. The cases move time on, change the period
 * or the coin, and hide the tab, to see that new candles are added to the right series. The last
 * one scrolls the trade log to its end.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../../../tests/app'

const showsChart = (app: App, label: string) => expect.poll(() => app.page.getByRole('figure').getAttribute('aria-label')).toBe(label)
const oneCandle = (close: number) => ({ createlist: [{ timestamp: 6e11, open: 1, close, high: 9, low: 1, volume: 1 }], max_id: 77 })

test('price and chart follow somebody’s trade, and rest while another tab shows', async () => {
  const app = await openApp('/pages/index/idc', { signedIn: true, now: new Date() })
  await showsChart(app, 'K线图，最新价 3.0000')
  const lisi = await app.person('lisi2024')
  await lisi.call('newadd.pool_buy_v2', { buy_money: '400', in_coin: 'VQC', out_coin: 'VT', paypass: '246810' })
  await app.pass(60)
  await showsChart(app, 'K线图，最新价 3.0060')
  await app.sees('生态积分 3.0060')
  // The first request starts from 0 and the second from the mark that the first reply gave, so
  // just the newer candles are fetched.
  expect(app.sent('wallet.trade_kline').map(({ id }) => Number(id) > 0)).toEqual([false, true])

  await app.tap('我的')
  await app.pass(61)
  // More than one interval passes under the other tab, and the count of requests stays at two.
  expect(app.sent('wallet.trade_kline')).toHaveLength(2)
})

test('no candle of another period stays on the chart, and none arrives late', async () => {
  const app = await openApp('/pages/index/idc', { signedIn: true, now: new Date() })
  await showsChart(app, 'K线图，最新价 3.0000')
  // This candle would show the price 5 and move the mark to 77, if its late answer were taken up.
  const late = heldReply({ code: 1, data: oneCandle(5) })
  await app.reply('wallet.trade_kline', late)
  await app.tap('5M')
  await app.sends('wallet.trade_kline', 2)
  // A label without a price means that the series is empty: the old candles went as soon as the
  // period changed.
  await showsChart(app, 'K线图')
  await app.reply('wallet.trade_kline', { code: 1, data: { createlist: [], max_id: 9 } })
  await app.tap('15M')
  await app.sees('暂无数据~')
  late.release()
  await app.pass(60)
  // The next request still asks from 0. Neither the 77 of the late reply nor the 9 of the empty
  // one became the mark, since a reply without candles leaves it alone.
  expect(await app.sends('wallet.trade_kline', 4)).toMatchObject({ type: 3, id: 0 })
  await showsChart(app, 'K线图')
})

test('another coin brings its own figures, and its log ends after five pages', async () => {
  const app = await openApp('/pages/index/idc', { signedIn: true })
  await app.tap('.coin')
  await app.tap('金积分')
  await app.tap('确认')
  await showsChart(app, 'K线图，最新价 0.5000')
  await app.drag({ x: 150, y: 600 }, { x: 150, y: 300 })
  const chartTop = async () => (await app.page.getByRole('figure').boundingBox())!.y
  await expect.poll(chartTop, { message: 'the chart keeps the page from scrolling' }).toBeLessThan(200)
  // The log grows page by page, so scrolling is repeated within the poll until the closing words
  // appear.
  await expect
    .poll(async () => {
      await app.scrollToEnd()
      return app.screen()
    }, { timeout: 10_000 })
    .toContain('没有更多了')
  expect(app.sent('wallet.pool_trade_log').at(-1)).toEqual({ page: 5, coin_id: 4 })
})
