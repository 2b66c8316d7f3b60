/*
 * Serves a shop's sellers with their campaigns: listing them, opening one, choosing its goods,
 * adding and changing. Every answer is wrapped in `forSeller` with the right that it needs, and
 * works on the office which that call supplies. Stored campaigns are looked up through
 * `campaignIn`, and both adding and editing end in `saveCampaign`. The add and edit endpoints of
 * the three types share their handlers.
 */
import type { CompanyActivityType } from '../../../src/records/company-activity.ts'
import { sumBy } from '../../amounts.ts'
import { ok, pageOf, type Answers } from '../../answer.ts'
import type { Goods } from '../../shop/data/goods.ts'
import { goodsPicture, variantsOf } from '../../shop/goods-records.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { campaignsOf, lowestPrice, offersFor, saveCampaign, statusOf, type Campaign } from '../campaigns.ts'
import { ownGoods } from '../listings.ts'
import { demand, forSeller, type SellerCall } from '../offices.ts'

function campaignIn({ fields, world, office }: SellerCall, field: string): Campaign {
  // The office must match as well as the id, so another office's campaign is answered like one
  // that doesn't exist.
  const campaign = campaignsOf(world).find(one => one.office === office && one.id === fields.number(field))
  demand(campaign, '活动不存在')
  return campaign
}

const headOf = (world: World, campaign: Campaign) => ({
  id: campaign.id,
  title: campaign.title,
  status_code: statusOf(world, campaign),
  starttime_text: timeText(campaign.start),
  endtime_text: timeText(campaign.end),
  rules: campaign.rules,
})

const cardOf = (goods: Goods) => ({ image: goodsPicture(goods), title: goods.title, price: goods.price })

/**
 * The card inside `goods` carries the ordinary price, while the `price` beside it is the lowest
 * within this campaign. Sales are summed over the campaign's own offers, not taken from the goods.
 */
const rowOf = (world: World, campaign: Campaign) => ({
  ...headOf(world, campaign),
  activity_goods_sku_price: campaign.goods.map(goods => ({
    goods: cardOf(goods),
    price: lowestPrice(campaign, goods),
    sales: sumBy(offersFor(campaign, goods), ({ sold }) => sold),
  })),
})

/**
 * The type is fixed when the table below is built, so it comes from the endpoint and not from a
 * field of the request.
 */
const add = (type: CompanyActivityType) =>
  forSeller({ names: 'store_id', right: 'activity_add' }, ({ fields, world, office }) => {
    saveCampaign(world, office, type, fields)
    return ok(null, '添加成功')
  })

const edit = forSeller({ names: 'store_id', right: 'activity_edit' }, call => {
  const stored = campaignIn(call, 'id')
  // The type comes from the stored campaign, which is why one handler can serve all three edit
  // endpoints. Passing `stored` along is what tells this save from that of a new campaign.
  saveCampaign(call.world, call.office, stored.type, call.fields, stored)
  return ok(null, '修改成功')
})

export const activityAnswers: Answers = {
  'company.activity_list': forSeller({ names: 'company_id', right: 'activity' }, ({ fields, world, office }) => {
    const all = campaignsOf(world).filter(one => one.office === office && one.type === fields.text('type')).map(one => rowOf(world, one))
    const ended = all.filter(({ status_code }) => status_code === 'end')
    const open = all.filter(({ status_code }) => status_code !== 'end')
    // Both counts cover the whole type, whichever list is asked for, and are taken before paging.
    // `ing` counts everything that hasn't ended, and any status other than `end` gets that open
    // list.
    return ok({ count: { ing: open.length, end: ended.length }, list: pageOf(fields.text('status') === 'end' ? ended : open, fields) })
  }),

  'company.activity_detail': forSeller({ right: 'activity' }, call => {
    const campaign = campaignIn(call, 'activity_id')
    return ok({ ...headOf(call.world, campaign), goods_ids: campaign.goods.map(({ id }) => id).join(',') })
  }),

  'company.activity_goods': forSeller({ names: 'store_id', right: 'activity' }, call => {
    const { fields, world, office } = call
    // Offers are looked up by variant id. Without an `activity_id` there are none, so every
    // variant comes out as `down` with an empty stock.
    const offers = fields.number('activity_id') ? campaignIn(call, 'activity_id').offers : {}
    // A variant on offer shows what is left of its campaign stock: 10 offered and 3 sold give 7.
    // One that isn't on offer has an empty price to fill in, except for `full_reduce`, where its
    // ordinary price is put in.
    const specsOf = (goods: Goods) =>
      variantsOf(goods).map(({ id, image, choices, price, supplyPrice }) => ({
        id,
        sku_img: image ?? goodsPicture(goods),
        sku_name: choices.join(','),
        in_price: supplyPrice,
        price: offers[id]?.price ?? (fields.text('type') === 'full_reduce' ? price : ''),
        stock: offers[id] ? offers[id].stock - offers[id].sold : '',
        status: offers[id] ? 'up' : 'down',
      }))
    // The goods come from the request and not from the campaign, so goods that are just being
    // added to it get their rows too.
    const goods = fields.ids('goods_ids').map(id => ownGoods(world, office, id))
    return ok(goods.map(one => ({ id: one.id, ...cardOf(one), is_sku: one.specs ? 1 : 0, sku_price: specsOf(one) })))
  }),

  'company.seckill_add': add('seckill'),
  'company.groupon_add': add('groupon'),
  'company.full_reduce_add': add('full_reduce'),
  'company.seckill_edit': edit,
  'company.groupon_edit': edit,
  'company.full_reduce_edit': edit,
}
