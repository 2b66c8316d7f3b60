/*
 * Joins the company answers, claims and seed into the one Domain that the server takes, and adds
 * two fields to the user's own data. Where both sets of claims have the same key, the one in
 * parcelClaims wins.
 */
import type { Domain } from '../domain.ts'
import { activityAnswers } from './answers/activities.ts'
import { buyerAnswers, buyerClaims } from './answers/buyers.ts'
import { goodsAnswers } from './answers/goods.ts'
import { officeAnswers } from './answers/office.ts'
import { orderAnswers, parcelClaims } from './answers/orders.ts'
import { shelfAnswers } from './answers/shelves.ts'
import { staffAnswers } from './answers/staff.ts'
import { jobOf } from './offices.ts'
import { seedCompanies } from './seed.ts'

export const company: Domain = {
  answers: [activityAnswers, buyerAnswers, goodsAnswers, officeAnswers, orderAnswers, shelfAnswers, staffAnswers],
  claims: { ...buyerClaims, ...parcelClaims },
  additions: {
    'user.userData': ({ world, user }) => {
      // Undefined for somebody who neither owns a company nor works for one, and then nothing is
      // added.
      const job = jobOf(world, user)
      return job ? { companye_id: job.office.company.id, kavero_dispatch: 'https://seller.tovami.example/dispatch' } : {}
    },
  },
  seed: seedCompanies,
}
