/*
 * Visits to the wallet, points, pool, trading and advertising pages. They mostly differ in who is
 * signed in and which record or coin the address names; a few tap on to another tab or scroll
 * down.
 */
import type { Visits } from '../visit'

const phone = { signedIn: true, livedIn: true }
/**
 * The consume page is visited by both people, each with a record id of their own: 701 for the
 * default user, 801 for lisi2024.
 */
const shopkeeper = { signedIn: 'lisi2024', livedIn: true }

export const visits: Visits = {
  '/pages/user/wallet/index': { phone },
  '/pages/wallet/jifen/consume': [
    { phone, query: 'id=701' },
    { phone: shopkeeper, query: 'id=801' },
  ],
  '/pages/wallet/jifen/ecology': { phone, query: 'id=703' },
  '/pages/wallet/jifen/ecology2': { phone },
  '/pages/wallet/jifen/record': { phone, query: 'coin=VQC' },
  '/pages/wallet/jifen/quota': { phone, query: 'icon=VQC' },
  '/pages/wallet/jifen/instation': {
    query: 'id=3',
    // Waits at the end for the line that names the account, so measuring starts only once it
    // shows.
    async act(app) {
      await app.type('输出账户', 'lisi2024')
      await app.tap('全部')
      await app.sees('账户：lisi2024')
    },
  },
  '/pages/wallet/jifen/outside': { query: 'id=3' },
  '/pages/wallet/jifen/convert': [{}, { act: app => app.tap('生态积分') }],
  '/pages/wallet/pool': { query: 'index=1' },
  '/pages/wallet/pool2': { query: 'in_coin=VQC&out_coin=VT' },
  '/pages/wallet/pool/index': [{ phone }, { phone, act: app => app.scrollToEnd() }],
  '/pages/wallet/pool/income': { phone },
  '/pages/wallet/pool/mill': { phone },
  '/pages/wallet/otc/index': [{ phone }, { phone, act: app => app.tap('出售') }, { query: 'type=buy' }],
  '/pages/wallet/otc/list': { phone },
  '/pages/user/ad/adv': { phone },
  '/pages/user/ad/advRecord': { phone },
}
