import { computed, reactive, ref, shallowRef } from 'vue'
import { useBusy } from '@/composables/useBusy'
import { useEvent } from '@/composables/useEvent'
import { useTimeout } from '@/composables/useTimeout'
import { PayingPage } from '@/kavero/pay/attempt'
import { $http } from '@/kavero/request'
import { useCartStore } from '@/kavero/store/cart'
import { useUserStore } from '@/kavero/store/user'
import type { CheckoutCoupon, CheckoutLine, DefaultStores, DeliveryGroups, OrderPricing } from '@/records/checkout'
import type { ServerNumber } from '@/records/reply'
import type { PickupPerson, StoreInfo } from '@/records/store'
import { router } from '@/router'
import { hideLoading, showLoading, showToast } from '@/runtime/feedback'
import { onLoad, onShow, usePage } from '@/runtime/page-events'
import { currentPosition } from '@/runtime/position'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { assignDelivery, hasCoupons, leadingGoods, splitGoods, type DeliveryRule } from './checkout'
import { useDeliveryAddress } from './useDeliveryAddress'

interface CheckoutSettings {
  /** How each goods reaches the buyer, as chosen so far. */
  delivery(): DeliveryRule
  /** Why the order can't be sent yet; empty when it can. */
  findProblem(): string
}

/**
 * Turns chosen goods into an order: the server prices them, the person says where they go, and the order is created once.
 * The two checkout pages differ in how a goods gets its way to the buyer.
 */
