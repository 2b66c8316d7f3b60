/*
 * Walks through the address book twice, both times signed in as wangwu3. The first journey adds
 * three addresses and deletes one: `write` opens the form and fills in name and phone, the test
 * supplies the address itself, and `save` waits for the list to return. The second starts at a
 * checkout without an address and follows the typed one back there and on to the order's details.
 */
import { expect, test } from 'vitest'
import { openApp } from '../app'
import { checkoutPage } from '../scenes/orders'

const book = '/pages/user/address/list'

test('a new user keeps an address book: typed, picked and foreign, with a default, and one thrown away', async () => {
  const app = await openApp(book, { signedIn: 'wangwu3', position: { latitude: 22.5431, longitude: 113.935 } })
  const write = async (name: string, phone: string) => {
    await app.tap('新建收货地址')
    await app.sees('添加收货地址')
    await app.type('请填写收货人姓名', name)
    await app.type('请输入收货人手机号', phone)
  }
  const save = async () => {
    await app.tap('保存收货地址')
    await app.arrives(book)
  }

  await write('王五', '13612345678')
  await app.type('请填写地址', '湖北省天门市竟陵街道人民大道1号')
  await save()
  // The typed text names only province and city, so the region in front, with its middle level,
  // has to be worked out from it.
  await app.sees('湖北省-省直辖县级行政区划-天门市 湖北省天门市竟陵街道人民大道1号 王五13612345678')

  await write('王妈妈', '13712345678')
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await app.type('搜索小区', '春熙路')
  await app.tap('春熙路步行街')
  await app.tap('使用此位置')
  await app.type('例26栋', '3栋1201室')
  await app.tap('[role="switch"]')
  await save()
  await app.sees('默认 四川省-成都市-锦江区 春熙路步行街3栋1201室 王妈妈13712345678')

  await app.tap('新建收货地址')
  await app.tap('国际区号 +86')
  await app.tap('中国香港')
  await app.sees('+852')
  await app.type('请填写收货人姓名', '陈小姐')
  await app.type('请输入收货人手机号', '91234567')
  await app.type('请填写地址', '香港特别行政区九龙油尖旺区弥敦道100号')
  await save()
  await app.sees('香港特别行政区-九龙-油尖旺区 香港特别行政区九龙油尖旺区弥敦道100号 陈小姐+852 91234567')

  await app.tap('编辑王五的地址')
  await app.sees('编辑收货地址')
  await app.tap('删除收货地址')
  await app.arrives(book)
  await app.seesNot('王五')
  // An empty list would pass the check above as well; this one shows that only the chosen address
  // went.
  await app.sees('王妈妈')
  expect(app.sent('address.del')).toHaveLength(1)
})

test('a first address, typed on the way from the checkout, is taken over there and shows on the order', async () => {
  const typed = '北京市朝阳区建国路6号超市旁'
  const mug = { goods_id: 25, sku_price_id: 9, goods_num: 1, goods_price: '10.00' }
  const storage = { userInfo: { id: 9, mobile: '13612345678' } }
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: 'wangwu3', storage })
  await app.tap('请选择收货地址')
  await app.sees('还没有收货地址')
  await app.tap('新建收货地址')
  await app.type('请填写收货人姓名', '王五')
  await app.type('请输入收货人手机号', '13612345678')
  await app.type('请填写地址', typed)
  await app.tap('保存收货地址')
  await app.sees(`北京市-市辖区-朝阳区 ${typed}`)
  await app.back()
  await app.sees('提交订单')
  await app.sees(typed)
  await app.tap('提交订单')
  await app.arrives('/pages/order/payment/method')
  // The payment page carries the order's number as `orderId` or `id`, and the details want `id`:
  // `orderId=57` becomes `id=57`.
  await app.open(`/pages/order/detail?${/orderId=\d+|id=\d+/.exec(app.route())![0].replace('orderId', 'id')}`)
  await app.sees(typed)
})
