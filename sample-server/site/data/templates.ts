/*
 * Describes the app's home and user pages as ordered lists of blocks, each with an id, a type and
 * the content that goes with that type. The shop's categories feed two of them: the home menu and
 * the category tabs that close both pages. All of this is put together once, when the module
 * loads, so later changes to the category list would not show up here. The answer common.template
 * sends the whole object as it is.
 */
import type { PageTemplates } from '../../../src/records/config.ts'
import { allGoods, categories } from '../../shop/data/categories.ts'

/**
 * Gives a path from the root, without an origin: nearby becomes /imgs/icon/nearby.png. The icon's
 * file name need not match the entry's label or path, and some entries share one, such as groupon
 * in the grid and in the list of the user page.
 */
const icon = (name: string): string => `/imgs/icon/${name}.png`

/** The last block of a page carries the category tabs; its type draws nothing else. */
const categoryTabs = {
  id: 99,
  type: 'category-tabs',
  content: {
    style: 1,
    category_arr: [{ id: allGoods, name: '为你推荐' }, ...categories.map(({ id, name }) => ({ id, name }))],
  },
}

/**
 * Block ids are unique across both pages, apart from 99, which belongs to the shared tabs. They
 * don't give the order: block 16 stands between 8 and 9, and it is the place in the array that
 * counts. Both pages hold the very same categoryTabs object, so changing it through one page would
 * change the other. The home menu has one entry for each category, followed by three fixed ones.
 * Goods lists name their goods as one text with commas, such as 23,40,26,52, and not as an array.
 */
export const templates: PageTemplates = {
  home: [
    {
      id: 1,
      type: 'banner',
      content: {
        x: 0,
        y: 0,
        radius: 16,
        height: 280,
        list: [
          { image: '/imgs/banner/fresh.png', path: '/pages/goods/list?id=1' },
          { image: '/imgs/banner/digital.png', path: '/pages/goods/list?id=5' },
          { image: '/imgs/banner/home.png', path: '/pages/index/view?id=1' },
          { image: '/imgs/banner/linen.png', path: '/pages/goods/list?id=3' },
        ],
      },
    },
    {
      id: 2,
      type: 'menu',
      content: {
        style: 5,
        list: [
          ...categories.map(({ id, name, drawing }) => ({
            image: `/imgs/category/${drawing}.png`,
            name,
            path: `/pages/goods/list?id=${id}`,
          })),
          { image: icon('nearby'), name: '附近商家', path: '/pages/user/nearby' },
          { image: icon('coupon'), name: '领券中心', path: '/pages/app/coupon/list' },
          { image: icon('all'), name: '全部分类', path: '/pages/index/category?id=1' },
        ],
      },
    },
    { id: 3, type: 'seckill', content: { id: 1, style: 1, name: '限时秒杀' } },
    { id: 4, type: 'coupons', content: { name: '优惠券' } },
    {
      id: 5,
      type: 'adv',
      content: {
        style: 2,
        list: [
          { image: '/imgs/advert/sign.png', name: '每日签到', path: '/pages/activity/sign/index' },
          { image: '/imgs/advert/points.png', name: '积分好礼', path: '/pages/app/score/list' },
        ],
      },
    },
    { id: 6, type: 'groupon', content: { id: 3, style: 1, name: '好友拼团' } },
    { id: 7, type: 'goods-list-member', content: { ids: '34,59' } },
    { id: 8, type: 'groupon_shequ', content: { id: 4, name: '邻里团购' } },
    { id: 16, type: 'adv', content: { style: 1, list: [{ image: '/imgs/poster/red-packet-advert.png', name: '邀请好友', path: '/pages/user/share/index' }] } },
    { id: 9, type: 'title-block', content: { name: '大家都在买', image: '/imgs/title/hot.png', color: '#8a3b1c' } },
    { id: 10, type: 'goods-list', content: { ids: '23,40,26,52' } },
    categoryTabs,
  ],
  user: [
    { id: 11, type: 'banner', content: { x: 0, y: 0, radius: 0, height: 280, list: [{ image: '/imgs/banner/linen.png', path: '' }] } },
    { id: 12, type: 'order-card', content: {} },
    {
      id: 13,
      type: 'grid-list',
      content: {
        list: [
          { image: icon('address'), name: '收货地址', path: '/pages/user/address/list' },
          { image: icon('favorite'), name: '我的收藏', path: '/pages/user/favorite' },
          { image: icon('coupon'), name: '优惠券', path: '/pages/app/coupon/list' },
          { image: icon('groupon'), name: '我的拼团', path: '/pages/activity/groupon/my-groupon' },
          { image: icon('refund'), name: '退款售后', path: '/pages/order/after-sale/list' },
          { image: icon('sign'), name: '每日签到', path: '/pages/activity/sign/index' },
          { image: icon('points'), name: '积分商城', path: '/pages/app/score/list' },
          { image: icon('invite'), name: '邀请好友', path: '/pages/user/share' },
          { image: icon('supplier'), name: '供货商', path: '/pages/user/gong' },
          { image: icon('card'), name: '我的卡包', path: '/pages/user/card/index' },
          { image: icon('recharge'), name: '活动充值', path: '/pages/wallet/operate/chongzhi2' },
          { image: icon('auction'), name: '抢拍专区', path: '/pages/user/auction/index' },
          { image: icon('pool'), name: '拍卖积分', path: '/pages/wallet/pool/point' },
          { image: icon('alliance'), name: '万企联盟', path: '/pages/user/alliance/alliance' },
          { image: icon('promoter'), name: '地推列表', path: '/pages/wallet/asset/list' },
        ],
      },
    },
    { id: 14, type: 'wallet-card', content: {} },
    {
      id: 15,
      type: 'nav-list',
      content: {
        list: [
          { image: icon('person'), name: '个人信息', path: '/pages/user/info' },
          { image: icon('groupon'), name: '分销中心', path: '/pages/app/commission/index' },
          { image: icon('score'), name: '积分余额', path: '/pages/user/wallet/score-balance' },
          { image: icon('products'), name: '我的产品', path: '/pages/wallet/pool/mill' },
          { image: icon('vote'), name: '商品投票', path: '/pages/activity/goods_vote/index' },
          { image: icon('service'), name: '常见问题', path: '/pages/public/faq' },
          { image: icon('agent'), name: '在线客服', path: '/pages/public/chat/index' },
          { image: icon('assistant'), name: '智能助手', path: '/pages/public/chat/ai-chat' },
          { image: icon('feedback'), name: '意见反馈', path: '/pages/public/feedback' },
          { image: icon('setting'), name: '系统设置', path: '/pages/user/set' },
        ],
      },
    },
    categoryTabs,
  ],
}
