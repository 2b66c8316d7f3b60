/*
 * Shows and changes how a restaurant presents itself: its details, delivery, opening, pictures and
 * replies to reviews. Settings are read completely into a partial restaurant and only then
 * assigned to the stored one, so a field that is refused leaves the shop unchanged. What a shop
 * has never set is filled in from its owner or its place on the map when the details are shown. A
 * reply starts from the review instead of the shop, and so checks the caller's place there itself.
 */
import { ok, signedIn, type Answers, type Fields } from '../../answer.ts'
import { demand } from '../../company/offices.ts'
import { readCount } from '../../company/terms.ts'
import { districtAt } from '../../map/town.ts'
import { findUser } from '../../people/users.ts'
import { readPictures, readSite, readText, readYuan, textsOf } from '../../shopkeepers/own-shop.ts'
import type { Restaurant } from '../../takeaway/model.ts'
import { deliveryCodes, restaurantOf } from '../../takeaway/restaurants.ts'
import { gradeOf, reviewsOf } from '../../takeaway/reviews.ts'
import { takeawayOf } from '../../takeaway/state.ts'
import { forStaff, pick, worksFor } from '../own-restaurant.ts'

/** They are sent also while riders deliver, and then count for nothing. */
function readOwnDelivery(fields: Fields): Partial<Restaurant> {
  // The way through Number and back gives the plain form, '3' for '3.00'.
  const yuan = (name: string, wrong: string): string => String(Number(readYuan(fields, name, wrong)))
  // The preparation of an own delivery takes at least 1 as its duration. An undefined freeFrom is
  // still assigned and so removes an earlier free delivery limit.
  return {
    delivery: 'own',
    radius: Number(yuan('service_radius', '请填写配送范围')),
    minutes: readCount(fields.text('delivery_duration'), '配送时长', 1),
    minimum: yuan('min_expend', '请填写配送起点'),
    deliveryFee: yuan('delivery_fee', '请填写配送费用'),
    freeFrom: fields.number('is_free_delivery') === 1 ? yuan('free_delivery_start', '请填写满减金额') : undefined,
  }
}

function readSettings(fields: Fields): Partial<Restaurant> {
  // Only the code of the region is taken from the site. Its text is kept as it was sent.
  const { region, ...site } = readSite(fields, 'ssq')
  const service = fields.number('store')
  // With any other service only the delivery kind is written, so the radius, minutes and fees stay
  // stored and show up again later. A code that is neither own nor rider means 'none'. The feature
  // is cut after 15 characters without a message.
  return {
    contact: readText(fields, 'realname', '请填写店铺联系人'),
    phone: readText(fields, 'phone', '请填写联系电话'),
    hours: fields.text('openhours'),
    ...site,
    region: { text: fields.text('ssq'), code: region.code },
    introduction: fields.text('introduction'),
    feature: fields.text('describes').slice(0, 15),
    offersPickup: fields.number('selfetch') === 1,
    ...(service === deliveryCodes.own ? readOwnDelivery(fields) : { delivery: service === deliveryCodes.rider ? 'rider' : 'none' }),
  }
}

export const shopAnswers: Answers = {
  'take.shop_info': forStaff((shop, { world }) => {
    const { name, phone, address, latitude, longitude, introduction, logo } = shop
    const district = districtAt(shop)
    // The contact falls back to the owner's nickname and then to an empty text, the region to the
    // district at the shop's position. These stand-bys are only shown, not stored.
    return ok({
      shop: {
        ...{ name, phone, address, latitude, longitude, introduction, logo },
        grade: gradeOf(reviewsOf(world, shop)),
        open_status: Number(shop.isOpen),
        realname: shop.contact ?? findUser(world, shop.ownerId)?.nickname ?? '',
        openhours: shop.hours,
        ssq: shop.region?.text ?? [district.province, district.city, district.name].join('-'),
        area_id: shop.region?.code ?? district.code,
        describes: shop.feature,
        selfetch: Number(shop.offersPickup),
        store: deliveryCodes[shop.delivery],
        service_radius: String(shop.radius),
        delivery_duration: String(shop.minutes),
        min_expend: shop.minimum,
        delivery_fee: shop.deliveryFee,
        is_free_delivery: Number(shop.freeFrom !== undefined),
        free_delivery_start: shop.freeFrom ?? '',
        backimages_arr: shop.backgrounds,
        poster_arr: shop.posters,
      },
    })
  }),

  'take.open_status_set': forStaff(shop => {
    // This flips the state whatever the caller last saw. While it is closed, a shop gets no new
    // guests from expectGuests.
    shop.isOpen = !shop.isOpen
    return ok(null, shop.isOpen ? '已开始营业' : '已暂停营业')
  }),

  'take.shop_info_set': forStaff((shop, { fields }) => {
    Object.assign(shop, readSettings(fields))
    return ok(null, '保存成功')
  }),

  'take.shop_image': forStaff((shop, { fields }) => {
    const [logo] = readPictures(fields, 'logo', '请上传店铺LOGO')
    // Background pictures are read with a message for when they are missing, posters without one.
    // Both are read before the assignment begins, so the logo does not change alone.
    Object.assign(shop, { logo, backgrounds: readPictures(fields, 'images', '请上传店铺背景图'), posters: textsOf(fields, 'poster') })
    return ok(null, '保存成功')
  }),

  'take.comment_reply': signedIn(call => {
    const review = pick(takeawayOf(call.world).reviews, call.fields.number('comment_id'), '评价')
    // The review is looked up among those of all shops, so its own shopId decides which restaurant
    // the caller must work for.
    demand(worksFor(call, restaurantOf(call.world, review.shopId)), '无权管理该店铺')
    // A reply is given once and cannot be replaced here.
    demand(!review.reply, '该评价已回复')
    review.reply = readText(call.fields, 'content', '请填写回复内容')
    return ok(null, '回复成功')
  }),
}
