import type { Visits } from '../visit'

const asGuest = { phone: { signedIn: false } }

export const visits: Visits = {
  '/pages/user/login/login': asGuest,
  '/pages/user/login/registered': asGuest,
  '/pages/user/login/password_back': asGuest,
  '/pages/user/address/edit': [{}, { query: 'id=1' }],
  '/pages/public/richtext': { query: 'id=1' },
}
