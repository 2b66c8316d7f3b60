import { defineStore } from 'pinia'
import { h5_reg } from '@/config'
import { $http, holdSession, isWayIn } from '@/kavero/request'
import { getPositionParams } from '@/kavero/utils/spm'
import type { Rights } from '@/records/company'
import type { ApiReply, ServerNumber } from '@/records/reply'
import type { AgentInfo, AuthType, SavedAccount, UserData, UserInfo } from '@/records/user'
import { getStorage, removeStorage, setStorage, storageKeys } from '@/runtime/device/storage'
import { queryForVisitors } from '@/router/shared-pages'
import { passOver, type PassedPages } from '@/runtime/stack/pages'
import { useCartStore } from './cart'
import { useKaveroStore } from './kavero'

/** The server's notification templates that each kind of result page asks the user to accept. */
const messageTemplates: Record<string, string[]> = {
  result: ['order_sended'],
  grouponResult: ['groupon_success', 'groupon_fail', 'order_sended'],
  aftersale: ['refund_agree', 'aftersale_change', 'wallet_change'],
  wallet: ['score_change', 'wallet_apply', 'wallet_change'],
  store: ['store_order_new'],
  storeApply: ['store_apply'],
}

const belongings = [
  'cartNum', 'cartCount', 'user_auth', 'USER_COMPANY', 'agentInfo', 'invite_position', 'closedPopups', 'searchHistory', 'searchList',
] as const

/** Whose session was the last to end here, their pages, and the company and the rights that those of its back office go by. */
let former: { id?: ServerNumber; pages: PassedPages; company?: ServerNumber; rights?: Rights } | undefined

/** Forgets whose invitation the next registration follows. */
export function clearPositionParams(): void {
  removeStorage('spm_invite_code')
  removeStorage('spm_position')
}

/** Tells the server about the shared link that brought this user; what it refuses is tried again next time. */
async function reportSharer(): Promise<void> {
  const spm = getStorage('spm')
  if (!spm) return
  const reply = await $http('common.shareAdd', { spm, ...getPositionParams(spm) }, '', false)
  if (reply.code !== 1 || getStorage('spm') !== spm) return
  removeStorage('spm')
  clearPositionParams()
}

export const useUserStore = defineStore('user', {
  state: () => ({
    h5_reg,
    isLogin: getStorage('isLogin') ?? false,
    userInfo: getStorage('userInfo') ?? ({} as UserInfo),
    userData: {} as UserData,
    agentInfo: getStorage('agentInfo') ?? ({} as AgentInfo),
    messageIds: [] as ServerNumber[],
    authType: '' as AuthType,
  }),
  actions: {
    IS_LOGIN(isLogin: boolean) {
      this.isLogin = isLogin
      setStorage('isLogin', isLogin)
    },
    USER_INFO(userInfo: UserInfo) {
      this.userInfo = userInfo
    },
    USER_DATA(userData: UserData) {
      this.userData = userData
    },
    AGENT_INFO(agentInfo: AgentInfo) {
      this.agentInfo = agentInfo
    },
    MESSAGE_IDS(ids: ServerNumber[]) {
      this.messageIds = ids
    },
    AUTH_TYPE(kind: AuthType) {
      this.authType = kind
    },

    /** Loads the user again; with a token, makes its session the current one first. */
    async getUserInfo(token = ''): Promise<ApiReply<UserInfo>> {
      if (token) setStorage('token', token)
      const isCurrentSession = holdSession()
      const reply = await $http('user.info')
      if (!isCurrentSession()) return reply
      if (reply.code === 1) this.takeUser(reply.data)
      if (token) this.loadBelongings()
      return reply
    },
    /** Makes a session the current one whose user is known already: token and user change in one step. */
    beginSession(token: string, userInfo: UserInfo) {
      setStorage('token', token)
      this.takeUser(userInfo)
      this.loadBelongings()
    },
    takeUser(userInfo: UserInfo) {
      this.showAuthModal('')
      if (!this.isLogin) useKaveroStore().getShareInfo(userInfo.id)
      else if (String(userInfo.id) !== String(this.userInfo.id)) this.dropBelongings()
      // Whoever was only interrupted goes on where they were. Nothing of theirs goes on under anybody else.
      if (former && String(userInfo.id) === String(former.id)) {
        if (former.company) setStorage('USER_COMPANY', former.company)
        if (former.rights) setStorage('user_auth', former.rights)
        former.pages.resume()
      } else former?.pages.close()
      former = undefined
      this.IS_LOGIN(true)
      this.USER_INFO(userInfo)
      setStorage('userInfo', userInfo)
      void reportSharer()
    },
    loadBelongings() {
      void useCartStore().getCartList()
      void this.getUserData()
    },
    /** Nobody gets to see the pages, the cart, the roles and the money of the user before, or what they have searched for. */
    dropBelongings() {
      // A visitor's pages belong to nobody.
      if (getStorage('token')) {
        const pages = passOver(page => !isWayIn(page), queryForVisitors)
        former = { id: this.userInfo.id, pages, company: getStorage('USER_COMPANY'), rights: getStorage('user_auth') }
      }
      const cart = useCartStore()
      const records = [...storageKeys('wallet_'), ...storageKeys('orderListCache_')]
      for (const key of [...belongings, ...records]) removeStorage(key)
      cart.CART_LIST([])
      cart.CART_NUM()
      cart.SHOP_CART_NUM(0)
      this.USER_DATA({})
      this.AGENT_INFO({})
    },
    /** Loads the user's roles and counters. */
    async getUserData(): Promise<ApiReply<UserData>> {
      const isCurrentSession = holdSession()
      const reply = await $http('user.userData')
      if (reply.code !== 1 || !isCurrentSession()) return reply
      const { is_shop = 0, companye_id = 0, chat_num = 0 } = reply.data
      // A role that is missing here isn't held. One that is missing in the store hasn't arrived.
      this.USER_DATA({ ...reply.data, is_shop, companye_id })
      setStorage('USER_DATA', is_shop)
      setStorage('CHAT_DATA', chat_num)
      setStorage('USER_COMPANY', companye_id)
      setStorage('user_font_size', 28)
      return reply
    },
    async getMessageIds(kind: string): Promise<ServerNumber[]> {
      const reply = await $http('user.messageIds')
      const ids = (messageTemplates[kind] ?? []).map(name => reply.data?.[name]).filter(id => id !== undefined)
      this.MESSAGE_IDS(ids)
      return ids
    },
    async getAgent(): Promise<ApiReply<{ data: AgentInfo }>> {
      const isCurrentSession = holdSession()
      const reply = await $http('commission.auth')
      if (reply.code === 1 && isCurrentSession()) {
        this.AGENT_INFO(reply.data.data)
        setStorage('agentInfo', reply.data.data)
      }
      return reply
    },
    /** Says which sign-in prompt pages should show; none with an empty kind. */
    showAuthModal(kind: AuthType = 'accountLogin') {
      this.AUTH_TYPE(kind)
    },
    logout() {
      const token = getStorage('token')
      if (token) void $http('user.logout')
      // Without a line the server doesn't hear of it, and whoever chose this account from the list would be in.
      const accounts = getStorage('accountList')?.list
      const isLeaving = (account: SavedAccount): boolean => account.token === token || account.username === this.userInfo.username
      if (accounts) setStorage('accountList', { list: accounts.filter(account => !isLeaving(account)) })
      this.dropBelongings()
      for (const key of ['token', 'session_key', 'userInfo', 'chatSessionId'] as const) removeStorage(key)
      this.IS_LOGIN(false)
      this.USER_INFO({})
    },
  },
})
