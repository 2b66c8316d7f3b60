import { $floatDiv, $formatDecimal } from '@/kavero/utils/decimal'
import { $oninput } from '@/kavero/utils/filter'
import type { ChatCoin } from '@/records/chat-money'

const longestWhole = 10

/** What is left of a typed amount: ten digits and two decimals. "0" and "0." stand, since more may follow. */
export const typedAmount = (text: string): string =>
  text.startsWith('-') ? '' : $oninput(text, 2).replace(/^\d+/, whole => whole.slice(0, longestWhole))

/** A whole number. Its point stands until the next key: were it dropped at once, "3.7" would become 37. */
export const typedCount = (text: string): string => typedAmount(text).replace(/\.\d+$/, '')

/** The figure that a field's text means. */
export const figureOf = (typed: string): string => typed.replace(/\.$/, '')

/** So much money in this coin, with all its digits. */
export const inCoin = (money: string, coin: ChatCoin): string => $floatDiv(money, coin.coin_price_now)

/** Cut, never rounded. */
export const costIn = (money: string, coin: ChatCoin): string => $formatDecimal(inCoin(money, coin), coin.shortname === 'VQC' ? 4 : 2)
