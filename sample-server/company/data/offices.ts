/*
 * Fixed tables that a company's seller side starts from: profiles by company id, rights with their
 * names, posts that bundle rights, and lists of shipping templates and carriers. A staff account
 * holds a post id. jobOf turns it into that post's rights, and demandRight checks one of them,
 * taking the wording of its refusal from rightNames. Profiles are spread into each new office, so
 * later edits to an office leave these objects as they are.
 */
import type { Right } from '../../../src/records/company.ts'

/** What a company deals in. The directory has a tab for each. */
export const trades = [
  { id: 1, name: '居家生活' },
  { id: 2, name: '食品生鲜' },
  { id: 3, name: '服饰数码' },
]

export interface Profile {
  /** 0: nobody here runs it. */
  ownerId: number
  /**
   * The id of an entry in trades.
   */
  tradeId: number
  realname: string
  phone: string
  /** "广东省-深圳市-南山区". */
  area: string
  address: string
  describe: string
  introduction: string
  hasLuckyBags?: boolean
}

/**
 * Goes first in a profile, so that the fields after it can override it.
 */
const unstaffed = { ownerId: 0, realname: '客服', phone: '4008001234', area: '广东省-深圳市-南山区', address: '科苑路15号' }

/** By company id. */
export const profiles: Record<number, Profile> = {
  1: { ...unstaffed, tradeId: 2, describe: '产地直发，从枝头到餐桌48小时', introduction: '和全国两百多家果园、牧场长期合作，只卖当季的好味道。' },
  2: { ...unstaffed, tradeId: 3, describe: '好穿不贵的日常基本款', introduction: '面料先过自己这一关。七天无理由退换，运费我们出。' },
  3: { ...unstaffed, tradeId: 3, describe: '正品行货，全国联保', introduction: '数码与运动装备专营，下单当天发出。' },
  4: {
    ownerId: 8,
    hasLuckyBags: true,
    tradeId: 1,
    realname: '李四',
    phone: '13900139000',
    area: '广东省-深圳市-南山区',
    address: '华侨城创意园北区B3栋102',
    describe: '把日子过得暖一点的家居好物',
    introduction: '暖屿从一只手作马克杯起步，如今为上万个小家挑选餐厨、家纺和孩子的玩具。每件商品我们都先在自己家里用上一个月，觉得顺手才会上架。',
  },
}

/**
 * Typed as a Record over Right, so a new right doesn't compile until it has a name here. allRights
 * then picks it up.
 */
export const rightNames: Record<Right, string> = {
  goods: '商品管理',
  goods_add: '发布商品',
  goods_edit: '编辑商品',
  goods_del: '删除商品',
  cate: '分类管理',
  cate_add: '添加分类',
  cate_edit: '编辑分类',
  cate_del: '删除分类',
  order: '订单管理',
  order_fahuo: '订单发货',
  activity: '活动管理',
  activity_add: '添加活动',
  activity_edit: '编辑活动',
  dispatch: '发货模板',
  child: '子账户管理',
  check_center: '对账中心',
  join_auth: '人员管理',
  mine: '店铺资料',
}

/**
 * An owner's job gets this very array, so it must not be changed in place.
 */
export const allRights = Object.keys(rightNames) as Right[]

/**
 * Accounts refer to these ids, and postOf takes for granted that it finds one.
 */
export const posts: { id: number; name: string; rights: Right[] }[] = [
  { id: 1, name: '店长助理', rights: allRights.filter(right => right !== 'join_auth') },
  { id: 2, name: '运营', rights: ['goods', 'goods_add', 'goods_edit', 'cate', 'cate_add', 'activity', 'activity_add', 'activity_edit'] },
  { id: 3, name: '发货员', rights: ['order', 'order_fahuo', 'dispatch'] },
  { id: 4, name: '财务', rights: ['check_center'] },
]

/** Every company has these. */
export const templates = [
  { id: 1, name: '全国包邮', fee: '0.00', freeFrom: '0.00' },
  { id: 2, name: '运费6元，满59元包邮', fee: '6.00', freeFrom: '59.00' },
  { id: 3, name: '大件运费15元，满299元包邮', fee: '15.00', freeFrom: '299.00' },
]

/**
 * Seeded orders use the first three in rotation.
 */
export const carriers = [
  { name: '顺丰速运', code: 'SF' },
  { name: '中通快递', code: 'ZTO' },
  { name: '圆通速递', code: 'YTO' },
  { name: '申通快递', code: 'STO' },
  { name: '韵达速递', code: 'YD' },
  { name: '极兔速递', code: 'JT' },
  { name: '德邦快递', code: 'DBL' },
  { name: '邮政EMS', code: 'EMS' },
]
