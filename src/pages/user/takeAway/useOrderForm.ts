import { reactive, ref } from 'vue'
import { until } from '@/composables/until'
import { useDeliveryAddress } from '@/composables/useDeliveryAddress'
import { useForm } from '@/composables/useForm'
import { onHandBack } from '@/composables/useHandBack'
import { useNextStep } from '@/composables/useNextStep'
import { useOrderOnce } from '@/composables/useOrderOnce'
import { useRecord } from '@/composables/useRecord'
import { $http, unasked } from '@/kavero/request'
import { compare } from '@/kavero/utils/decimal'
import { isLost, type ApiReply, type ServerNumber } from '@/records/reply'
import type { DispatchType, TakeOrderRecord, TakePreQuote } from '@/records/takeaway'
import { getStorage } from '@/runtime/device/storage'
import { onLoad, onShow, usePage } from '@/runtime/stack/page-events'
import { isOrderOf, linesOf, offeredWays, outlineOf, pickupTime } from './order-form-rules'
import { cashierOf } from './targets'

type MadeOrder = Pick<TakeOrderRecord, 'id' | 'order_sn'> & Partial<TakeOrderRecord>

/** Turns the cart of a shop into an order: once, and only on the quote for the address and the way that show. */
export function useOrderForm() {
  const page = usePage()
  const next = useNextStep()
  const shop_id = page.query.s_id ?? ''
  const { lat = '', lng = '' } = getStorage('shop_info')?.location ?? { lat: getStorage('lat'), lng: getStorage('lng') }

  const form = useForm({
    dispatch_type: (page.query.types === '1' ? 'selfetch' : 'store') as DispatchType,
    remark: '',
    expect_get_time: '' as ServerNumber,
  })
  const { model } = form
  const placeOrder = useOrderOnce<MadeOrder>('takeaway')
  const { addressData, addressId, getDefaultAddress, chooseAddress } = useDeliveryAddress(requote)

  const quote = useRecord(askQuote, { loads: 'byHand', arrived: takeQuote })
  const isQuoting = ref(true)
  /** Why there is no quote. It stays in sight, because its toast may fall to the page that the choice was made on. */
  const objection = ref('')
  /** As the latest quote told them. Where nobody delivers, a meal may still be fetched: a refusal before any quote leaves both open. */
  const ways = ref<ReturnType<typeof offeredWays>>([])
  let latestQuote = 0
  /** What the latest quote was asked for, and what the one that holds was. */
  let askedFor = ''
  let quotedFor = ''
  let isOrdered = false

  const wish = () => ({ shop_id, address_id: addressId.value, dispatch_type: model.dispatch_type })
  const isQuoteCurrent = (): boolean => quotedFor === JSON.stringify(wish())
  const shownTime = () =>
    model.dispatch_type === 'selfetch' ? pickupTime(quote.data?.time_select ?? [], model.expect_get_time)?.ts : undefined

  async function askQuote() {
    const request = latestQuote
    askedFor = JSON.stringify(wish())
    quotedFor = ''
    const reply = await $http('take.pre', { ...wish(), lat, lng })
    if (request === latestQuote) objection.value = reply.code === 0 ? reply.msg : ''
    if (reply.code !== 1 && !isLost(reply) && !ways.value.length) ways.value = offeredWays({ store: 1, selfetch: 1 })
    return reply
  }

  function takeQuote({ shop_info, time_select }: TakePreQuote): void {
    quotedFor = askedFor
    ways.value = offeredWays(shop_info)
    const [first] = ways.value
    if (first && !ways.value.some(({ value }) => value === model.dispatch_type)) changeWay(first.value)
    else if (model.dispatch_type === 'selfetch') model.expect_get_time = pickupTime(time_select, model.expect_get_time)?.ts ?? ''
  }

  async function requote(): Promise<void> {
    const request = ++latestQuote
    isQuoting.value = true
    await quote.load()
    if (request === latestQuote) isQuoting.value = false
  }

  function changeWay(way: DispatchType): void {
    model.dispatch_type = way
    void requote()
  }

  /** Waits for a running quote, and asks again for one that failed. Nothing where the person must look at the form first. */
  async function currentQuote(): Promise<TakePreQuote | undefined> {
    const seen = isQuoting.value ? undefined : quote.data?.total_fee
    const [way, time] = [model.dispatch_type, shownTime()]
    if (!isQuoting.value && !isQuoteCurrent()) void requote()
    await until(() => !isQuoting.value)
    if (!quote.data || !isQuoteCurrent() || model.dispatch_type !== way) return undefined
    if (seen !== undefined && !compare(seen, '=', quote.data.total_fee)) return void next.say('价格已更新，请确认后再提交')
    return shownTime() === time ? quote.data : void next.say('自取时间已更新，请确认后再提交')
  }

  async function send(): Promise<ApiReply<MadeOrder> | void> {
    const quoted = await currentQuote()
    if (!quoted) return undefined
    const { new_goods_list: goods_list, price_token, third_delivery_type: delivery_type } = quoted
    const fields = { ...model, ...wish(), goods_list, price_token, delivery_type }
    const dishes = linesOf(quoted).map(({ goods_id, goods_num, detail }) => [goods_id, detail?.title, goods_num])
    const order = await placeOrder({
      wish: outlineOf(shop_id, quoted),
      about: [String(shop_id)],
      terms: [dishes, wish(), model.remark, shownTime()],
      async create() {
        const reply = await $http('take.createOrderV2', fields, '提交中...', false)
        if (reply.code !== 1 && !isLost(reply)) quotedFor = ''
        return reply
      },
      list: number => $http('take.order', { type: 'nopay', page: number }, '提交中...', false),
      isSame: isOrderOf,
    })
    // The price or the time may be what the server objects to. Its reason stays in sight.
    if (!order && !isQuoteCurrent()) await unasked(requote)
    return order
  }

  const submit = () =>
    form.submit(send, ({ data }) => {
      isOrdered = true
      return page.open(cashierOf({ ...data, store_id: shop_id }))
    })

  const editRemark = () =>
    page.open({ path: '/pages/user/takeAway/addRemarks', query: { shop_id, type: model.dispatch_type === 'store' ? 0 : 1 } })

  // Whoever comes back from the cashier orders anew: the quote has gone with the order.
  onShow(() => {
    if (isOrdered) quote.clear()
    if (isOrdered) void requote()
    isOrdered = false
  })
  onHandBack(({ remarks }) => void (model.remark = remarks ?? model.remark))
  onLoad(() => getDefaultAddress().then(requote))

  return reactive({ form, quote, isQuoting, objection, ways, addressData, chooseAddress, changeWay, editRemark, submit })
}
