/*
 * Lets a user pay a shop by scanning its code. scan_info shows the shop, the coins to pay with and
 * the fee; scan_score_transfer then checks owner, coin, amount, password and balance before moving
 * anything. The payment goes to the shop's owner in the chosen coin, and the fee is taken from the
 * payer in VT.
 */
import Big from 'big.js'
import { ok, refuse, Refused, signedIn, type Answers, type Call } from '../../answer.ts'
import { findUser } from '../../people/users.ts'
import { coinNamed, moneyCoins, readAmount, readCoin } from '../../wallet/coins.ts'
import { balanceOf, debit, transfer } from '../../wallet/ledger.ts'
import { announce } from '../../wallet/notices.ts'
import { checkTradingPassword } from '../../wallet/trading-password.ts'
import { nearbyOf, payCodeOf, type Shop } from '../shops.ts'

/** In percent of the payment's worth. The payer bears it. */
const feeRate = '0.5'
const feeCoin = 'VT'

function scannedShop({ fields, world }: Call): Shop {
  const shop = nearbyOf(world).shops.find(shop => payCodeOf(shop) === fields.text('hash'))
  if (!shop) throw new Refused('无法识别该收款码')
  return shop
}

export const scanPayAnswers: Answers = {
  'user.scan_info': signedIn(call => {
    const { fields, world } = call
    const shop = scannedShop(call)
    const { nickname } = findUser(world, shop.ownerId)!
    const { price, name } = coinNamed(world, feeCoin)
    const fee_info = { scan_fee: feeRate, fee_coin_price: price, coin_name: name }
    return ok({
      shop_name: shop.name,
      nickname,
      real_name: `*${nickname.slice(1)}`,
      logo: shop.logo,
      pay_coin_price: readCoin(world, fields.text('pay_coin') || 'VT').price,
      pay_coin: moneyCoins(world).map(({ id, shortname, name, icon }) => ({ id, shortname, coin_name: name, icon, fee_info })),
    })
  }),

  'user.scan_score_transfer': signedIn(call => {
    const { fields, world, user } = call
    const shop = scannedShop(call)
    if (shop.ownerId === user.id) return refuse('不能向自己的店铺付款')
    const { shortname: coin, price } = readCoin(world, fields.text('pay_coin_id'))
    const amount = readAmount(fields.text('num'), 4)
    checkTradingPassword(user, fields.text('paypass'))

    // Goes through the coins' prices: 100 of a coin at 3, with VT at 1, costs 100 × 0.5% × 3 =
    // 1.50 VT.
    const fee = Big(amount).times(feeRate).div(100).times(price).div(coinNamed(world, feeCoin).price).toFixed(2)
    // Paying 100 VT takes 100.50, as amount and fee come from one balance; with another coin only
    // the fee is checked here. This has to come before the transfer, or the payment could go
    // through with no VT left for the fee.
    if (Big(balanceOf(world, user.id, feeCoin)).lt(Big(fee).plus(coin === feeCoin ? amount : 0))) return refuse('余额不足')
    transfer(world, {
      coin,
      amount,
      kind: 'payment',
      isFine: true,
      from: { userId: user.id, note: `扫码付款：${shop.name}` },
      to: { userId: shop.ownerId, note: `扫码收款：${user.nickname}` },
    })
    debit(world, { userId: user.id, coin: feeCoin, amount: fee, note: '扫码付款手续费', kind: 'fee' })
    // toFixed without a number of places drops trailing zeros: 1.5000 is announced as 1.5.
    announce(world, { userId: shop.ownerId, kind: 'payment', amount: Big(amount).toFixed(), coin })
    return ok(null, '支付成功')
  }),
}
