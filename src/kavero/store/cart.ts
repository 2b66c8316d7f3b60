import { defineStore } from 'pinia'
import { $http, holdSession } from '@/kavero/request'
import { $accMul, $mul } from '@/kavero/utils/decimal'
import type { CartGoods, CartGroup, CartLine } from '@/records/cart'
import type { ApiReply, ServerNumber } from '@/records/reply'
import { getStorage, setStorage } from '@/runtime/device/storage'

interface CartChange {
  /** Ids of cart lines. */
  ids: ServerNumber[]
  goodsNum?: number
  art: 'change' | 'delete'
}

const linesOf = (groups: CartGroup[]): CartLine[] => groups.flatMap(group => group.cart)

/** As the cart arrives: everything selected but these lines, and no shop without lines. */
const checkedExcept = (unchecked: ServerNumber[], groups: CartGroup[]): CartGroup[] =>
  groups
    .filter(group => group.cart.length)
    .map(group => ({ ...group, cart: group.cart.map(line => ({ ...line, checked: !unchecked.includes(line.id) })) }))
    .map(group => ({ ...group, checked: group.cart.every(line => line.checked) }))

let lastLoad = 0
let changesAnswered = 0
const changesUnderWay = new Set<Promise<ApiReply>>()

/** The storefront's cart as the server holds it, with what the user has selected. */
export const useCartStore = defineStore('cart', {
  state: () => ({
    cartList: getStorage('cartList') ?? ([] as CartGroup[]),
    allSelected: false,
    cartNum: getStorage('cartNum') ?? 0,
    /** Goods in the cart of the nearby shops. */
    shopCartNum: getStorage('cartCount') ?? 0,
  }),
  getters: {
    /** From a goods id to its line in the cart. */
    checkCart: (state): Record<string, { num: ServerNumber; cartOrderId: ServerNumber }> =>
      Object.fromEntries(
        linesOf(state.cartList).map(line => [line.goods_id, { num: line.goods_num, cartOrderId: line.id }]),
      ),
    totalCount(state): { totalNum: number; totalPrice: string } {
      const checked = linesOf(state.cartList).filter(line => line.checked)
      const price = (line: CartLine) => $mul(line.goods_num ?? 0, line.sku_price?.price ?? 0)
      return { totalNum: checked.length, totalPrice: checked.reduce((sum, line) => $accMul(sum, price(line)), '0') }
    },
    /** The lines that are selected. */
    chosenIds: (state): ServerNumber[] => linesOf(state.cartList).flatMap(line => (line.checked ? line.id : [])),
    isSel: (state): boolean => linesOf(state.cartList).some(line => line.checked),
    /** Goods of a promotion are bought alone. */
    isActivityPay(state): boolean {
      const checked = state.cartList.flatMap(group =>
        group.cart.filter(line => line.checked).map(line => line.cart_type ?? group.cart_type),
      )
      return checked.length === 1 || !checked.includes('activity')
    },
  },
  actions: {
    CART_LIST(list: CartGroup[]) {
      this.cartList = list
      setStorage('cartList', list)
    },
    CART_NUM() {
      this.cartNum = getStorage('cartNum') ?? 0
    },
    SHOP_CART_NUM(count: ServerNumber) {
      this.shopCartNum = count
    },
    changeAllSellect() {
      this.allSelected = !this.allSelected
    },
    getAllSellectCartList(checked: boolean) {
      for (const group of this.cartList) {
        group.checked = checked
        for (const line of group.cart) line.checked = checked
      }
    },
    checkCartList() {
      this.allSelected = linesOf(this.cartList).every(line => line.checked)
    },

    /**
     * Loads the cart anew, everything selected unless the selection is kept, or the person has changed it since the call, or since
     * these lines were `chosen`. Answers whether the server told what is in it.
     */
    async getCartList(keepsSelection = false, chosen?: ServerNumber[]): Promise<boolean> {
      const before = chosen ?? this.chosenIds
      const load = ++lastLoad
      const changesBefore = changesAnswered
      const isCurrentSession = holdSession()
      const reply = await $http('cart.index')
      if (reply.code !== 1) return false
      if (load !== lastLoad || !isCurrentSession()) return true
      // This answer may have been written before the change was made.
      if (changesAnswered !== changesBefore) return this.getCartList(keepsSelection, before)
      const keeps = keepsSelection || changesUnderWay.size > 0 || String(before) !== String(this.chosenIds)
      const unchecked = keeps ? linesOf(this.cartList).flatMap(line => (line.checked ? [] : line.id)) : []
      const list = checkedExcept(unchecked, reply.data.list)
      setStorage('cartNum', linesOf(list).length)
      this.CART_LIST(list)
      this.checkCartList()
      this.CART_NUM()
      return true
    },
    async addCartGoods({ list, from }: { list: CartGoods[]; from: string }): Promise<ApiReply> {
      const reply = await $http('cart.add', { goods_list: list, from })
      if (reply.code === 1) void this.getCartList()
      return reply
    },
    async changeCartList({ ids, goodsNum, art }: CartChange): Promise<ApiReply> {
      const chosen = this.chosenIds
      const change = $http('cart.edit', { cart_list: ids, value: goodsNum || null, act: art })
      changesUnderWay.add(change)
      const reply = await change
      changesUnderWay.delete(change)
      changesAnswered++
      if (reply.code === 1 && art === 'delete') void this.getCartList(false, chosen)
      if (reply.code === 1 && art === 'change' && goodsNum) {
        for (const line of linesOf(this.cartList)) if (ids.includes(line.id)) line.goods_num = goodsNum
        this.CART_LIST(this.cartList)
      }
      this.checkCartList()
      return reply
    },
    /** Waits for the changes that are still on their way, and answers whether the server took them all. */
    async changesHold(): Promise<boolean> {
      const replies = await Promise.all(changesUnderWay)
      return replies.every(({ code }) => code === 1)
    },
    async chageShopNum(): Promise<ApiReply<ServerNumber | null>> {
      const reply = await $http('shops.cartcount')
      // Some refusals carry the count too.
      if (reply.data !== null && reply.data !== undefined) {
        setStorage('cartCount', reply.data)
        this.SHOP_CART_NUM(reply.data)
      }
      return reply
    },
  },
})
