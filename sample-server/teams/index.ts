/*
 * Joins the team answers to the server, adds the number of invitees to the user data, and seeds a
 * world with recent activity. Seeding goes through the same event and purchase function as live
 * use, so places, red packets and commissions follow from the listeners.
 */
import type { Domain } from '../domain.ts'
import { buy } from '../orders/paid-order.ts'
import { addressBookOf } from '../people/addresses.ts'
import { addresses } from '../people/data/addresses.ts'
import { samplePassword } from '../people/data/users.ts'
import { addUser, findUser, userInvited, userNamed, type User } from '../people/users.ts'
import { activityOf } from '../shop/goods-records.ts'
import { shopOf } from '../shop/state.ts'
import { day, hour } from '../time.ts'
import type { World } from '../world.ts'
import { commissionAnswers, visitsOf } from './answers/commission.ts'
import { placementAnswers } from './answers/placement.ts'
import { newcomers } from './data/team.ts'
import { inviteesOf, teamOf } from './members.ts'

function addNewcomers(world: World, inviter: User): void {
  for (const [place, [username, nickname]] of Object.entries(newcomers).entries()) {
    // From 26 days back for the first to 6 days and 4 hours for the fifth. Going from oldest to
    // newest keeps the member and visit lists in order of time.
    world.ago((26 - 5 * place) * day + place * hour, () => {
      const user = addUser(world, { username, nickname, password: samplePassword, mobile: `1370000020${place}` })
      // This event makes the user a member: its listener finds the place and credits the inviter.
      userInvited.emit(world, { user, inviter })
      visitsOf(world).unshift({ id: world.newId(), sharerId: inviter.id, userId: user.id, pageCode: place % 2 ? '2' : '0', time: world.now() })
    })
  }
}

/** Most of the team have bought something lately, from the three companies whose order lists nobody looks after. */
function addPurchases(world: World, head: User): void {
  const shelf = shopOf(world).goods.filter(goods => goods.companyId <= 3 && !goods.vip && !activityOf(goods) && goods.stock >= 50)
  // Leaves out the second of every five, at places 1, 6, 11 and so on.
  const buyers = teamOf(world, head.id).filter((_, place) => place % 5 !== 1)
  for (const [place, userId] of buyers.entries()) {
    const buyer = findUser(world, userId)!
    const address = { ...addresses[0]!, id: world.newId(), userId, consignee: buyer.nickname, phone: `+86|${buyer.mobile}` }
    addressBookOf(world).push(address)
    // Steps of seven spread the purchases over the shelf: with 20 goods the indexes run 0, 7, 14,
    // 1.
    const wish = { goods: [shelf[(place * 7) % shelf.length]!.id], order: { address_id: address.id } }
    world.ago(place * 31 * hour + hour, () => buy(world, buyer, wish))
  }
}

/** Who has invited whom, where they stand in the tree, and what they earn by one another. */
export const teams: Domain = {
  answers: [placementAnswers, commissionAnswers],
  additions: {
    'user.userData': ({ world, user }) => ({ friends_num: inviteesOf(world, user.id).length }),
  },
  seed(world) {
    const head = userNamed(world, 'zhangsan1')!
    // Newcomers must join first, since addPurchases takes its buyers from the team as it then
    // stands.
    addNewcomers(world, head)
    addPurchases(world, head)
  },
}
