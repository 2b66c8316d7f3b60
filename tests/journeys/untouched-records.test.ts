/*
 * Opens the app's edit forms on records with awkward values, saves them without a change and
 * checks that the server gets back what it had stored. The constants below are shared between what
 * is fetched and what must be sent, so each value is written once. The editors table joins them
 * with a route, the taps and the key of the saving call; open prepares the replies and taps its
 * way to the form. Further tests type into some of the same forms, to show that the limits on
 * typing apply to what is typed and not to what was stored.
 */
import { expect, test } from 'vitest'
import type { ApiKey } from '@/kavero/request/catalogue'
import { openApp, type App } from '../app'
import { seller } from '../scenes/company'

interface Editor {
  name: string
  /** Below /pages/. */
  route: string
  /** What the server has stored, by the key that fetches it. */
  stored: Partial<Record<ApiKey, unknown>>
  /** What is tapped before the form can be seen, and before it can be sent. */
  opens?: string[]
  /**
   * Tapped in this order; the last one sends the form.
   */
  saves: string[]
  key: ApiKey
  /**
   * Lists only what has to be right. Keys that the form sends in addition aren't checked against
   * it.
   */
  sent: object
}

const picture = '/static/images/merch/street.svg'
/**
 * Has a leading space and CRLF line ends. A textarea reports its line ends as LF, so a form that
 * sent the field's own value would change this text, as would one that trimmed or shortened it.
 */
const long = ' 店长推荐的必点招牌菜，每天现做。\r\n'.repeat(4)
/**
 * The empty city still takes its place when the names are joined, which gives 北京市--朝阳区 with two
 * hyphens.
 */
const region = { province_name: '北京市', city_name: '', area_name: '朝阳区' }
/**
 * The spaces around the address and the closing zeros of the coordinates are lost if a form trims
 * or converts them to numbers.
 */
const place = { address: ' 建国路 88 号 ', area_id: '110105', latitude: '39.908700', longitude: '116.397500' }
const contact = { realname: ' 王 五 ', phone: '010-8888 6666 转 2', openhours: '09:00-14:30, 18:30 ' }

/**
 * As numbers these would come back changed: '02' would turn into 2. The fractions and the -1 would
 * also be lost to a form that corrects values on saving.
 */
const rules = { team_num: '02', valid_time: '0.5', limit_buy: '-1', order_auto_close: '1.5' }
const tiers = { type: 'money', discounts: [{ full: '99.999', discount: ' 5 ' }] }
/**
 * Three decimals, a negative stock, a comma inside the name and nulls: each must come back as it
 * is, not rounded, raised to 0 or turned into empty text.
 */
const spec = { id: 7, price: '12.345', in_price: '0.000', stock: '-3', status: 'up', goods_sku_text: '红,大', image: null, deletetime: null }
const goods_list = [{ id: 26, is_sku: 0, image: picture, title: '锅', price: '59.00', subtitle: null, sku_price: [spec] }]
/**
 * The times arrive under names ending in _text and are sent without that ending, as activitySent
 * shows. Their seconds, 30 and 59, would be lost if a form rebuilt them from hours and minutes.
 */
const activity = { id: 9, title: ' 周末 ', starttime_text: '2020-01-01 08:00:30', endtime_text: '2099-01-01 08:00:59', goods_ids: '26' }
const activitySent = { title: ' 周末 ', starttime: '2020-01-01 08:00:30', endtime: '2099-01-01 08:00:59', goods_ids: '26', goods_list }
/**
 * The status is the only difference between the running and the waiting group buy, so the same
 * record can be expected from both.
 */
const groupBuy = (status_code: string) => ({ 'company.activity_detail': { ...activity, status_code, rules }, 'company.activity_goods': goods_list })

/**
 * Numbers and numeric strings are mixed on purpose: price is text while original_price and stock
 * are numbers, and each has to keep its type.
 */
const goods = {
  images: [picture],
  title: long,
  price: '123456789.125',
  original_price: -0.5,
  stock: -3,
  dispatch_time_type: 3,
  dispatch_ids: '77,78',
  category_ids: 9001,
  company_region_business_id: 9002,
  params: [{ title: ' 产地 ', content: '云南\n贵州' }],
  contentimages: [picture],
}
const goodsDetail = { ...goods, id: 26, is_sku: 1, sku: [], sku_price: [spec] }
/**
 * The names contain a slash, a comma and outer spaces, which would break if a form split or joined
 * them by such signs.
 */
