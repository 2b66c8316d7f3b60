import type { GoodsActivity, GoodsCoupon, GoodsInfo } from './goods'
import type { CodeOrNone, KnownRows, NumberOrNone, ServerNumber } from './reply'

/** People who buy one goods together. */
export interface BuyingTeam {
  id: ServerNumber
  /** Members that it needs, and those it has. */
  num: ServerNumber
  current_num: ServerNumber
  /** Unix seconds. */
  expiretime: ServerNumber
  activity?: GoodsActivity
  /** A team's own page gets no more of it than its name and picture. */
  goods: Partial<GoodsInfo> & Pick<GoodsInfo, 'title' | 'image'>
  goods_id?: NumberOrNone
  /** 1: whoever asks is in it. */
  is_member?: ServerNumber
}

export interface CommunityGoods extends GoodsInfo {
  /** Address of a picture for its corner. */
  tag?: CodeOrNone
}

export interface CommunityCategory {
  id: ServerNumber
  name: string
  description: string
}

export interface VipRecommendation {
  /** Of the goods. */
  id: ServerNumber
  banner: string
  title: string
  price_title: string
  is_give_mill?: ServerNumber
}

export interface VipZone {
  categorys: { id: ServerNumber; name: string }[]
  mill_list: GoodsInfo[]
  recommend_list: VipRecommendation[]
}

export interface SignDay {
  /** "2026-03-08". */
  date: string
  day: ServerNumber
  is_sign: boolean | ServerNumber
  /** "today", "before", or anything else for a day to come. */
  current: string
}

export interface SignMonth {
  cuntinue_days: ServerNumber
  /** The person's points. */
  balance?: ServerNumber
  days: KnownRows<SignDay>
}

/** Seconds until a vote ends, and until it begins. */
export interface VoteTimes {
  havebetwn?: ServerNumber
  startedbetwn?: ServerNumber
}

export interface VoteActivity extends VoteTimes {
  id: ServerNumber
  name: string
  image: string
  views?: ServerNumber
  /** Points in its pool. */
  num?: ServerNumber
  /** Voters who were rewarded. */
  rewar?: ServerNumber
}

export interface VoteGoods {
  id: ServerNumber
  image: string
  title: string
  subtitle: string
  /** Points that one vote costs. */
  gvoteint: ServerNumber
  /** Votes received. */
  activities?: ServerNumber
}

export interface Ballot extends VoteTimes {
  goods: VoteGoods[]
  description: string
  /** Votes cast in all. */
  activities?: ServerNumber
  activetime_text: string
  endtime_text: string
  num?: ServerNumber
}

export interface MyVote {
  act_id: ServerNumber
  goods_id: ServerNumber
  /** 1 running, 0 ended and counted, anything else ended. */
  status: ServerNumber
  is_reward?: ServerNumber
  /** 1: the rewards have been given out. */
  rewar_status?: ServerNumber
  /** Points received, and points spent. */
  reward?: ServerNumber
  num: ServerNumber
  image: string
  title: string
  subtitle: string
  createtime: string
}

export interface CouponDetail extends GoodsCoupon {
  /** "0": for all goods. */
  goods_ids?: ServerNumber
}

declare module './reply' {
  interface Replies {
    'goods.seckillList': PagedList<GoodsInfo>
    'goods.grouponList': PagedList<GoodsInfo>
    'goods.grouponDetail': BuyingTeam
    'goods.myGroupon': PagedList<BuyingTeam>
    'goods.grouponShequList': { cate_list: CommunityCategory[]; goods: PagedList<CommunityGoods> }
    'goods.millList': VipZone
    'goods.scoreList': PagedList<GoodsInfo>
    'user.signList': SignMonth
    'user.sign': { score?: ServerNumber } | null
    'goods.gvote_lists': PagedList<VoteActivity>
    'goods.goodlist': Ballot
    'goods.vote_info': VoteGoods & { images_img: (string | { image: string })[]; content: string }
    'goods.vote': unknown
    'goods.mylist': PagedList<MyVote>
    'coupons.templateList': GoodsCoupon[]
    'coupons.detail': CouponDetail
    'coupons.goods': PagedList<GoodsInfo>
  }
}
