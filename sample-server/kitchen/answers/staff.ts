/*
 * Manages the two groups of people who work for a shop. Couriers are plain entries in the shop's
 * own list, open to whoever forStaff lets in. Clerks link a user account to a shop in one list for
 * the whole world, and only the shop's owner may see or change them. That is why the clerk answers
 * pass through ownShopId, directly or by way of readClerk, before they touch the list.
 */
import { ok, pageOf, signedIn, type Answers, type Fields, type SignedInCall } from '../../answer.ts'
import { demand, isMobile } from '../../company/offices.ts'
import { faceOf, findUser, usersOf } from '../../people/users.ts'
import { clerksOf, isClerk, type Clerk } from '../../shopkeepers/clerks.ts'
import { readText, shopsOf } from '../../shopkeepers/own-shop.ts'
import { forStaff, ofShop, pick, takeOut } from '../own-restaurant.ts'

function readMobile(fields: Fields, name: string): string {
  demand(isMobile(fields.text(name)), '请检查手机号')
  return fields.text(name)
}

/** Only a shop's owner says who may run it. */
function ownShopId({ world, user }: SignedInCall, shopId: number): number {
  // Only shops the user owns count, so a clerk of the same shop is refused. The id is returned so
  // that callers can check and read it in one expression.
  demand(shopsOf(world, user.id).some(({ id }) => id === shopId), '只有店长可以管理店员')
  return shopId
}

function readClerk(call: SignedInCall): Clerk {
  const clerk = pick(clerksOf(call.world), call.fields.number('id'), '店员')
  // The clerk was picked from all shops, so the shop to check is the one on the clerk's entry, not
  // one named by the call.
  ownShopId(call, clerk.shopId)
  return clerk
}

/** The user whose number is sent, if they can take the place. */
function readUserId({ fields, world, user: owner }: SignedInCall, shopId: number, holderId?: number): number {
  // The number must belong to a registered user other than the owner, and to nobody who is already
  // a clerk of this shop. An edit passes the present holder as holderId, so sending the same
  // number again is accepted.
  const mobile = readMobile(fields, 'mobile')
  const user = usersOf(world).find(one => one.mobile === mobile)
  demand(user, '该手机号尚未注册')
  demand(user.id !== owner.id, '店长无需添加为店员')
  demand(user.id === holderId || !isClerk(world, user.id, shopId), '该用户已是本店店员')
  return user.id
}

export const staffAnswers: Answers = {
  'take.shop_courier_list': forStaff(shop => ok({ list: shop.couriers })),

  'take.courier_detail': forStaff((shop, { fields }) => ok(pick(shop.couriers, fields.number('id'), '配送员'))),

  'take.courier_add': forStaff((shop, { fields, world }) => {
    const stored = fields.number('id') ? pick(shop.couriers, fields.number('id'), '配送员') : undefined
    const details = { name: readText(fields, 'name', '请输入配送员姓名'), phone: readMobile(fields, 'phone') }
    // A number is unique within one shop only. The stored courier is left out, so an edit can keep
    // its number.
    demand(!shop.couriers.some(other => other !== stored && other.phone === details.phone), '该手机号已是本店配送员')
    if (stored) Object.assign(stored, details)
    else shop.couriers.push({ ...details, id: world.newId() })
    return ok(null, '保存成功')
  }),

  'take.courier_del': forStaff((shop, { fields }) => {
    takeOut(shop.couriers, pick(shop.couriers, fields.number('courier_id'), '配送员'))
    return ok(null, '删除成功')
  }),

  'take.store_user_list': signedIn(call => {
    // A clerk whose account is gone still appears, as 已注销 without a number, so the owner can
    // remove the entry.
    const clerks = ofShop(clerksOf(call.world), { id: ownShopId(call, call.fields.number('store_id')) }).map(({ id, userId }) => {
      const user = findUser(call.world, userId)
      return { id, avatar: user ? faceOf(user) : '', nickname: user?.nickname ?? '已注销', mobile: user?.mobile ?? '' }
    })
    return ok(pageOf(clerks, call.fields))
  }),

  'take.store_user_info': signedIn(call => ok({ mobile: findUser(call.world, readClerk(call).userId)?.mobile ?? '' })),

  'take.store_user_add': signedIn(call => {
    const shopId = ownShopId(call, call.fields.number('store_id'))
    // The arguments are worked out before push runs, so a refused number adds nothing.
    clerksOf(call.world).push({ shopId, userId: readUserId(call, shopId), id: call.world.newId() })
    return ok(null, '添加成功')
  }),

  'take.store_user_edit': signedIn(call => {
    const clerk = readClerk(call)
    // The entry keeps its id and shop, and only the person behind it changes.
    clerk.userId = readUserId(call, clerk.shopId, clerk.userId)
    return ok(null, '修改成功')
  }),

  'take.store_user_del': signedIn(call => {
    takeOut(clerksOf(call.world), readClerk(call))
    return ok(null, '删除成功')
  }),
}