const listData = [
  { id: 1, name: ' 颜色 ', children: [{ id: 3, temp_id: 3, name: ' 红 ', image: picture }] },
  { id: 2, name: '尺码/长度', children: [{ id: 4, temp_id: 4, name: '1.5,加长' }] },
]
/**
 * Holds only the ids 1 and 2, while the goods have category 9001. A category that isn't on offer
 * must be sent back all the same.
 */
const categoryTree = [{ id: 1, name: '家居', children: [{ id: 2, name: '厨具', children: null }] }]
/**
 * The name has nine characters, more than the field lets anyone type. The typing test further down
 * relies on this.
 */
const category = { id: 5, name: '店长推荐必点招牌菜', sort: -1, is_show: 0 }
/**
 * stock is null although stock_status is 1, and the price has a thousands separator. Neither may
 * be turned into a number on the way.
 */
const dish = {
  sku_id: 3,
  title: ' 牛肉面 ',
  keyword: long,
  category_ids: '5,6',
  unit: '碗',
  stock_status: 1,
  stock: null,
  min_num: '0.5',
  price: '18.505',
  original_price: '1,200.00',
  in_price: 0,
  pack_fee: 0,
  is_limit_max: 1,
  max_num: '2.5',
  weigh: -5,
}
const restaurant = {
  ...contact,
  ...place,
  ssq: '北京市--朝阳区',
  introduction: long,
  describes: long,
  store: 1,
  service_radius: '3-5',
  delivery_duration: '约30',
  selfetch: null,
  min_expend: 0,
  delivery_fee: '1,000',
  is_free_delivery: 1,
  free_delivery_start: '-1',
}
const offer = { amount: '5.555', usetimestart: '2020-01-01 08:00:30', usetimeend: '2099-01-01 08:00:59', is_enough: 0, enough: null }
/**
 * The order of the spreads matters: area_id replaces the text from place with a number, and
 * openhours replaces the hours from contact with null.
 */
const shop = { id: 8, ...contact, ...place, area_id: 110105, openhours: null, one_consumption: '30-50' }
const localGoods = { title: ' 双人餐 ', subtitle: long, price: '88/位', is_stock: 1, stock: -1 }
const setMeal = {
  ...localGoods,
  in_price: '60.125',
  acti_op: '周五',
  ent_op: '周二',
  validactiontime: '2020-01-01 08:00:30',
  validendtime: '2099-01-01 08:00:59',
  service_tag: [9001],
  reminders: long,
  private: null,
}
const packagelist = [{ id: 1, title: '鱼', num: '0.5', company: '条', price: '40.00', image: null }]
/**
 * The weeks run from 7 to 1, so the first is greater than the second and mustn't be sorted. The
 * phone replaces nothing here, as contact isn't spread in.
 */
const application = { status: -1, status_msg: null, name: ' 小店 ', ...place, realname: ' 王 五 ', phone: '13800138000', openhours: '8:15 - 22:45', openweeks: '7,1', images: [picture] }
const shopPapers = { describe: long, license: [picture], logo: [picture] }
const address = { consignee: ' 王 五 ', abroad_address: '广东省深圳市南山区 转寄 ', is_abroad: 1, province_id: 11, city_id: 1101, area_id: 110105 }
/**
 * The name is long and the phone has a hyphen, so limits meant for typing would cut or refuse
 * both.
 */
const pickupPerson = { id: 4, consignee: '阿卜杜热合曼·'.repeat(5), phone: '0755-123456' }

/**
 * Between stored and sent, some names change: min_num becomes minnum, phone becomes mobile for a
 * sub-account, and imagesarr becomes a plain list of images. Records whose form has inner sheets
 * appear a second time with opens, because opening and confirming a sheet is one more chance to
 * alter the values. To add a form, give it values that its fields would not accept from a
 * keyboard.
 */
