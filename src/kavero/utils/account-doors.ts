import { isOn } from '@/records/reply'
import type { UserInfo } from '@/records/user'

/** Where a tap leads, or why it leads nowhere. */
type Door = { path: string } | { refusal: string }

/** Suppliers invite nobody: the pages about invited people are closed to them. */
export const doorOfTeam = (path: string, { is_supplier }: UserInfo): Door =>
  isOn(is_supplier) ? { refusal: '供货商身份暂不支持查看' } : { path }

/** Some entries of the grid depend on who taps them. */
export function doorOfEntry(path: string, user: UserInfo): Door {
  if (path === '/pages/user/gong' && Number(user.is_supplier) === 0) return { refusal: '您还不是供货商' }
  if (path !== '/pages/app/commission/team' && path !== '/pages/user/share') return { path }
  const door = doorOfTeam(path, user)
  return 'path' in door && path === '/pages/user/share' && !user.mobile ? { path: '/pages/public/profit' } : door
}
