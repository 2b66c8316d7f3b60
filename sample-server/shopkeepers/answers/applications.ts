/*
 * Takes applications to run a shop and lets a timer decide on them after timeToReview. The shops.*
 * answers keep one record per user and kind, and a good application ends in a real shop or
 * restaurant being added. The store.* answers keep one per user, and the timer there changes the
 * status and opens nothing. The timers write to the very object that lies in the map, so a later
 * query sees the decision, and a replaced object no longer counts.
 */
import type { SettleInRecord, StoreApplication } from '../../../src/records/settle-in.ts'
import { ok, refuse, Refused, signedIn, type Answers, type Claims, type Fields } from '../../answer.ts'
import { groupOf } from '../../nearby/data/categories.ts'
import { nearbyOf } from '../../nearby/shops.ts'
import type { User } from '../../people/users.ts'
import { categories as kitchens } from '../../takeaway/data/categories.ts'
import { restaurantFrom } from '../../takeaway/data/restaurants.ts'
import { takeawayOf } from '../../takeaway/state.ts'
import { minute } from '../../time.ts'
import { defineState, type World } from '../../world.ts'
import { readPictures, readSite, readText, shopKinds, shopsOf, textsOf } from '../own-shop.ts'

const timeToReview = minute
const waiting = { status: 0, status_msg: '资料已提交，请耐心等待审核' }
const approved = { status: 1, status_msg: '审核通过' }
/**
 * A refused application stays in the map with this status until the user sends a new one.
 */
const oneSideOnly = { status: -1, status_msg: '法人身份证只有一面，请上传正反两面的照片' }

const applicationsOf = defineState(() => ({
  /** By user and kind: "9.1". */
  settleIns: new Map<string, SettleInRecord>(),
  /** Those that name opening hours, by user. */
  stores: new Map<number, StoreApplication>(),
}))

const isTakeaway = (fields: Fields): boolean => fields.number('type') === shopKinds.takeaway
/**
 * A type other than 2, a missing one too, counts as in-store. User 9 thus has just two possible
 * keys, "9.2" for takeaway and "9.1" for everything else.
 */
const keyOf = (user: User, fields: Fields): string => `${user.id}.${isTakeaway(fields) ? shopKinds.takeaway : shopKinds.inStore}`
/**
 * Both sides are reduced to "takeaway or not" before they are compared, so the rule for odd types
 * is the same here as in keyOf.
 */
const ownsKind = (world: World, user: User, fields: Fields): boolean =>
  shopsOf(world, user.id).some(({ type }) => (type === shopKinds.takeaway) === isTakeaway(fields))

/**
 * Throws Refused at the first field that is missing, so shops.apply stores nothing and starts no
 * timer for an incomplete form.
 */
function readSettleIn(fields: Fields) {
  // The form sends the category under region_id; the place of the shop comes from readSite.
  const categoryId = fields.number('region_id')
  // Each kind has its own categories: a restaurant's must be one of the kitchens, an in-store
  // shop's must belong to a group.
  if (!(isTakeaway(fields) ? kitchens.some(({ id }) => id === categoryId) : groupOf(categoryId))) throw new Refused('请选择经营品类')
  return {
    categoryId,
    name: readText(fields, 'name', '请填写店铺的名称'),
    contact: readText(fields, 'realname', '请填写联系人'),
    phone: readText(fields, 'phone', '请填写联系电话'),
    site: readSite(fields),
    photos: readPictures(fields, 'images', '请上传门头照片'),
    cards: readPictures(fields, 'cardid', '请上传法人身份证'),
    licences: readPictures(fields, 'license', '请上传营业执照'),
  }
}

type SettleIn = ReturnType<typeof readSettleIn>

function openShop(world: World, ownerId: number, { site, photos, name, contact, phone, categoryId }: SettleIn): void {
  // photos[0] exists because readPictures refuses an empty list.
  const looks = { describe: '新店开业', logo: photos[0]!, pictures: photos, tags: [], dishWord: '菜品', hasLuckyBags: false }
  const running = { perHead: '0', openhours: '09:00-21:00', isOpen: true }
  nearbyOf(world).shops.push({ id: world.newId(), ownerId, name, contact, phone, categoryId, ...site, ...looks, ...running })
}

