import type { Domain } from '../domain.ts'
import { franchiseAnswers } from './answers/franchise.ts'
import { menuAnswers } from './answers/menu.ts'
import { orderAnswers } from './answers/orders.ts'
import { promotionAnswers } from './answers/promotions.ts'
import { shopAnswers } from './answers/shop.ts'
import { staffAnswers } from './answers/staff.ts'
import { addPastBusiness } from './guests.ts'

/** The restaurants' side of the takeaway, and the people around every kind of shop. */
export const kitchen: Domain = {
  answers: [franchiseAnswers, menuAnswers, orderAnswers, promotionAnswers, shopAnswers, staffAnswers],
  seed: addPastBusiness,
}
