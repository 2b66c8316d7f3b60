import type { Visits } from '../visit'

const phone = { signedIn: true, livedIn: true }
const shopkeeper = { signedIn: 'lisi2024', livedIn: true }

export const visits: Visits = {
  '/pages/user/wallet/index': { phone },
  '/pages/wallet/jifen/consume': [
    { phone, query: 'id=701' },
    { phone: shopkeeper, query: 'id=801' },
  ],
  '/pages/wallet/jifen/ecology': { phone, query: 'id=703' },
}
