/*
 * Guards the answers about a restaurant and offers small helpers for lists of rows. `forStaff`
 * wraps an answer so that the sign-in comes first, then the restaurant is read from the call, then
 * the user's right to it is checked; the answer itself runs only after all three.
 */
import { Refused, signedIn, type SignedInCall } from '../answer.ts'
import { demand } from '../company/offices.ts'
import { isClerk } from '../shopkeepers/clerks.ts'
import type { Restaurant } from '../takeaway/model.ts'
import { readRestaurant } from '../takeaway/restaurants.ts'

export const worksFor = ({ world, user }: SignedInCall, shop: Restaurant): boolean =>
  shop.ownerId === user.id || isClerk(world, user.id, shop.id)

/** An answer about the restaurant that `shop_id` names, for its owner and its clerks and nobody else. */
export const forStaff = <Result>(answer: (shop: Restaurant, call: SignedInCall) => Result) =>
  signedIn(call => {
    const shop = readRestaurant(call)
    demand(worksFor(call, shop), '无权管理该店铺')
    return answer(shop, call)
  })

/**
 * Throws when the row is missing, so callers can use the result unchecked. It searches just the
 * rows it is given: pass them through `ofShop` first where the id must belong to one shop.
 */
export function pick<Row extends { id: number }>(rows: Row[], id: number, name: string): Row {
  const row = rows.find(one => one.id === id)
  if (!row) throw new Refused(`${name}不存在`)
  return row
}

export const ofShop = <Row extends { shopId: number }>(rows: Row[], shop: { id: number }): Row[] =>
  rows.filter(({ shopId }) => shopId === shop.id)

/**
 * Changes the array itself and finds the row by identity, so `row` must be an element of `rows`,
 * such as one that `pick` returned.
 */
export const takeOut = <Row>(rows: Row[], row: Row): void => void rows.splice(rows.indexOf(row), 1)
