/*
 * Answers what the phone asks for while a packet or transfer is being prepared: the coins with the
 * user's balances, the limits, the people to choose from and the payee of a transfer. The two
 * member lists share one function and differ in paging only.
 */
import { ok, pageOf, refuse, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { seatedIn } from '../../chat/conversations.ts'
import { nameFor } from '../../chat/friends.ts'
import { compareNames } from '../../people/initial.ts'
import { faceOf, findUser, hideMobile } from '../../people/users.ts'
import { moneyCoins } from '../../wallet/coins.ts'
import { balanceOf } from '../../wallet/ledger.ts'
import { limits } from '../data/limits.ts'
import { checkReceiver } from '../paying.ts'

/**
 * The caller and ids without a user are dropped. The search looks at the name that this caller
 * sees, and an empty search keeps everybody.
 */
function otherMembers(call: SignedInCall) {
  const { world, fields, user } = call
  const { conversation } = seatedIn(call)
  return [...conversation.seats.keys()]
    .flatMap(id => (id === user.id ? [] : (findUser(world, id) ?? [])))
    .map(member => ({ user_id: member.id, photo: faceOf(member), nickname: nameFor(world, user.id, member.id, conversation) }))
    .filter(({ nickname }) => nickname.includes(fields.text('search')))
    .sort((one, other) => compareNames(one.nickname, other.nickname))
}

export const composingAnswers: Answers = {
  'imchat.chat_coin': signedIn(({ world, user }) =>
    ok({
      list: moneyCoins(world).reverse().map(({ id, name, icon, shortname, price }, place) => ({
        id: place + 1,
        coin_id: id,
        coin_name: name,
        coin_icon: icon,
        shortname,
        balance: balanceOf(world, user.id, shortname),
        coin_price_now: price,
      })),
    }),
  ),

  'imchat.chat_asset_data': () => ok(limits),

  'imchat.group_user': signedIn(call => ok({ data: otherMembers(call) })),

  'imchat.group_user_v2': signedIn(call => ok(pageOf(otherMembers(call), call.fields, 20))),

  'imchat.transfer_user': signedIn(call => {
    const { world, fields, user } = call
    const payee = findUser(world, fields.number('user_id'))
    if (!payee) return refuse('用户不存在')
    // Only a call that names a conversation is checked. The result isn't used, so the check can
    // stop the call only by throwing.
    if (fields.text('list_id')) checkReceiver(payee.id, call, seatedIn(call).conversation)
    // Both mobile fields of the answer get this one value, so full_mobile shows no more than
    // mobile does.
    const mobile = hideMobile(payee.mobile)
    return ok({ nickname: nameFor(world, user.id, payee.id), avatar: faceOf(payee), mobile, full_mobile: mobile })
  }),
}
