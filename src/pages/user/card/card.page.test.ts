/*
 * Covers the payment accounts: how a row gets its kind, the swipe that deletes a card, the binding
 * of a new one up to the password, and a half-typed form that is left and returned to.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { enterPassword, valueOf } from '../../../../tests/scenes/wallet'

test('an account keeps its kind when the places before it are empty', async () => {
  // The place in the list gives the kind, so the null must keep its slot: the third entry, at
  // index 2, opens with type=2.
  const list = [null, { id: 4, bind_status: 0 }, { id: 5, bind_status: 1, bank_name: '零钱', truename: '张三', account: 'zs', code_path: '' }]
  const app = await openApp('/pages/user/card/index', { signedIn: true, replies: { 'wallet.payment': { code: 1, data: { list, type_list: [] } } } })
  await app.sees('微信 零钱')
  await app.seesNot('支付宝')
  await app.tap('零钱')
  await app.arrives('/pages/user/card/detail?type=2&id=5')
})

test('a card is deleted by a swipe, and another one bound in its place', async () => {
  const app = await openApp('/pages/user/card/index', { signedIn: true })
  await app.sees('招商银行')
  const { y } = (await app.find('招商银行').boundingBox())!
  // A drag of 200 pixels to the left at the height of the card uncovers the delete button.
  await app.drag({ x: 300, y }, { x: 100, y })
  await app.tap('删除')
  await app.seesNot('招商银行')
  await app.tap('添加收款方式')
  await app.tap('银行卡')
  await app.type('持卡人姓名', '张三')
  await app.type('银行卡账号', '6217000010001234')
  await app.tap('绑定')
  await app.tap('开户银行')
  await app.tap('P')
  await app.tap('平安银行')
  await app.tap('开户银行所在地')
  await app.sees('北京')
  await app.tap('确认')
  await app.type('开户行支行', '朝阳支行')
  await app.tap('绑定')
  await enterPassword(app)
  await app.arrives('/pages/user/card/index')
  await app.sees('平安银行 张三 6217000010001234')
  // The empty id marks a new card, and the place goes out as three parts joined by hyphens.
  expect(app.sent('wallet.bank_add')).toEqual([expect.objectContaining({ id: '', address: expect.stringMatching(/^.+-.+-.+$/) })])
})

test('what was typed into a card outlasts the page’s return to the front', async () => {
  const app = await openApp('/pages/user/card/addCard?id=70', { signedIn: true })
  await app.type('开户行支行', '前海支行')
  await app.open('/pages/user/wallet/withdraw-log')
  // The changed reply shows that the return did load again: the bank name is new, but the branch
  // typed earlier must win over the one sent.
  await app.reply('wallet.bank_detail', { code: 1, data: { real_name: '张三', bank_name: '华夏银行', bank_branch: '科技园支行' } })
  await app.back()
  await app.sees('华夏银行')
  expect(await valueOf(app, '开户行支行')).toBe('前海支行')
})
