import type { ActivityRow, CompanyActivityRules, CompanyActivityType } from '@/records/company-activity'

type RuleName = Exclude<keyof CompanyActivityRules, 'type' | 'discounts' | '$fitted'>
type GoodsLine = ActivityRow['activity_goods_sku_price'][number]

/** What tells the list and the editor of one kind of activity from the others. */
export interface ActivityKind {
  type: CompanyActivityType
  /** As in "秒杀活动" and "秒杀价". */
  word: string
  list: string
  editor: string
  /** Where the form waits while its goods are chosen. */
  storageKey: `${CompanyActivityType}_info`
  addKey: `company.${CompanyActivityType}_add`
  editKey: `company.${CompanyActivityType}_edit`
  rules: { name: RuleName; label: string; placeholder: string }[]
  /** It takes amounts off in tiers, and its goods keep their prices. */
  hasTiers?: boolean
  /** What the list says of one goods. */
  facts(line: GoodsLine, activity: ActivityRow): string[]
}

const limit = { name: 'limit_buy', label: '每人限购（件）', placeholder: '限购件数' } as const
const timeToPay = { name: 'order_auto_close', label: '订单关闭时间（分钟）', placeholder: '未支付的订单系统自动取消' } as const

export const activityKinds: Record<CompanyActivityType, ActivityKind> = {
  seckill: {
    type: 'seckill',
    word: '秒杀',
    list: '/pages/user/company/seckill/index',
    editor: '/pages/user/company/seckill/add_active',
    storageKey: 'seckill_info',
    addKey: 'company.seckill_add',
    editKey: 'company.seckill_edit',
    rules: [limit, timeToPay, { name: 'activity_auto_close', label: '下架时间（分钟）', placeholder: '结束后将进入历史活动' }],
    facts: ({ goods, price, sales }) => [`原价 ${goods.price ?? '--'}`, `秒杀价${price}`, `已售 ${sales}件`],
  },
  groupon: {
    type: 'groupon',
    word: '拼团',
    list: '/pages/user/company/group/index',
    editor: '/pages/user/company/group/add_active',
    storageKey: 'groupon_info',
    addKey: 'company.groupon_add',
    editKey: 'company.groupon_edit',
    rules: [
      { name: 'team_num', label: '成团人数', placeholder: '请输入成团人数' },
      { name: 'valid_time', label: '组团有效时间（小时）', placeholder: '请输入成团有效时间' },
      limit,
      timeToPay,
    ],
    facts: ({ price, sales }, { rules }) => [`${rules?.team_num ?? ''}人团`, `拼团价${price}`, `已拼 ${sales}件`],
  },
  full_reduce: {
    type: 'full_reduce',
    word: '满减',
    list: '/pages/user/company/full_reduce/index',
    editor: '/pages/user/company/full_reduce/add',
    storageKey: 'full_reduce_info',
    addKey: 'company.full_reduce_add',
    editKey: 'company.full_reduce_edit',
    rules: [],
    hasTiers: true,
    facts: ({ goods }) => [`售价 ${goods.price ?? '--'}`],
  },
}
