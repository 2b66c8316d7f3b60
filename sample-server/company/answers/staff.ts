/*
 * Manages the sub-accounts through which staff work for a company, and shows the posts that they
 * can hold. The accounts lie in the office's staff list and name a post by its id; the rights
 * belong to the post. Adding and changing both go through readAccount, which finishes its checks
 * before anything is stored. Reading asks for the right 'child', changing for 'join_auth'.
 */
import { ok, type Answers } from '../../answer.ts'
import { avatarOf } from '../../people/users.ts'
import { posts, rightNames } from '../data/offices.ts'
import { demand, forSeller, isMobile, officesOf, postOf, type SellerCall, type SubAccount } from '../offices.ts'

const reading = { names: 'id', right: 'child' } as const
const changing = { names: 'id', right: 'join_auth' } as const

/**
 * Searches the caller's own office alone, so the id of another company's account counts as
 * unknown.
 */
function accountIn({ fields, office }: SellerCall, field: string): SubAccount {
  const account = office.staff.find(({ id }) => id === fields.number(field))
  demand(account, '子账户不存在')
  return account
}

/** An account that exists keeps its password and its post unless new ones are given. */
function readAccount({ fields, world }: SellerCall, stored?: SubAccount): Omit<SubAccount, 'id'> {
  const typed = { username: fields.text('username'), nickname: fields.text('nickname'), mobile: fields.text('mobile') }
  const password = fields.text('password')
  // A group_id of 0 or none falls back to the stored post. A new account has no such post, so the
  // last check refuses it.
  const postId = fields.number('group_id') || stored?.postId
  // User names and mobile numbers must be unique among the staff of all offices, not just this
  // one. The account being changed is left out, since it would otherwise clash with itself when
  // saved with the same name.
  const others = officesOf(world).flatMap(({ staff }) => staff).filter(account => account !== stored)
  demand(/^[a-z\d]{6,15}$/i.test(typed.username), '账号由数字或者字母组成6-15位')
  demand(others.every(({ username }) => username !== typed.username), '该账号已存在')
  demand((stored && !password) || /^[a-z\d]{6,20}$/i.test(password), '密码为6-20位字母、数字的任意组合')
  demand(typed.nickname, '请填写员工姓名')
  demand(isMobile(typed.mobile), '请输入正确的手机号')
  demand(others.every(({ mobile }) => mobile !== typed.mobile), '该手机号已是子账户')
  demand(postId && posts.some(({ id }) => id === postId), '请选择岗位')
  return { ...typed, postId }
}

/**
 * The number is stored and typed as mobile but sent out as phone.
 */
const rowOf = (account: SubAccount) => ({ id: account.id, username: account.username, nickname: account.nickname, phone: account.mobile })

const postRecord = ({ id, name, rights }: (typeof posts)[number]) => ({
  id,
  name,
  image: avatarOf(`post-${id}`),
  rules_text: rights.map(right => ({ title: rightNames[right] })),
})

export const staffAnswers: Answers = {
  'company.sub_account': forSeller(reading, ({ office }) => ok({ count: office.staff.length })),

  'company.sub_station_list': forSeller(reading, () => ok(posts.map(postRecord))),

  'company.sub_account_list': forSeller(reading, ({ office }) =>
    ok(office.staff.map(account => ({ ...rowOf(account), station_text: postOf(account).name }))),
  ),

  'company.sub_account_info': forSeller(reading, call => {
    const account = accountIn(call, 'sub_id')
    return ok({ ...rowOf(account), group_text: postOf(account).name })
  }),

  'company.sub_account_add': forSeller(changing, call => {
    call.office.staff.push({ ...readAccount(call), id: call.world.newId() })
    return ok(null, '添加成功')
  }),

  'company.editAccount': forSeller(changing, call => {
    const account = accountIn(call, 'admin_id')
    // A failed check stops the call before the assignment, so the account stays as it was. The
    // typed fields hold no id, and the account therefore keeps its own.
    Object.assign(account, readAccount(call, account))
    return ok(null, '修改成功')
  }),

  'company.delAccount': forSeller(changing, call => {
    const account = accountIn(call, 'sub_id')
    // Compares the records themselves, so exactly the account found above leaves the list.
    call.office.staff = call.office.staff.filter(other => other !== account)
    return ok(null, '删除成功')
  }),
}
