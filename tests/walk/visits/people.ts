/*
 * Visits to the sign-in, profile, address and public pages. What a page needs to find on the
 * phone, such as earlier accounts or searches, is laid into its storage before the start.
 */
import type { Visits } from '../visit'

/**
 * Overrides the walk's default, which is a signed-in phone.
 */
const asGuest = { phone: { signedIn: false } }
const saved = ['zhangsan1', 'lisi2024'].map(username => ({ username, avatar: '', token: username }))
/**
 * The table uses this name as the storage key too, by shorthand: renaming the constant would store
 * the value elsewhere.
 */
const updata = { is_update: 1, force_update: 0, ver_nod: '2.4.0', content: '<p>下单更快，地址识别更准确。</p>', url: 'https://example.com' }

export const visits: Visits = {
  '/pages/user/login/login': [asGuest, { phone: { signedIn: false, android: true }, act: app => app.tap('账号密码登录') }],
  '/pages/user/login/registered': asGuest,
  '/pages/user/login/password_back': asGuest,
  '/pages/user/login/password_reset': { ...asGuest, query: 'id=7&mobile=13800138000&hide_mobile=138****8000' },
  '/pages/user/login/select_account': { phone: { storage: { accountList: { list: saved } } } },
  '/pages/user/info': [{ phone: { android: true } }, { act: app => app.tap('交易密码') }, { act: app => app.tap('手机号') }],
  '/pages/user/address/edit': [{}, { query: 'id=1' }],
  '/pages/public/richtext': { query: 'id=1' },
  '/pages/public/search': { phone: { storage: { searchHistory: ['苹果', '保温杯'] } } },
  '/pages/public/popup/popup': { phone: { storage: { updata } } },
}
