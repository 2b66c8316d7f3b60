import { computed, reactive, ref, shallowRef } from 'vue'
import { until } from '@/composables/until'
import { useDeliveryAddress } from '@/composables/useDeliveryAddress'
import { useForm } from '@/composables/useForm'
import { useKept } from '@/composables/useKept'
import { useNextStep } from '@/composables/useNextStep'
import { useOrderOnce } from '@/composables/useOrderOnce'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import { fitData } from '@/kavero/request/shapes'
import { useCartStore } from '@/kavero/store/cart'
import { useUserStore } from '@/kavero/store/user'
import { compare } from '@/kavero/utils/decimal'
import { isPaid } from '@/kavero/utils/order'
import type { CheckoutLine, CreatedOrder, DeliveryGroups, OrderPricing, PickupGroup } from '@/records/checkout'
import { isLost, isOn, type ApiReply, type ServerNumber } from '@/records/reply'
import { hideLoading, showLoading } from '@/runtime/screen/feedback'
import { onLoad, usePage } from '@/runtime/stack/page-events'
import { assignDelivery, goodsIdsOf, hasCoupons, isOrderOf, leadingGoods, splitGoods, termsOf, type DeliveryRule } from './checkout'
import { usePickup } from './usePickup'

interface CheckoutSettings {
  /** How each goods reaches the buyer, as chosen so far. */
  delivery(): DeliveryRule
  /** Why the order can't be sent yet; empty when it can. */
  findProblem?(): string
}

/**
 * Turns chosen goods into an order: the server prices them, the person says where they go, and the order is created once.
 * The two checkout pages differ in how a goods gets its way to the buyer.
 */
