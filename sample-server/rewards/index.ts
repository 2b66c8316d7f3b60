/*
 * Joins the agency, auction and lucky-bag answers into one domain, adds agent fields to two user
 * answers, and draws the alliance banner. Seeding makes user 7 an agent, and the additions then
 * look that set up on each call. For anybody else they add no field at all, rather than a zero.
 */
import type { Domain } from '../domain.ts'
import { gradient, svg, text } from '../pictures/paper.ts'
import { agencyAnswers, agentLevel, agentsOf } from './agency.ts'
import { auctionAnswers, seedAuction } from './auction.ts'
import { luckyBagAnswers, stockBags } from './lucky-bags.ts'

function drawAllianceBanner(name: string): string {
  const [from, to, title, line] =
    name === 'welcome' ? ['#c53d00', '#ff9a2b', '诚邀优质企业入驻', '与千万会员一起成长'] : ['#1456c8', '#4c9bff', '万企联盟 合作共赢', '名企好物，会员专享']
  const ground = `${gradient('ground', from, to)}<rect width="700" height="200" fill="url(#ground)"/>`
  // The centres lie 70 apart with a radius of 52, so the two rings overlap.
  const ring = (x: number): string => `<circle cx="${x}" cy="100" r="52" fill="none" stroke="#fff" stroke-opacity=".3" stroke-width="14"/>`
  const rings = ring(540) + ring(610)
  return svg(700, 200, ground + rings + text(48, 94, 44, title, 'fill="#fff" font-weight="700"') + text(48, 142, 26, line, 'fill="#fff"'))
}

export const rewards: Domain = {
  answers: [agencyAnswers, auctionAnswers, luckyBagAnswers],
  additions: {
    'user.info': ({ world, user }) => (agentsOf(world).has(user.id) ? { goods_agent_level: agentLevel } : {}),
    'user.userData': ({ world, user }) => (agentsOf(world).has(user.id) ? { national_agent: 1 } : {}),
  },
  pictures: { alliance: drawAllianceBanner },
  seed(world) {
    agentsOf(world).add(7)
    stockBags(world, undefined, [7])
    seedAuction(world, 7)
  },
}
