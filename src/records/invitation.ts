import type { CodeOrNone, NumberOrNone, ServerNumber, TextOrNone } from './reply'

/** Where an invitation will count. */
export interface InviteSummary {
  invite_code: CodeOrNone
  /** May be empty. */
  invite_url: string
  nickname: string
  pool_name: TextOrNone
  /** Where automatic placement puts the newcomer, such as "A线". */
  position: TextOrNone
  smallPartPerformance?: ServerNumber
}

/** The free slot that a newcomer is invited to. */
export interface DesignatedPosition {
  /** The member beneath whom the newcomer will hang. */
  nodeId: ServerNumber
  nodeName: string
  slot: 'left' | 'right'
  slotName: string
  inviteCode: string
  /** 0 is the left slot, anything else the right. */
  position: ServerNumber
}

export interface PlaceableMember {
  uid: ServerNumber
  nickname: string
  avatar: string
  zone_label: TextOrNone
  invite_code: string
  empty_slot_count: ServerNumber
  empty_slots: { position: ServerNumber; position_label: string }[]
}

export interface Zone {
  label: TextOrNone
  performance: ServerNumber
}

export interface FreePlaces {
  user_info: { nickname: string; avatar: string; team_num: ServerNumber; strategy: string }
  big_part: Zone
  small_part: Zone
  pool_name: TextOrNone
  pool_id: ServerNumber
  placeable_users: PlaceableMember[]
}

export interface TreeMember {
  uid: NumberOrNone
  name: string
  avatar: string
  order: ServerNumber
  team: ServerNumber
  perf: ServerNumber
  /** How many members beneath this one the reply leaves out. */
  collapsedCount?: ServerNumber
}

export interface ServerNode extends TreeMember {
  left?: ServerNode | ServerNode[]
  right?: ServerNode | ServerNode[]
}

interface TreeSummary {
  level_name: TextOrNone
  pool_name: string
  team_num: ServerNumber
  big_perf: ServerNumber
  small_perf: ServerNumber
}

interface ShareRewards {
  last_profit: ServerNumber
  total_profit: ServerNumber
  balance: ServerNumber
  invite_count: ServerNumber
  /** HTML. */
  receive_rule: string
  share: { title: string; desc: string; image: string; invite_url: string }
  list: { last_page: ServerNumber; data: { money: ServerNumber; from_user: { avatar: string; nickname: string; createtime: string } }[] }
}

declare module './reply' {
  interface Replies {
    'user.invite_friend': InviteSummary | null
    'user.invite_designate': FreePlaces | null
    'user.track_node_info': TreeSummary | null
    'user.user_node_data': { pool_id: ServerNumber; tree_data?: ServerNode } | null
    'wallet.share_money_info': ShareRewards
    'addons.mobile_check': unknown
  }
}
