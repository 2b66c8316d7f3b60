import { reactive, ref, shallowRef } from 'vue'
import type { Candle } from '@/records/market'
import type { ApiReply, Replies, ServerNumber } from '@/records/reply'

/** Candles that come again, such as the running one, replace themselves. */
function joinCandles(series: Candle[], fresh: Candle[]): Candle[] {
  if (fresh.length === 0) return series
  return series.slice(0, series.findLastIndex(({ timestamp }) => timestamp < fresh[0]!.timestamp) + 1).concat(fresh)
}

/** A series that is fetched in steps: `ask` gets the mark up to which it is complete. */
export function useCandles(ask: (max_id: ServerNumber) => Promise<ApiReply<Replies['wallet.trade_kline']>>) {
  const klineData = shallowRef<Candle[]>([])
  /** Why there are none. */
  const state = ref<'loading' | 'failed' | 'empty'>('loading')
  let max_id: ServerNumber = 0
  let latestRequest = 0

  async function fetchNew(): Promise<void> {
    const request = ++latestRequest
    const { code, data } = await ask(max_id)
    if (request !== latestRequest) return
    state.value = code === 1 ? 'empty' : 'failed'
    if (code !== 1 || !data?.createlist.length) return
    klineData.value = joinCandles(klineData.value, data.createlist)
    max_id = data.max_id
  }

  function restart(): Promise<void> {
    klineData.value = []
    state.value = 'loading'
    max_id = 0
    return fetchNew()
  }

  return reactive({ klineData, state, fetchNew, restart })
}
