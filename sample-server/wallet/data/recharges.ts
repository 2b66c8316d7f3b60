/** The amounts that a user can pay into the wallet, and what the shop adds. */
export const rechargeTiers = [
  { id: 1, num: '10', first_gift: '1', givenum: '0' },
  { id: 2, num: '50', first_gift: '5', givenum: '2' },
  { id: 3, num: '100', first_gift: '12', givenum: '5' },
  { id: 4, num: '500', first_gift: '80', givenum: '40' },
]
