import type { App } from '../app'

const paypass = '246810'

/** Somebody without a phone pays for a red packet and posts it. Unless told otherwise: 5 VT from lisi2024 to zhangsan1. */
export async function givePacket(app: App, fields: Record<string, unknown> = {}, username = 'lisi2024') {
  const giver = await app.person(username)
  const order = { coin_id: 1, type: 0, total_money: '5', list_id: 31, memo: '请你喝茶', paypass, ...fields }
  const content = await giver.call('imchat.red_packet_send', order)
  await giver.call('imchat.textMsgV2', { list_id: order.list_id, content_type: 'envelope', content, uuid: `p${content.packet_id}` })
  return content
}

/** The same for a transfer. */
export async function giveTransfer(app: App, fields: Record<string, unknown> = {}, username = 'lisi2024') {
  const giver = await app.person(username)
  const order = { coin_id: 1, total_money: '5', list_id: 31, to_user_id: 7, paypass, ...fields }
  const content = await giver.call('imchat.chat_transfer', order)
  const uuid = `t${content.log_id}`
  await giver.call('imchat.textMsgV2', { list_id: order.list_id, content_type: 'transfer', content, uuid })
  return { log_id: content.log_id, uuid }
}

export async function openTile(app: App, tile: '红包' | '转账'): Promise<void> {
  await app.tap('更多')
  await app.page.locator('.page-foot').getByText(tile, { exact: true }).tap()
}