const editors: Editor[] = [
  {
    name: 'a running group buy',
    route: 'user/company/group/add_active?activity_id=9',
    stored: groupBuy('ing'),
    saves: ['保存修改'],
    key: 'company.groupon_edit',
    sent: { ...activitySent, rules },
  },
  {
    name: 'a waiting group buy',
    route: 'user/company/group/add_active?activity_id=9',
    stored: groupBuy('waiting'),
    saves: ['.foot .van-button'],
    key: 'company.groupon_edit',
    sent: { ...activitySent, rules },
  },
  {
    name: 'a group buy whose prices were looked at',
    route: 'user/company/group/add_active?activity_id=9',
    stored: groupBuy('waiting'),
    opens: ['锅', '价格库存'],
    saves: ['确认', '.foot .van-button'],
    key: 'company.groupon_edit',
    sent: { ...activitySent, rules },
  },
  {
    name: 'a full reduction',
    route: 'user/company/full_reduce/add?activity_id=9',
    stored: { 'company.activity_detail': { ...activity, status_code: 'waiting', rules: tiers }, 'company.activity_goods': goods_list },
    saves: ['编辑满减活动'],
    key: 'company.full_reduce_edit',
    sent: { ...activitySent, rules: tiers },
  },
  {
    name: "a company's goods",
    route: 'user/company/goods_manage/publish_goods?id=26',
    stored: { 'company.detail': goodsDetail, 'company.goods_cate': categoryTree },
    saves: ['立即上架'],
    key: 'company.goods',
    sent: { ...goods, in_price: '0.000', priceData: [spec] },
  },
  {
    name: 'goods whose specs were looked at',
    route: 'user/company/goods_manage/publish_goods?id=26',
    stored: { 'company.detail': goodsDetail, 'company.goods_edit_detail_sku': { listData, priceData: [spec] } },
    opens: ['1个规格', '设置价格库存'],
    saves: ['确认', '立即上架'],
    key: 'company.goods',
    sent: { ...goods, listData, priceData: [spec] },
  },
  {
    name: 'the prices of all specs',
    route: 'user/company/goods_manage/manage_index',
    stored: {
      'company.shop_goods2': { status_list: [], goods_list: { current_page: 1, last_page: 1, data: [{ ...goodsDetail, title: '锅' }] } },
      'company.detail': goodsDetail,
    },
    opens: ['改价格/改库存', '规格价格/库存'],
    saves: ['保存修改'],
    key: 'company.goods_save_kucun',
    sent: { priceData: [spec] },
  },
  {
    name: "a company's category",
    route: 'user/company/taxonomies2?type=2&id=5',
    stored: { 'company.category_details': { id: 5, name: long, weigh: '-1.5', pid: 2 } },
    saves: ['保存修改'],
    key: 'company.region_category',
    sent: { name: long, weigh: '-1.5', pid: 2 },
  },
  {
    name: "a company's contact",
    route: 'user/company/shop_center/edit?type=detail',
    stored: { 'company.store_info': { id: 4, ...contact, ...region, ...place } },
    saves: ['保存'],
    key: 'company.apply_save',
    sent: { realname: contact.realname, phone: contact.phone, area: '北京市--朝阳区', address: place.address },
  },
  {
    name: 'a sub-account',
    route: 'user/company/children_account/add_account?id=3',
    stored: { 'company.sub_account_info': { username: 'li_si', nickname: ' 小李 ', phone: '+852 9123-4567', group_text: '客服' } },
    saves: ['保存修改'],
    key: 'company.editAccount',
    sent: { username: 'li_si', nickname: ' 小李 ', mobile: '+852 9123-4567' },
  },
  {
    name: "a restaurant's locked category",
    route: 'user/store/manage_type?shop_id=1',
    stored: { 'take.category_list': { list: [{ ...category, is_save: 1 }] } },
    opens: [category.name],
    saves: ['保存修改'],
    key: 'take.goods_category',
    sent: category,
  },
  {
    name: "a restaurant's dish",
    route: 'user/store/addGoogs?s_id=1&goods_id=2',
    stored: { 'take.goods_detail': { goods: { ...dish, image: picture } } },
    saves: ['立即修改'],
    key: 'take.goods',
    sent: { ...dish, image: [picture] },
  },
  {
    name: 'a restaurant',
    route: 'user/store/info?id=1',
    stored: { 'take.shop_info': { shop: restaurant } },
    saves: ['保存'],
    key: 'take.shop_info_set',
    sent: restaurant,
  },
  {
    name: 'an offer for newcomers',
    route: 'user/store/instantDetail?id=1&coupons_id=2',
    stored: { 'take.coupons_detail': { coupons: offer } },
    saves: ['保存并发布'],
    key: 'take.coupons_edit',
    sent: offer,
  },
  {
    name: 'a shop',
    route: 'user/shop/info',
    stored: { 'user.store_info': { ...shop, ...region } },
    saves: ['保存'],
    key: 'shops.apply_save',
    sent: { ...shop, area: '北京市--朝阳区' },
  },
  {
    name: "a shop's dish",
    route: 'user/food/add-dishes?id=2&type=菜品',
    stored: { 'shops.goodsdetails': { ...localGoods, company: '斤', min_num: '0.5', imagesarr: [{ image: picture }] } },
    saves: ['立即修改'],
    key: 'user.addgoods',
    sent: { ...localGoods, company: '斤', minnum: '0.5', images: [picture] },
  },
  {
    name: 'a set meal',
    route: 'user/food/add-package?id=2',
    stored: { 'shops.goodsdetails': { ...setMeal, packagelist, imagesarr: [{ image: picture }, { image: `${picture}?2` }] } },
    saves: ['立即修改'],
    key: 'user.addgoods',
    sent: { ...setMeal, package: packagelist, images: [picture, `${picture}?2`] },
  },
  {
    name: "a service centre's application",
    route: 'app/merchant/apply',
    stored: { 'store.shopInfo': { ...application, ...region } },
    opens: ['重新申请'],
    saves: ['勾选代表同意', '确认提交'],
    key: 'store.apply',
    sent: { ...application, area: '北京市--朝阳区' },
  },
  {
    name: "a shop's application",
    route: 'user/apply',
    stored: { 'store.shopInfo2': { ...application, ...shopPapers, ...region } },
    opens: ['重新申请'],
    saves: ['确认提交'],
    key: 'store.apply2',
    sent: { ...application, ...shopPapers, area: '北京市--朝阳区' },
  },
  {
    name: 'a written address',
    route: 'user/address/edit?id=1',
    stored: { 'address.info': { id: 1, ...address, ...region, phone: '+852|9123 4567' } },
    saves: ['保存收货地址'],
    key: 'address.edit',
    sent: { ...address, phone: '+852|9123 4567' },
  },
  {
    name: 'who picks goods up',
    route: 'order/express/goods_people_info',
    stored: { 'order.mendefaults': pickupPerson },
    saves: ['修改'],
    key: 'order.menedit',
    sent: pickupPerson,
  },
  {
    name: "a new friend's name",
    route: 'user/group_chat/add/pass?apply_id=1',
    stored: { 'imchat.applyFriendDetail': { avatar: '', nickname: 'abcdefghijklmnopqrst', uid_title: 1, apply_content: '' } },
    saves: ['完成'],
    key: 'imchat.friendAddAction',
    sent: { ramarks: 'abcdefghijklmnopqrst' },
  },
]

