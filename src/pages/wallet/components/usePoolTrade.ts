/*
 * Holds the state of the trade form and turns what is typed into a quote and, after the password,
 * a request. The field's text, the quoted amount and the last accepted amount are kept apart:
 * typing moves the quote, settling or taking everything also moves the accepted amount. The record
 * supplies balances, cap and pair, and is loaded again after a trade so that the next one is
 * measured against new figures.
 */
import { computed, reactive, ref } from 'vue'
import { useBoundMobile } from '@/composables/useBoundMobile'
import { useNextStep } from '@/composables/useNextStep'
import { usePayFlow } from '@/composables/usePayFlow'
import { useRecord } from '@/composables/useRecord'
import { useShortage, walletHome } from '@/composables/useShortage'
import { $http } from '@/kavero/request'
import { $formatDecimal, compare } from '@/kavero/utils/decimal'
import { $oninput } from '@/kavero/utils/filter'
import type { PoolTradeData } from '@/records/market'
import { amountReceived, isTradable, mostToSmash, sides, type Side } from '../pool-trade'

const topUp = { title: '资产不足', content: '资产不足，可以通过钱包资产去充值~', confirmText: '立即充值' }

/** Minting and smashing one pair. Nothing is computed or sent without the data of the pair as it stands now. */
export function usePoolTrade(firstPair: { out_coin: unknown; in_coin: unknown }) {
  const hasMobile = useBoundMobile()
  const next = useNextStep()
  const shortage = useShortage()

  // Not reactive on purpose of use: it is read only when a request is built, so a change shows up
  // with the next load or trade.
  let pair = firstPair
  const side = ref<Side>('buy')
  // One text for each side, so swapping back finds the earlier amount again.
  const amounts = reactive({ buy: '', sell: '' })
  const amount = computed({ get: () => amounts[side.value], set: text => (amounts[side.value] = text) })
  /** The amount for which the page tells what will be received. */
  const quoted = ref('')
  /** The last one that the page has accepted: it stands in for an amount that the balance doesn't cover. */
  let accepted = ''

  const record = useRecord(() => $http('newadd.pool_trade_data_v2', { type: side.value, ...pair }), {
    loads: 'onShow',
    // From here on the pair consists of the server's short names, whatever the page was opened
    // with; swap and confirm build on them.
    arrived: ({ out_coin, in_coin }) => (pair = { out_coin: out_coin.shortname, in_coin: in_coin.shortname }),
  })
  const payment = usePayFlow({ movesMoney: '积分交易成功', lost: record.load })
  const received = computed(() => (record.data ? amountReceived(side.value, quoted.value, record.data) : ''))

  const withData = (act: (data: PoolTradeData) => unknown) => (): void => void (record.data && act(record.data))
  // Sets field, quote and accepted amount together. Whoever sets only one of them lets the three
  // drift apart.
  const fill = (text: string): string => (quoted.value = accepted = amount.value = text)
  const exceedsCap = (data: PoolTradeData): boolean => side.value === 'buy' && compare(amount.value, '>', data.max_ecological_points)
  const exceedsBalance = (data: PoolTradeData): boolean => compare(amount.value, '>', data.out_coin.balance)
  const tellShortage = ({ out_coin }: PoolTradeData) =>
    out_coin.shortname === 'VT' ? next.say('消费积分不足') : shortage.offer(walletHome, topUp)

  // The new side's text stays in its field, but quote and accepted amount belong to the old
  // direction and must go before the pair is loaded anew.
  function swap(): void {
    pair = { out_coin: pair.in_coin, in_coin: pair.out_coin }
    side.value = side.value === 'buy' ? 'sell' : 'buy'
    quoted.value = accepted = ''
    void record.restart()
  }

  function typed(): void {
    const { data } = record
    if (data && exceedsCap(data)) {
      amount.value = data.max_ecological_points
      next.say(`最多铸造${amount.value}`)
    }
    // With a balance of 50, an accepted 20 and a typed 80 that is under the cap, the field keeps
    // 80 while the quote stays at 20.
    quoted.value = data && exceedsBalance(data) ? accepted : amount.value
  }

  // The cap comes first, since cutting the amount down may bring it within the balance. When
  // buying, a shortage is told and nothing is accepted; when selling, the amount falls back to the
  // balance.
  const settle = withData(data => {
    if (!isTradable(data)) return next.say('当前币种不可交易')
    if (exceedsCap(data)) amount.value = data.max_ecological_points
    if (side.value === 'buy' && exceedsBalance(data)) return tellShortage(data)
    return fill($oninput(exceedsBalance(data) ? data.out_coin.balance : amount.value, 2))
  })

  const takeAll = withData(data => {
    fill(side.value === 'buy' ? data.out_coin.balance : mostToSmash(data))
    // Only the field is shortened; the quote keeps the full text until the amount is settled or
    // confirmed.
    if (side.value === 'sell') amount.value = $formatDecimal(amount.value, 4)
  })

  /** Also for somebody who has left meanwhile: the amount that was traded must not wait for them. */
  async function startOver(word: string): Promise<void> {
    await next.run(() => undefined, word, 1500)
    amounts.buy = amounts.sell = quoted.value = accepted = ''
    await record.load()
  }

  const confirm = withData(data => {
    const { verb, key, field } = sides[side.value]
    if (!isTradable(data)) return next.say('当前币种不可交易')
    if (!hasMobile() || !payment.check()) return undefined
    if (!compare(amount.value, '>', 0)) return next.say(`请检查${verb}数量`)
    if (side.value === 'buy' && exceedsBalance(data)) return tellShortage(data)
    quoted.value = amount.value
    // Copied before the password is asked for, so a later change of field or pair can't alter the
    // request that is being paid.
    const trade = { [field]: amount.value, ...pair }
    return payment.pay(
      paypass => $http(key, { ...trade, paypass }),
      ({ msg }) => startOver(msg),
    )
  })

  return reactive({ side, amount, received, record, payment, swap, typed, settle, takeAll, confirm })
}
