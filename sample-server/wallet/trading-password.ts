import { Refused } from '../answer.ts'
import type { User } from '../people/users.ts'

/** Refuses the whole call unless this is the user's trading password. */
export function checkTradingPassword(user: User, password: string): void {
  if (!user.tradingPassword) throw new Refused('请先设置交易密码')
  if (password !== user.tradingPassword) throw new Refused('交易密码错误')
}
