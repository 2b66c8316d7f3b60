import type { DeductionRow, PayCoin, PayEntry } from '@/records/payment'
import type { ServerNumber } from '@/records/reply'

/** The coins that a person has picked. Each pick belongs to one row of one entry, or to the entry's own balance. */
export type ChosenCoins = Record<string, string>

/** Places in the list of entries and in the entry's rows. */
export interface CoinPlace {
  entry: number
  row?: number
}

const keyOf = ({ entry, row }: CoinPlace): string => (row === undefined ? `${entry}` : `${entry}/${row}`)

export const withChoice = (chosen: ChosenCoins, place: CoinPlace, shortname: string): ChosenCoins => ({
  ...chosen,
  [keyOf(place)]: shortname,
})

export interface ShownCoin {
  name: string
  shortname: string
  icon: string
  balance: ServerNumber
}

function find(owner: PayEntry | DeductionRow, offered: PayCoin[] | undefined, shortname: string | undefined): ShownCoin {
  const coin = offered?.find(offer => offer.shortname === shortname)
  return {
    name: coin?.coin_name || owner.name,
    shortname: (coin ?? owner).shortname ?? '',
    icon: coin?.coin_icon || owner.icon || '',
    balance: coin?.balance ?? owner.balance ?? 0,
  }
}

/** The coin that a deduction takes: the picked one, or what the server proposes. */
export const coinOfRow = (chosen: ChosenCoins, entry: number, row: DeductionRow, place: number): ShownCoin =>
  find(row, row.pay_coin, chosen[keyOf({ entry, row: place })])

export const coinOfEntry = (chosen: ChosenCoins, entry: PayEntry, place: number): ShownCoin =>
  find(entry, entry.pay_coin_2, chosen[keyOf({ entry: place })])
