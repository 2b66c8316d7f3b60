/*
 * Shows a shop to those who run it and saves what they change: opening, pictures, details and
 * replies to reviews. Apart from the plain list of tags, the answers get their shop from forOwner
 * and work on the shared Shop object, so a saved change shows in the next store_info. Figures such
 * as today's earnings are worked out from the sales at each request.
 */
import { ok, pageOf, refuse, type Answers, type Fields } from '../../answer.ts'
import { groupOf } from '../../nearby/data/categories.ts'
import { serviceTags } from '../../nearby/data/shops.ts'
import { reviewRecord } from '../../nearby/shop-records.ts'
import { reviewsOf, scoresOf, type Review, type Shop } from '../../nearby/shops.ts'
import { findUser, hideMobile } from '../../people/users.ts'
import type { World } from '../../world.ts'
import { checkNamed, forOwner, readPictures, readSite, readText, readYuan } from '../own-shop.ts'
import { earningsOf, isKept, isOfToday, salesOf } from '../sales.ts'

/**
 * Requests name tags by these ids, 1 for the first title, while the shop stores the titles.
 */
const shopTags = serviceTags.map((title, place) => ({ id: place + 1, title }))

/** The switch, the pictures and the details are saved apart. */
function readChanges(fields: Fields): Partial<Shop> {
  // The first field found decides: a request with open_status changes the switch and nothing else,
  // even if it carries a logo. A value other than 1 closes the shop.
  if (fields.has('open_status')) return { isOpen: fields.number('open_status') === 1 }
  if (fields.has('logo')) {
    return { logo: readPictures(fields, 'logo', '请上传店铺LOGO')[0], pictures: readPictures(fields, 'images', '请上传店铺背景图') }
  }
  // An empty one_consumption stays empty. Otherwise readYuan checks it and Number drops the
  // trailing zeros: "35.00" is saved as "35" and "35.50" as "35.5".
  return {
    contact: fields.text('realname'),
    phone: readText(fields, 'phone', '请填写联系电话'),
    openhours: fields.text('openhours'),
    perHead: fields.text('one_consumption') && String(Number(readYuan(fields, 'one_consumption', '人均消费不正确'))),
    tags: shopTags.filter(({ id }) => fields.ids('service_tag').includes(id)).map(({ title }) => title),
    ...readSite(fields),
  }
}

/**
 * The user part of the record is replaced by a smaller one. Of the nickname, nickname_hide keeps
 * the first character: "Teacup" becomes "T**", and a user who is not found gives "**".
 */
function reviewToAnswer(world: World, review: Review) {
  const { user, ...written } = reviewRecord(world, review)
  const nickname = findUser(world, review.userId)?.nickname ?? ''
  return {
    ...written,
    id: review.id,
    is_anonymous: review.isAnonymous ? 1 : 0,
    user: user.map(({ avatar, username }) => ({ avatar, nickname: username, nickname_hide: `${nickname.slice(0, 1)}**` })),
    reply_content: review.reply,
  }
}

export const shopAnswers: Answers = {
  'user.store_info': forOwner((shop, { world, user }) => {
    const { id, name, openhours, phone, region, address, latitude, longitude, logo } = shop
    // The order count and the earnings come from this one list, so they cover the same kept
    // vouchers of today.
    const today = salesOf(world, shop, isKept).filter(order => isOfToday(world, order))
    // regionarr gets the names of the category's group and of the category within it, or empty
    // texts if they are not found.
    const group = groupOf(shop.categoryId)
    return ok({
      ...{ id, name, openhours, phone, address, latitude, longitude, logo },
      grade: scoresOf(world, shop).whole,
      open_status: shop.isOpen ? 1 : 0,
      orderprice: earningsOf(today.flatMap(({ vouchers }) => vouchers)),
      ordercount: today.length,
      regionarr: [group?.name ?? '', group?.children.find(child => child.id === shop.categoryId)?.name ?? ''],
      phone_text: hideMobile(user.mobile),
      realname: shop.contact ?? user.nickname,
      one_consumption: shop.perHead,
      province_name: region.province,
      city_name: region.city,
      area_name: region.area,
      area_id: region.code,
      service_tag: shop.tags,
      backimages: shop.pictures,
    })
  }),

  'shops.shopservice_tag': () => ok(shopTags),

  'shops.apply_save': forOwner((shop, { fields }) => {
    checkNamed(shop, fields.text('id'))
    // readChanges finishes before anything is assigned, so a refused field leaves the shop as it
    // was. The message below needs the new isOpen and must come after this.
    Object.assign(shop, readChanges(fields))
    if (!fields.has('open_status')) return ok(null, '保存成功')
    return ok(null, shop.isOpen ? '已开始营业' : '已暂停营业')
  }),

  'shops.shop_comment': forOwner((shop, { fields, world }) => {
    const reviews = reviewsOf(world, shop).map(review => reviewToAnswer(world, review))
    return ok({ info: scoresOf(world, shop), list: pageOf(reviews, fields) })
  }),

  'shops.reply': forOwner((shop, { fields, world }) => {
    // The search covers this shop's reviews, so nobody can answer a review of another shop.
    const review = reviewsOf(world, shop).find(({ id }) => id === fields.number('id'))
    if (!review) return refuse('评价不存在')
    // A reply is final: once there is text in it, a second one is refused.
    if (review.reply) return refuse('该评价已回复')
    review.reply = readText(fields, 'reply_content', '请填写回复内容')
    return ok(null, '回复成功')
  }),
}