/**
 * Leaves the app on the form, with the record's fields not yet touched. A missing opens counts as
 * no taps.
 */
async function open({ route, stored, opens = [], key }: Editor): Promise<App> {
  // Wraps each stored value in the envelope of a successful answer, with code 1 and the value as
  // data.
  const replies = Object.fromEntries(Object.entries(stored).map(([asked, data]) => [asked, { code: 1, data }]))
  // The saving call gets a bare success, so the test doesn't depend on whether the server would
  // accept such values. As it is spread in last, it would win over a stored reply under the same
  // key.
  const app = await openApp(`/pages/${route}`, { ...seller, replies: { ...replies, [key]: { code: 1 } } })
  for (const target of opens) await app.tap(target)
  return app
}

/**
 * The ! hides a name that isn't in the table; open would then fail on taking undefined apart.
 * Names in the tests below must match the table exactly.
 */
const editorOf = (name: string): Editor => editors.find(editor => editor.name === name)!

test.each(editors)('$name, saved untouched, goes back as it came', async editor => {
  const app = await open(editor)
  const fields = app.page.locator('input, textarea').filter({ visible: true })
  // evaluateAll doesn't wait for elements, so without this line it could run on an empty list and
  // prove nothing.
  await fields.first().waitFor()
  // Entering and leaving a field is enough to set off code that tidies its value, and no key is
  // pressed.
  await fields.evaluateAll(all => all.forEach(field => (field.focus(), field.blur())))
  for (const target of editor.saves) await app.tap(target)
  const sent = await app.sends(editor.key)
  // Compares types as well, so 0 and '0' differ, and lists must have the same length. Additional
  // keys are let through.
  expect(sent).toMatchObject(editor.sent)
  // Needs a check of its own, because toMatchObject wouldn't complain about an additional key with
  // this text.
  expect(JSON.stringify(sent)).not.toContain('$fitted')
})

