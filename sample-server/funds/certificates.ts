/*
 * Turns ecology points into a paper certificate and lists the requests of a user. The answer
 * checks amount and recipient first, then `requestCertificate` debits the points and files the
 * request, which a timer later marks as sent. The seed of this folder calls the same function,
 * without those checks.
 */
import Big from 'big.js'
import type { StockRightRequest } from '../../src/records/funds.ts'
import { ok, pageOf, refuse, signedIn, type Answers } from '../answer.ts'
import { minute, timeText } from '../time.ts'
import { readFineAmount } from '../wallet/coins.ts'
import { balanceOf, debit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

const least = '10'

const needed = { name: '请填写收货人姓名', mobile: '请输入收货人手机号', idcard: '请填写身份证号码', address: '请填写收货地址' }

/** The latest first. */
const requestsOf = defineState((): (StockRightRequest & { userId: number })[] => [])

/** Ecology points become a certificate on paper, which is posted a minute later. */
export function requestCertificate(world: World, userId: number, amount: string): void {
  // The debit comes first: if it throws, no request is listed. Its entry also lends the request
  // its id.
  const { id, time } = debit(world, { userId, coin: 'VQC', amount, note: '转提股权证书', kind: 'withdrawal' })
  const request = { id, userId, amount, create_time: timeText(time), status: 0, status_text: '待发货', delivery_no: '' }
  requestsOf(world).unshift(request)
  // The id is added to a fixed base, so request 42 gets SF1380000000042.
  const parcel = { send_info: { delivery_name: '顺丰速运' }, delivery_no: `SF${1_380_000_000_000 + id}` }
  // Changes the very object that lies in the list, so the next listing shows the parcel.
  world.after(minute, () => Object.assign(request, { status: 1, status_text: '已发货' }, parcel))
}

export const certificateAnswers: Answers = {
  'wallet.stock_data': signedIn(({ world, user }) => ok({ min: least, balance: balanceOf(world, user.id, 'VQC') })),

  'wallet.stock_right_out': signedIn(({ fields, world, user }) => {
    if (!fields.text('amount')) return refuse('请填写转提数量')
    const amount = readFineAmount(fields.text('amount'))
    // Exactly 10 passes, 9.99 doesn't.
    if (Big(amount).lt(least)) return refuse(`转提数量不得低于${least}`)
    // The order of `needed` decides which missing field is named first.
    const gap = Object.entries(needed).find(([field]) => !fields.text(field))
    if (gap) return refuse(gap[1])
    requestCertificate(world, user.id, amount)
    return ok(null, '申请成功')
  }),

  'wallet.stock_right_list': signedIn(({ fields, world, user }) => ok(pageOf(requestsOf(world).filter(one => one.userId === user.id), fields))),
}