/**
 * Unlike openShop, this leaves out the contact and the region, and wraps the single category in a
 * list. The same photos serve as logo, backgrounds and photos.
 */
function openRestaurant(world: World, ownerId: number, { site, photos, licences, name, phone, categoryId }: SettleIn): void {
  const { longitude, latitude, address } = site
  const looks = { feature: '新店开业', logo: photos[0]!, backgrounds: photos, posters: [], photos, licences }
  const details = { id: world.newId(), ownerId, name, phone, categoryIds: [categoryId], longitude, latitude, address }
  takeawayOf(world).restaurants.push(restaurantFrom({ ...details, ...looks, drawings: ['rice', 'stirfry', 'greens'] }))
}

/**
 * Name, phone, address and licence are required. The other texts and pictures are taken as sent
 * and may be empty.
 */
function readStoreApplication(fields: Fields): StoreApplication {
  const { region, address, longitude, latitude } = readSite(fields)
  return {
    ...waiting,
    ...{ address, longitude, latitude },
    name: readText(fields, 'name', '请输入门店名称'),
    describe: fields.text('describe'),
    phone: readText(fields, 'phone', '请输入店主电话'),
    realname: fields.text('realname'),
    openhours: fields.text('openhours'),
    openweeks: fields.text('openweeks'),
    province_name: region.province,
    city_name: region.city,
    area_name: region.area,
    area_id: region.code,
    images: textsOf(fields, 'images'),
    logo: textsOf(fields, 'logo'),
    license: readPictures(fields, 'license', '请上传营业执照'),
  }
}

/**
 * In shops.info ownership is asked before the record, because opening a shop leaves the record at
 * status 0. Someone without a shop or an application gets null.
 */
export const applicationAnswers: Answers = {
  'shops.info': signedIn(({ fields, world, user }) =>
    ok(ownsKind(world, user, fields) ? approved : (applicationsOf(world).settleIns.get(keyOf(user, fields)) ?? null)),
  ),

  /** A newer application takes the place of one that still waits. */
  'shops.apply': signedIn(({ fields, world, user }) => {
    if (ownsKind(world, user, fields)) return refuse('您已开通该类型的店铺')
    const details = readSettleIn(fields)
    const { settleIns } = applicationsOf(world)
    // A copy, since the timer may write a refusal into it; writing into the shared constant would
    // change what later applicants start with.
    const application = { ...waiting }
    settleIns.set(keyOf(user, fields), application)
    world.after(timeToReview, () => {
      // A newer application under the same key has put another object in the map, so the older
      // timer stops here. With two applications half a minute apart, the first timer does nothing
      // and the second decides; without this check both could open a shop.
      if (settleIns.get(keyOf(user, fields)) !== application) return
      // readSettleIn has made sure of one picture at least, so this is the case of exactly one.
      // The applicant can apply again, as no shop has been opened.
      if (details.cards.length < 2) return void Object.assign(application, oneSideOnly)
      const open = isTakeaway(fields) ? openRestaurant : openShop
      open(world, user.id, details)
      user.isShop = true
    })
    return ok(null, '提交成功')
  }),

  'store.shopInfo2': signedIn(({ world, user }) => ok(applicationsOf(world).stores.get(user.id) ?? null)),

  'store.apply2': signedIn(({ fields, world, user }) => {
    const { stores } = applicationsOf(world)
    // Only an approved application blocks another; one that still waits is replaced below.
    if (stores.get(user.id)?.status === approved.status) return refuse('您的申请已通过，无需再次提交')
    const application = readStoreApplication(fields)
    stores.set(user.id, application)
    // No identity check is needed here: the timer of a replaced application marks an object that
    // the map no longer holds.
    world.after(timeToReview, () => Object.assign(application, approved))
    return ok(null, '提交成功')
  }),
}

/** Restaurants choose among the categories of the takeaway. */
export const applicationClaims: Claims = {
  'shops.shop_cart': ({ fields }) => {
    // Builds two levels: categories without a parentId on top, and under each those whose parentId
    // is its id.
    const groups = kitchens.filter(({ parentId }) => !parentId)
    return isTakeaway(fields) ? ok(groups.map(group => ({ ...group, children: kitchens.filter(one => one.parentId === group.id) }))) : undefined
  },
}
