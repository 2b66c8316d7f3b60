import type { ServerNumber, TextOrNone } from './reply'

/** A company as its own people see it. */
export interface CompanyRecord {
  id: ServerNumber
  name: string
  logo: string
  /** The owner, and the owner's name. */
  store_uid: ServerNumber
  realname: string
  /** For a sub-account: its post, and the person's own name. */
  sub_name: string
  sub_nickname: string
  company_type: string
  /** 1: the deposit is paid. */
  company_bond: ServerNumber
  /** The main line of business. */
  region_name: string
  phone: string
  province_name: string
  city_name: string
  area_name: string
  address: string
  describe: TextOrNone
  introduction: TextOrNone
  /** 1: new orders are announced. */
  is_reminder: ServerNumber
}

export type Right =
  | 'goods' | 'goods_add' | 'goods_edit' | 'goods_del'
  | 'cate' | 'cate_add' | 'cate_edit' | 'cate_del'
  | 'order' | 'order_fahuo'
  | 'activity' | 'activity_add' | 'activity_edit'
  | 'dispatch' | 'child' | 'check_center' | 'join_auth' | 'mine'

/** What a person may do in the back office: a flag that is set allows it. */
export type Rights = { [Flag in Right]?: unknown }

export interface CompanyStatistics {
  today_pay_amount: ServerNumber
  yesterday_pay_amount: ServerNumber
  today_view: ServerNumber
  yesterday_view: ServerNumber
  total_order_count: ServerNumber
  total_pay_amount: ServerNumber
}

/** An entry of a list to choose from. */
export interface Named {
  id: ServerNumber
  name: string
}

export interface Post extends Named {
  image: string
  rules_text: { title: string }[]
}

export interface SubAccountRow {
  id: ServerNumber
  nickname: string
  station_text: string
  username: string
  phone: string
}

export interface SettlementRow {
  id: ServerNumber
  order_sn: string
  /** 1 settled, 0 not yet. */
  check_status: ServerNumber
  total_fee: ServerNumber
  /** What the shop gets of it. */
  shouru_num: ServerNumber
  paytime: string
}

declare module './reply' {
  interface Replies {
    'company.store_info': CompanyRecord
    'company.auth': Rights | null
    'company.statistics': CompanyStatistics
    'company.apply_save': unknown
    'company.apply_save_reminder': unknown
    'company.dispatch_list': Named[]

    /** The person's application: 0 under review, -1 refused, 1 approved. */
    'company.info': { status?: ServerNumber; status_msg: string } | null
    'company.cate': Named[]
    'company.apply': unknown

    'company.sub_account': { count: ServerNumber }
    'company.sub_station_list': Post[]
    'company.sub_account_list': SubAccountRow[]
    'company.sub_account_info': { username: string; phone: string; nickname: string; group_text: string }
    'company.sub_account_add': unknown
    'company.editAccount': unknown
    'company.delAccount': unknown

    /** `settled` orders have brought `settled_num` in all; `aetotal` is the period's income. */
    'company.reconciliation_center': {
      info: { settled: ServerNumber; settled_num: ServerNumber; aetotal: ServerNumber }
      list: PagedList<SettlementRow>
    }
  }
}