export function useCheckout(settings: CheckoutSettings) {
  const { query } = usePage()
  const user = useUserStore()
  const { busy, run } = useBusy()
  const after = useTimeout()

  const orderType = query.orderType as string | undefined
  const goodsList = shallowRef<CheckoutLine[]>(Array.isArray(query.goodsList) ? query.goodsList : [])
  const { addressData, addressId, getDefaultAddress, chooseAddress } = useDeliveryAddress(() => void getPre())
  const couponList = shallowRef<CheckoutCoupon[]>([])
  const couponId = ref<ServerNumber>(0)
  const remark = ref('')
  const pickupPerson = shallowRef<PickupPerson>()

  const orderPre = shallowRef<OrderPricing>()
  const perGoodsList = shallowRef<DeliveryGroups>({})
  const infos = shallowRef<DefaultStores>()
  /** The pickup points of the groups "all" and "selfetch". */
  const store_id = ref<ServerNumber>('')
  const store_id2 = ref<ServerNumber>('')
  const lat = ref<ServerNumber>(0)
  const lng = ref<ServerNumber>(0)
  const hasFailed = ref(false)

  const goodsInfo = computed(() => leadingGoods(perGoodsList.value))
  const showsCoupons = computed(() => hasCoupons(couponList.value, orderPre.value ?? ({} as OrderPricing), orderType))

  const purchase = () => ({
    goods_list: goodsList.value,
    from: query.from,
    address_id: addressId.value,
    coupons_id: couponId.value,
    order_type: orderType,
  })
  const groupon = { buy_type: query.grouponBuyType, groupon_id: query.grouponId }

  let lastPricing = 0
  let pricing = Promise.resolve()

  /** Prices the order anew. Only the latest answer counts, however late the others come. */
  const getPre = (): Promise<void> => (pricing = price(++lastPricing))

  /** Waits for the price of what the person has chosen last. */
  async function latestPrice(): Promise<void> {
    const awaited = pricing
    await awaited
    if (awaited !== pricing) await latestPrice()
  }

  async function price(request: number): Promise<void> {
    hasFailed.value = false
    const { data } = await $http('order.pre_v4', { ...purchase(), ...groupon })
    if (request !== lastPricing) return
    hasFailed.value = !data && !orderPre.value
    if (!data) return
    orderPre.value = data
    perGoodsList.value = data.new_goods_list ?? {}
    await getStoreAddress(request, data)
  }

  async function getStoreAddress(request: number, { all_goods_ids, selfetch_ids }: OrderPricing): Promise<void> {
    const { code, data } = await $http('goods.default_store', {
      address_id: addressId.value,
      latitude: lat.value,
      longitude: lng.value,
      goods_ids: all_goods_ids,
      goods_ids2: selfetch_ids,
      from: query.from,
      store_id: store_id.value,
      store_id2: store_id2.value,
    })
    if (request !== lastPricing || code !== 1) return
    infos.value = data
    store_id.value = data.all.id
    store_id2.value = data.selfetch.id
    if (data.selfetch_goods) showToast(data.selfetch_goods)
    else assign()
  }

  function assign(): void {
    const { groups, lines } = assignDelivery(perGoodsList.value, goodsList.value, settings.delivery())
    perGoodsList.value = groups
    goodsList.value = lines
  }

  /** The person has decided otherwise: the goods go another way, which can cost something else. */
  function changeDelivery(): void {
    assign()
    void getPre()
  }

  async function getCoupons(): Promise<void> {
    const { code, data } = await $http('order.coupons', purchase())
    if (code === 1) couponList.value = data
  }

  async function getMo(): Promise<void> {
    const { code, data } = await $http('order.mendefaults')
    if (code === 1) pickupPerson.value = data?.id ? data : undefined
  }

  async function init(): Promise<void> {
    showLoading('加载中...')
    await Promise.all([getDefaultAddress().then(getPre), getCoupons()])
    hideLoading()
  }

  /** Answers whether the place is known. Without it the server goes by the address. */
  async function getLocation(): Promise<boolean> {
    try {
      const { latitude, longitude } = await currentPosition()
      lat.value = latitude
      lng.value = longitude
      setStorage('lat', latitude)
      setStorage('lng', longitude)
      return true
    } catch {
      return false
    }
  }

  /** The person has just told where they are: the stores near them take the place of the others. */
  function findNearStores(): void {
    store_id.value = ''
    store_id2.value = ''
    void getPre()
  }

  function selectCoupon(index: number): void {
    couponId.value = couponList.value[index]?.user_coupons_id ?? 0
    void getPre()
  }

  /** Several checkouts can be open: the choice is for the one that asked. */
  let isChoosingStore = false

  /** Opens the pickup points that can serve the goods of a group. */
  function gos(group: 'all' | 'selfetch'): void {
    isChoosingStore = true
    setStorage('click_type', group)
    const goodsId = (perGoodsList.value[group] ?? []).flatMap(({ goods }) => goods.map(({ goods_id }) => goods_id)).join(',')
    const storeId = group === 'all' ? store_id.value : store_id2.value
    void router.push({ path: '/pages/order/express/store-address', query: { goodsId, lat: lat.value, lng: lng.value, storeId } })
  }

  useEvent('SELECT_STORE', ({ storeInfo }) => {
    if (!isChoosingStore) return
    const { id } = JSON.parse(storeInfo) as StoreInfo
    if (getStorage('click_type') === 'all') store_id.value = id
    else store_id2.value = id
    void getPre()
  })

  const subOrder = (): Promise<void | undefined> =>
    run(async () => {
      if (user.userInfo.mobile === '') {
        showToast('暂未绑定手机号')
        await new Promise<void>(resolve => after(1500, resolve))
        await router.push('/pages/user/info')
        return
      }
      // What the person has just changed belongs to the order. Whoever leaves in the meantime orders nothing.
      const page = new PayingPage()
      await latestPrice()
      if (!page.isInFront()) return
      const problem = settings.findProblem()
      if (problem) return showToast(problem)
      const fields = { ...purchase(), split_goods_list: splitGoods(perGoodsList.value, remark.value), ...groupon }
      const { code, data } = await $http('order.createOrderV4', fields, '提交中...')
      if (code !== 1) return
      for (const key of ['click_type', 'lng', 'lat'] as const) removeStorage(key)
      void useCartStore().getCartList()
      const isPaid = Number(data.status) > 0
      page.goOnTo({
        path: isPaid ? '/pages/order/payment/result' : '/pages/order/payment/method',
        query: { ids: data.item?.[0]?.id, orderId: data.id, payState: isPaid ? 'success' : 'paying' },
      })
    })

  onLoad(() => {
    void init()
    void getLocation()
  })
  onShow(() => {
    isChoosingStore = false
    lat.value = getStorage('lat') || lat.value
    lng.value = getStorage('lng') || lng.value
    void getMo()
  })

  return reactive({
    busy,
    orderType,
    goodsList,
    addressData,
    couponList,
    couponId,
    remark,
    pickupPerson,
    orderPre,
    perGoodsList,
    infos,
    store_id,
    store_id2,
    lat,
    lng,
    hasFailed,
    goodsInfo,
    showsCoupons,
    getPre,
    getLocation,
    findNearStores,
    changeDelivery,
    selectCoupon,
    chooseAddress,
    gos,
    subOrder,
  })
}

export type Checkout = ReturnType<typeof useCheckout>
