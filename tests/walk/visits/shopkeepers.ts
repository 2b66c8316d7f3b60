/*
 * Visits to the shop and food management pages as lisi2024, who keeps a shop, and to the
 * application pages as wangwu3, a newcomer. Most pages show the server's sample data; a few get a
 * canned reply, for states such as a refusal. A phone with replies differs from the plain one, so
 * the walk opens it separately.
 */
import { tapping, type Visits } from '../visit'

const phone = { signedIn: 'lisi2024', livedIn: true }
const newcomer = { signedIn: 'wangwu3' }
/**
 * The refusal lies in data, as status -1 with its reason; code is the same 1 as in the reply
 * below. It answers two different calls, shops.info and store.shopInfo2.
 */
const refused = { code: 1, data: { status: -1, status_msg: '法人身份证只有一面，请上传正反两面的照片' } }
const shown = { code: 1, data: [{ goods_title: '招牌双人餐', goods_image: '/imgs/goods/fish/2102-1.png', pay_price: '198.00', num: 2 }] }

/**
 * The label 退款/售后(2) includes a count, so that tap depends on the number of such orders in the
 * sample data.
 */
export const visits: Visits = {
  '/pages/user/food/mer-type': { phone },
  '/pages/user/food/mer-index': { phone },
  '/pages/user/shop/index': { phone: { ...phone, replies: { 'shops.confirm_code': shown } }, query: 'id=21&nums=881234561024' },
  '/pages/user/shop/list': { phone, act: tapping('全部订单', '退款/售后(2)') },
  '/pages/user/shop/statement': { phone },
  '/pages/user/shop/press': [{ phone }, { phone, act: tapping('去回复') }],
  '/pages/user/shop/manage': { phone },
  '/pages/user/shop/info': { phone, query: 'id=21' },
  '/pages/user/shop/check_logo': { phone, query: 'id=21' },
  '/pages/user/citys/payee': { phone },
  '/pages/user/gong': [{ phone }, { phone, act: tapping('今日', '自定义') }],
  '/pages/user/food/merch-control': [{ phone }, { phone, act: tapping('套餐管理', '已下架') }],
  '/pages/user/food/merch-control-two': { phone },
  '/pages/user/food/add-dishes': { phone, query: 'id=2151&type=菜品' },
  '/pages/user/food/add-package': { phone, query: 'id=2103' },
  '/pages/user/settled': [{ phone: newcomer }, { phone: newcomer, act: tapping('开店资料') }],
  '/pages/user/food/review': { phone: { ...newcomer, replies: { 'shops.info': refused } }, query: 'type=1' },
  '/pages/user/category/index': { phone: newcomer, query: 'type=2' },
  '/pages/user/category/add_shop': { phone: newcomer, query: 'coin_name=地方美味>粤菜&sid=11&type=1' },
  '/pages/user/apply': [
    { phone: newcomer, act: tapping('其他信息（店铺电话、营业时间等）') },
    { phone: newcomer, act: tapping('申请材料') },
    { phone: { ...newcomer, replies: { 'store.shopInfo2': refused } } },
  ],
}
