/** The amounts that a user can pay into the wallet, and what the shop adds. */
export const rechargeTiers = [
  { id: 1, num: '10', first_gift: '1', givenum: '0' },
  { id: 2, num: '50', first_gift: '5', givenum: '2' },
  { id: 3, num: '100', first_gift: '12', givenum: '5' },
  { id: 4, num: '500', first_gift: '80', givenum: '40' },
]

export const rechargeReminder =
  '<p>1. 充值金额按 1:1 计入消费积分，赠送部分一并到账。</p><p>2. 微信、支付宝即时到账；银行卡转账需上传付款截图，审核通过后到账。</p>'

const real_name = 'Tovami 示例商贸有限公司'

/** Where an offline payment goes. */
export const platformAccounts = {
  alipay: { id: 2, pay_name: '支付宝', real_name, bank_account: 'pay@tovami.example', code_path: '/imgs/paycode/alipay/tovami.png' },
  bank: { id: 1, pay_name: '银行卡', real_name, bank_account: '7559 0000 1234 5678', bank_name: '招商银行深圳科技园支行' },
}
