/*
 * Finds the shops a user may manage and reads the form fields that several answers share. forOwner
 * hands the shop to the answer, so the answers need no check of their own for who is asking. The
 * readers throw Refused with the message they are given, which ends the request before the caller
 * has changed anything.
 */
import { Refused, signedIn, type Fields, type SignedInCall } from '../answer.ts'
import { districtNamed } from '../map/town.ts'
import { nearbyOf, shopOwnedBy, type Shop } from '../nearby/shops.ts'
import { takeawayOf } from '../takeaway/state.ts'
import type { World } from '../world.ts'
import { isClerk } from './clerks.ts'

export const shopKinds = { inStore: 1, takeaway: 2 } as const

/** The shops that a user runs, of both kinds. */
export function shopsOf(world: World, userId: number): { id: number; type: number }[] {
  // A user has at most one in-store shop here but can have several restaurants.
  const inStore = shopOwnedBy(world, userId)
  const restaurants = takeawayOf(world).restaurants.filter(({ ownerId }) => ownerId === userId)
  return [...(inStore ? [{ id: inStore.id, type: shopKinds.inStore }] : []), ...restaurants.map(({ id }) => ({ id, type: shopKinds.takeaway }))]
}

/** The shops in which a user helps as a clerk. */
export function workplacesOf(world: World, userId: number): { id: number; type: number }[] {
  const among = (shops: { id: number }[], type: number) => shops.filter(({ id }) => isClerk(world, userId, id)).map(({ id }) => ({ id, type }))
  return [...among(nearbyOf(world).shops, shopKinds.inStore), ...among(takeawayOf(world).restaurants, shopKinds.takeaway)]
}

/** An answer about the caller's in-store shop, for its owner and its clerks and nobody else. */
export const forOwner = <Result>(answer: (shop: Shop, call: SignedInCall) => Result) =>
  signedIn(call => {
    const { world, user } = call
    // An owned shop goes before a workplace. A clerk of several in-store shops gets the first in
    // the list, and restaurants are not searched at all.
    const shop = shopOwnedBy(world, user.id) ?? nearbyOf(world).shops.find(({ id }) => isClerk(world, user.id, id))
    if (!shop) throw new Refused('您还没有到店店铺')
    return answer(shop, call)
  })

/** A request need not name the shop, but must not name another. */
export function checkNamed(shop: Shop, named: string): void {
  // An empty name passes, as the shop is known from the user. Text that is no number becomes NaN,
  // equals no id and is refused.
  if (named && Number(named) !== shop.id) throw new Refused('无权管理该店铺')
}

export function readText(fields: Fields, name: string, missing: string): string {
  if (!fields.text(name)) throw new Refused(missing)
  return fields.text(name)
}

export const textsOf = (fields: Fields, name: string): string[] =>
  fields.list(name).filter((entry): entry is string => typeof entry === 'string' && entry !== '')

/**
 * The result has at least one entry, and callers that take [0] without a check rely on that.
 */
export function readPictures(fields: Fields, name: string, missing: string): string[] {
  if (!textsOf(fields, name).length) throw new Refused(missing)
  return textsOf(fields, name)
}

/** Yuan with two decimals at most; 0 is an amount too. */
export function readYuan(fields: Fields, name: string, wrong: string): string {
  // Up to six digits and two decimals: "12.5" passes and becomes "12.50", while "-1", "1.234" and
  // "1234567" are refused.
  if (!/^\d{1,6}(\.\d{0,2})?$/.test(fields.text(name))) throw new Refused(wrong)
  return fields.number(name).toFixed(2)
}

export type Site = Pick<Shop, 'region' | 'address' | 'longitude' | 'latitude'>

export function readSite(fields: Fields, regionField = 'area'): Site {
  // A coordinate of 0 counts as missing, like one that was not sent.
  const [longitude, latitude] = [fields.number('longitude'), fields.number('latitude')]
  // The region arrives as one text, "province-city-area". Only the province has to be there; the
  // other parts may be empty.
  const [province = '', city = '', area = ''] = fields.text(regionField).split('-')
  if (!longitude || !latitude || !province || !fields.text('address')) throw new Refused('请选择店铺地址')
  // A code sent by the form wins. Otherwise the joined names are looked up, and a district that is
  // not found leaves the code empty.
  const code = fields.text('area_id') || (districtNamed(province + city + area)?.district.code ?? '')
  return { region: { province, city, area, code }, address: fields.text('address'), longitude, latitude }
}