export function useCheckout(settings: CheckoutSettings) {
  const page = usePage()
  const { query } = page
  const user = useUserStore()
  const next = useNextStep()
  const form = useForm({ remark: '' })
  const placeOrder = useOrderOnce<CreatedOrder>('goods')
  const { addressData, addressId, getDefaultAddress, chooseAddress } = useDeliveryAddress(reprice)
  const pickup = usePickup(reprice)

  const lines = useKept<CheckoutLine[]>('lines', Array.isArray(query.goodsList) ? query.goodsList : [])
  const groups = shallowRef<DeliveryGroups>({})
  const coupons = useRecord(() => $http('order.coupons', purchase()), {
    loads: 'byHand',
    // The price may have been quicker than what tells that a coupon from before a reload still stands.
    arrived: () => void (couponId.value && latestPricing && reprice()),
  })
  const chosenCoupon = useKept<ServerNumber>('coupon', 0)
  /** The chosen one, if the server offers it: it may have been used up since a reload. */
  const couponId = computed((): ServerNumber =>
    coupons.data?.some(({ user_coupons_id }) => user_coupons_id === chosenCoupon.value) ? chosenCoupon.value : 0,
  )
  const pricing = useRecord(askPrice, { loads: 'byHand', arrived: takePrice })
  /** Whether the price and the pickup points that show belong to what the person has chosen last. */
  const priceState = ref<'pending' | 'current' | 'failed'>('pending')
  /** What the server objects to. It stays in sight, because its toast may fall to the page that the choice was made on. */
  const objection = ref('')
  let latestPricing = 0

  const goodsInfo = computed(() => leadingGoods(groups.value))
  const isGift = computed(() => isOn(goodsInfo.value?.is_give_mill))
  const isForPoints = query.orderType === 'score'
  const offeredCoupons = computed(() =>
    coupons.data && pricing.data && !isGift.value && hasCoupons(coupons.data, pricing.data, query.orderType) ? coupons.data : [],
  )

  const groupon = { buy_type: query.grouponBuyType, groupon_id: query.grouponId }
  const purchase = () => ({
    goods_list: lines.value,
    from: query.from,
    address_id: addressId.value,
    coupons_id: couponId.value,
    order_type: query.orderType,
  })

  function reprice(): void {
    void pricing.load()
  }

  async function askPrice(): Promise<ApiReply<OrderPricing>> {
    const request = ++latestPricing
    priceState.value = 'pending'
    const reply = await $http('order.pre_v4', { ...purchase(), ...groupon })
    if (request === latestPricing) objection.value = reply.code === 0 ? reply.msg : ''
    // The server prices some orders that it objects to.
    if (reply.code !== 1 && reply.data?.new_goods_list) return { ...reply, code: 1, data: fitData('order.pre_v4', reply.data) as OrderPricing }
    if (reply.code !== 1 && request === latestPricing) priceState.value = 'failed'
    return reply
  }

  async function takePrice({ new_goods_list, all_goods_ids, selfetch_ids }: OrderPricing): Promise<void> {
    const request = latestPricing
    groups.value = new_goods_list
    const reply = await $http('goods.default_store', {
      address_id: addressId.value,
      latitude: pickup.position?.latitude ?? 0,
      longitude: pickup.position?.longitude ?? 0,
      goods_ids: all_goods_ids,
      goods_ids2: selfetch_ids,
      from: query.from,
      store_id: pickup.storeIds.all,
      store_id2: pickup.storeIds.selfetch,
    })
    if (request !== latestPricing) return
    priceState.value = isLost(reply) ? 'failed' : 'current'
    if (reply.code !== 1) return
    if (reply.data) pickup.takeStores(reply.data)
    if (reply.data?.selfetch_goods) next.say(reply.data.selfetch_goods)
    else assign()
  }

  function assign(): void {
    const assigned = assignDelivery(pricing.data?.new_goods_list ?? {}, lines.value, settings.delivery())
    groups.value = assigned.groups
    lines.value = assigned.lines
  }

  /** The person has decided otherwise: the goods go another way, which can cost something else. */
  function changeDelivery(): void {
    assign()
    reprice()
  }

  function selectCoupon(index: number): void {
    chosenCoupon.value = coupons.data?.[index]?.user_coupons_id ?? 0
    reprice()
  }

  const chooseStore = (group: PickupGroup): void => pickup.chooseStore(group, goodsIdsOf(groups.value[group]))

  /** Nobody orders at a price that they haven't seen. Answers with what stands in the way; empty when nothing does. */
  async function checkPrice(): Promise<string> {
    const seen = pricing.data?.total_fee ?? 0
    if (chosenCoupon.value && !coupons.data && !(await coupons.load())) return '优惠券加载失败，请稍后重试'
    if (priceState.value === 'failed') reprice()
    await until(() => priceState.value !== 'pending')
    if (priceState.value === 'failed') return objection.value || '价格更新失败，请稍后重试'
    return compare(pricing.data?.total_fee ?? 0, '=', seen) ? '' : '价格已更新，请确认后再提交'
  }

  async function send(): Promise<ApiReply<CreatedOrder> | void> {
    if (!user.userInfo.mobile) return next.open('/pages/user/info', '暂未绑定手机号')
    const problem = (await checkPrice()) || settings.findProblem?.()
    if (problem) return next.say(problem)
    const fields = { ...purchase(), split_goods_list: splitGoods(groups.value, form.model.remark), ...groupon }
    const total = pricing.data?.total_fee ?? 0
    const goods = lines.value.map(({ goods_id, goods_num }) => ({ goods_id, goods_num }))
    return placeOrder({
      wish: { goods, total },
      about: goods.map(({ goods_id }) => String(goods_id)),
      // What costs nothing is paid from the start: it stays in its list, where nothing tells whether the person has seen it.
      terms: compare(total, '>', 0) ? [lines.value.map(termsOf), fields.address_id, fields.order_type, groupon, form.model.remark] : undefined,
      create: () => $http('order.createOrderV4', fields, '提交中...', false),
      list: (page, wish) => $http('order.index_v3', { type: compare(wish.total, '>', 0) ? 'nopay' : 'all', page }, '提交中...', false),
      load: ({ id }) => $http('order.detail', { id }, '提交中...', false),
      isSame: (order, wish) => isOrderOf(order, wish.goods, wish.total),
    })
  }

  const submit = () =>
    form.submit(send, ({ data: { id, status, item } }) => {
      pickup.forget()
      void useCartStore().getCartList()
      const [path, payState] = isPaid(status) ? ['/pages/order/payment/result', 'success'] : ['/pages/order/payment/method', 'paying']
      return page.replace({ path, query: { ids: item?.[0]?.id, orderId: id, payState } })
    })

  onLoad(async () => {
    showLoading('加载中...')
    await Promise.all([getDefaultAddress().then(pricing.load), coupons.load()])
    hideLoading()
  })

  const order = { form, lines, groups, goodsInfo, isGift, isForPoints, addressData, pickup, pricing, priceState, objection, offeredCoupons, couponId }
  return reactive({ ...order, coupons, reprice, changeDelivery, selectCoupon, chooseAddress, chooseStore, submit })
}

export type Checkout = ReturnType<typeof useCheckout>
