/*
 * Answers requests about teams that buy together: the open teams of a goods, one team's page and
 * the user's own teams. The open list uses short rows made from the team alone. The other two need
 * somebody signed in, as their records add the goods and whether this user is a member.
 */
import { ok, pageOf, refuse, signedIn, type Answers } from '../../answer.ts'
import type { User } from '../../people/users.ts'
import { goodsRecord } from '../../shop/goods-records.ts'
import type { World } from '../../world.ts'
import { allTeams, isMember, isOpen, membersOf, teamsOf, type Team } from '../teams.ts'

const teamRow = (team: Team) => ({ id: team.id, leader: team.leader, num: team.size, current_num: membersOf(team), expiretime: team.expiresAt })

function teamRecord(team: Team, world: World, user: User) {
  // The activity is lifted out of this record to the team's own level, because the detail answer
  // below cuts the goods down to four fields.
  const goods = goodsRecord(team.goods, world, user)
  return { ...teamRow(team), goods, activity: goods.activity, is_member: isMember(team, user.id) ? 1 : 0 }
}

export const teamAnswers: Answers = {
  'goods.grouponItem': ({ fields, world }) => {
    const teams = allTeams(world).filter(team => team.goods.id === fields.number('goods_id') && isOpen(team, world.now()))
    return ok(pageOf(teams.map(teamRow), fields))
  },

  'goods.grouponDetail': signedIn(({ fields, world, user }) => {
    const team = allTeams(world).find(({ id }) => id === fields.number('id'))
    // Stops at an unknown id, since a record can be built from an existing team only.
    if (!team) return refuse('该团不存在')
    const record = teamRecord(team, world, user)
    // Of its goods, a team's own page only gets what names them.
    const { id, title, subtitle, image } = record.goods
    return ok({ ...record, goods: { id, title, subtitle, image } })
  }),

  'goods.myGroupon': signedIn(({ fields, world, user }) => {
    const teams = teamsOf(world).filter(team => isMember(team, user.id))
    return ok(pageOf(teams.map(team => teamRecord(team, world, user)), fields))
  }),
}
