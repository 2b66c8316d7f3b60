/*
 * Visits to the pages that send, claim and look back on red packets and transfers. Queries first
 * make the packet or transfer and then put its fresh ids into the address. The walk's glob picks
 * up only the export called visits; the two other lists carry no route, so whoever imports them
 * must say which page they belong to.
 */
import type { App } from '../../app'
import { givePacket, giveTransfer, openTile } from '../../scenes/packets'
import { tapping, type Visit, type Visits } from '../visit'

const pages = '/pages/user/group_chat'
const phone = { livedIn: true }

/**
 * The amount field comes after the tile is open. tapping only builds an act, so the second call
 * runs it.
 */
async function typeTransfer(app: App): Promise<void> {
  await openTile(app, '转账')
  await tapping('.amount input', '8')(app)
}

/**
 * zhangsan1 claims before the address is returned, so the history opens on a packet with a claim
 * in it.
 */
async function claimedPacket(app: App): Promise<string> {
  const { packet_id } = await givePacket(app, { type: 1, count: 1, list_id: 41 })
  await (await app.person('zhangsan1')).call('imchat.red_packet_receive', { packet_id })
  return `from=group&list_id=41&packet_id=${packet_id}`
}

/**
 * The username is bound when the table is built, but the transfer is made only when the walk asks
 * for the query.
 */
const transferFrom = (username: string) => async (app: App) => {
  const { log_id, uuid } = await giveTransfer(app, { memo: '昨天的午饭钱' }, username)
  return `from=one&list_id=31&user_id=8&log_id=${log_id}&uuid=${uuid}`
}

const withFriend = { phone, query: 'user_id=103&list_id=38' }

/** The overlays of the two conversation pages. */
export const moneyBetweenTwo: Visit[] = [
  { ...withFriend, act: tapping('.money-bubble.envelope') },
  { ...withFriend, act: tapping('.money-bubble.transfer') },
  { ...withFriend, act: typeTransfer },
]

/**
 * The last visit waits for the words that follow 開, so measuring starts on the opened packet.
 */
export const moneyInGroup: Visit[] = [
  { phone, query: 'list_id=42', act: app => openTile(app, '红包') },
  { phone, query: 'list_id=42', act: app => openTile(app, '转账') },
  { phone, query: 'list_id=42', act: app => tapping('.money-bubble', '開')(app).then(() => app.sees('已存入钱包余额')) },
]

export const visits: Visits = {
  [`${pages}/red_bag/hand_redbag`]: [
    { query: 'from=group&list_id=41&member_count=12', act: tapping('拼手气红包', '专属红包') },
    { query: 'from=one&list_id=31&user_id=8', act: tapping('生态积分') },
  ],
  [`${pages}/red_bag/exclusive_redbag`]: { query: 'list_id=41' },
  [`${pages}/red_bag/redbag_history`]: { query: claimedPacket },
  [`${pages}/red_bag/transfer`]: [{ query: 'from=one&list_id=31&user_id=8' }, { query: 'list_id=31&user_id=8', act: tapping('添加转账说明') }],
  [`${pages}/red_bag/transfer_result`]: [{ query: transferFrom('lisi2024') }, { query: transferFrom('zhangsan1'), act: tapping('提醒对方收款') }],
}
