/*
 * Keeps the accounts to which a user's withdrawals are paid: bank card, Alipay and WeChat. The
 * answers for banks and for payment codes check what is special to their kind, then both go
 * through `save`, which adds or edits. `ownAccount` guards access by id, while `receivingAccount`
 * finds an account by its kind and also serves the withdrawals.
 */
import type { ReceivingDetails } from '../../src/records/funds.ts'
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'
import { defineState, type World } from '../world.ts'
import { banks } from './data/banks.ts'

/** A kind's place here is its `type`, and its place in a user's list. */
export const kinds = [
  { code: 'bank', name: '银行卡' },
  { code: 'alipay', name: '支付宝' },
  { code: 'wechat', name: '微信' },
]

interface Account extends ReceivingDetails {
  id: number
  userId: number
  type: number
}

/**
 * Fills the fields that a kind doesn't use, so that every stored account has the same shape.
 */
const blank = { bank_name: '', bank_id: 0, bank_branch: '', bank_address: '', code_path: '' }

const accountsOf = defineState((): Account[] =>
  Object.entries({ 7: '张三', 8: '李四' }).flatMap(([id, real_name]) => {
    // User 7 gets accounts 70 (bank) and 71 (Alipay), user 8 gets 80 and 81. Neither has WeChat
    // bound; tests count on these ids.
    const userId = Number(id)
    const holder = { ...blank, userId, real_name }
    const bank = banks.find(({ name }) => name === '招商银行')!
    const branch = { bank_id: bank.id, bank_name: bank.name, bank_branch: '科技园支行', bank_address: '广东省-深圳市-南山区' }
    return [
      { ...holder, ...branch, id: userId * 10, type: 0, bank_account: `622588001234567${id}` },
      { ...holder, id: userId * 10 + 1, type: 1, bank_account: `user${id}@tovami.example`, code_path: `/imgs/paycode/alipay/${id}.png` },
    ]
  }),
)

export const receivingAccount = (world: World, userId: number, type: number): Account | undefined =>
  accountsOf(world).find(account => account.userId === userId && account.type === type)

function ownAccount({ fields, world, user }: SignedInCall): Account {
  // The owner is part of the search, so somebody else's id reads as one that doesn't exist.
  const account = accountsOf(world).find(({ id, userId }) => id === fields.number('id') && userId === user.id)
  if (!account) throw new Refused('收款账户不存在')
  return account
}

/** Everybody has one account of a kind at most. */
function save(call: SignedInCall, type: number, details: Partial<ReceivingDetails>) {
  const { fields, world, user } = call
  const holder = { real_name: fields.text('real_name'), bank_account: fields.text('account') }
  if (!holder.real_name || !holder.bank_account) return refuse('请填写完整的收款信息')
  // The result isn't used: a wrong password has to throw, before anything is changed.
  checkTradingPassword(user, fields.text('paypass'))
  const bound = receivingAccount(world, user.id, type)
  const edited = fields.number('id') ? ownAccount(call) : undefined
  // Adding works while nothing of this kind is bound, as both are undefined then. Adding a second
  // one is refused, and so is sending the id of an Alipay account to the bank form.
  if (edited !== bound) return refuse(`已绑定${kinds[type]!.name}，请先删除后再添加`)
  // Only holder and details are overwritten; id, owner and type stay, so references to the account
  // remain valid.
  if (edited) Object.assign(edited, holder, details)
  else accountsOf(world).push({ ...blank, ...holder, ...details, id: world.newId(), userId: user.id, type })
  return ok(null, edited ? '修改成功' : '绑定成功')
}

export const receivingAnswers: Answers = {
  'wallet.payment': signedIn(({ world, user }) => {
    const list = kinds.map(({ name }, type) => {
      // An unbound kind falls back to id 0 and empty texts, and `bind_status` becomes 0.
      const { id = 0, bank_name, real_name = '', bank_account = '', code_path = '' } = receivingAccount(world, user.id, type) ?? {}
      return { id, bind_status: Number(id > 0), bank_name: bank_name || name, truename: real_name, account: bank_account, code_path }
    })
    // Offers just the kinds still to be bound. The index works because `list` has the order of
    // `kinds`.
    return ok({ list, type_list: kinds.map(({ name }, type) => ({ name, type })).filter(({ type }) => !list[type]!.bind_status) })
  }),

  'wallet.unbind': signedIn(call => {
    const accounts = accountsOf(call.world)
    // `ownAccount` throws before `splice` runs, so `indexOf` can't yield -1 and remove the last
    // account of the list.
    accounts.splice(accounts.indexOf(ownAccount(call)), 1)
    return ok(null, '删除成功')
  }),

  'wallet.card': () => ok(Object.fromEntries(banks.map(({ initial }) => [initial, banks.filter(bank => bank.initial === initial)]))),

  'wallet.bank_detail': signedIn(call => ok(ownAccount(call))),

  'wallet.bank_add': signedIn(call => {
    const { fields } = call
    const bank = banks.find(({ id }) => id === fields.number('bank'))
    if (!bank) return refuse('请选择开户银行')
    // Spaces between the groups of digits are allowed; without them 12 to 19 digits must remain.
    if (!/^\d{12,19}$/.test(fields.text('account').replaceAll(' ', ''))) return refuse('银行卡账号不正确')
    return save(call, 0, { bank_id: bank.id, bank_name: bank.name, bank_branch: fields.text('branch'), bank_address: fields.text('address') })
  }),

  'wallet.imgs': signedIn(call => {
    const type = call.fields.number('type')
    const code_path = call.fields.text('path')
    // Type 0, the bank card, has its own answer with more fields.
    if (type !== 1 && type !== 2) return refuse('收款方式不存在')
    return code_path ? save(call, type, { code_path }) : refuse('请上传收款码')
  }),
}