test.each([
  ['a waiting group buy', '组团有效时间（小时）', '1.5a', '1.5'],
  ["a company's goods", '售价', '0.125', '0.125'],
  ['the prices of all specs', '修改后价格', '0.125', '0.12'],
  ["a restaurant's dish", '商品排序', '-7', '-7'],
  ['a shop', '人均消费', '40-60元', '40-60元'],
])('in %s, "%s" takes %s as %s', async (name, label, keys, taken) => {
  const app = await open(editorOf(name))
  const field = app.page.getByLabel(label).first()
  // Selects the stored value, so the first key replaces it.
  await field.selectText()
  // Sends one key after another, so the field's limit is applied at every step as it is for a
  // person typing.
  await field.pressSequentially(keys)
  expect(await field.inputValue()).toBe(taken)
})

test('a name that is too long loses only what is deleted, and a composed word is cut only when it is done', async () => {
  const editor = editorOf("a restaurant's locked category")
  // The record differs from the table's only in is_save, which is 0 instead of 1, so that the name
  // can be edited.
  const app = await open({ ...editor, stored: { 'take.category_list': { list: [{ ...category, is_save: 0 }] } } })
  const field = app.page.getByLabel('分类名称')
  // Nine characters become eight with Backspace, and the x is refused because eight is still above
  // the limit of seven. Had the stored name been cut to the limit on the first key, 牌 would be
  // missing too.
  for (const key of ['End', 'Backspace', 'x']) await field.press(key)
  expect(await field.inputValue()).toBe('店长推荐必点招牌')

  // Two more characters go, which leaves 店长推荐必点 with six, and the cursor moves to the front.
  for (const key of ['Backspace', 'Backspace', 'Home']) await field.press(key)
  // Key presses can't act out an input method, so the composition goes through the DevTools
  // protocol, which needs Chromium.
  const keyboard = await app.page.context().newCDPSession(app.page)
  // While composing, the field holds 6 + 6 = 12 characters. Cutting now would destroy the
  // half-written word.
  await keyboard.send('Input.imeSetComposition', { text: 'xinpin', selectionStart: 6, selectionEnd: 6 })
  expect(await field.inputValue()).toBe('xinpin店长推荐必点')
  // Finishing the word would make 6 + 2 = 8, one above the limit. The cut falls on the new text,
  // so 品 goes and the end of the old name stays.
  await keyboard.send('Input.insertText', { text: '新品' })
  expect(await field.inputValue()).toBe('新店长推荐必点')
  await app.tap('保存修改')
  expect(await app.sends(editor.key)).toMatchObject({ name: '新店长推荐必点' })
})

test("an application's stored phone isn't emptied by a look at it", async () => {
  // The number has hyphens and isn't a mobile number, so a check made for typed numbers would
  // reject it.
  const data = { ...application, phone: '400-800-1234' }
  const app = await openApp('/pages/user/apply', { signedIn: true, replies: { 'store.shopInfo2': { code: 1, data } } })
  await app.tap('重新申请')
  // The phone lies in a section that has to be opened before the field can be reached.
  await app.find('其他信息（店铺电话、营业时间等）').click()
  const field = app.page.getByPlaceholder('请输入手机号码')
  await field.focus()
  // Leaving the field is where a value that doesn't pass the check could be emptied, even though
  // nothing was typed.
  await field.blur()
  expect(await field.inputValue()).toBe('400-800-1234')
})
