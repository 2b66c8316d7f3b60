import { reactive, ref } from 'vue'
import { useNextStep } from '@/composables/useNextStep'
import type { PagedRows } from '@/composables/usePagedList'
import { useTimeout } from '@/composables/useTimeout'
import { $http, unasked } from '@/kavero/request'
import { isLost, type ApiReply, type ServerNumber } from '@/records/reply'
import type { StoreOrderRow } from '@/records/restaurant'
import type { OrderAction } from './order-rules'

const timeToRead = 1500

/** What the buttons on a list of orders do: some send at once, the others open a sheet, which sends through `take`. */
export function useOrderActions(shop_id: ServerNumber, orders: PagedRows<StoreOrderRow>) {
  const next = useNextStep()
  const after = useTimeout()
  const busyIds = reactive(new Set<ServerNumber>())
  const sheet = ref<OrderAction>()
  /** Stays while its sheet goes down. */
  const order = ref<StoreOrderRow>()

  /** Looks whether the order has moved on in the list since its button was pressed. New orders may have pushed it to a later page. */
  async function hasMovedOn({ id, status, dispatch_status }: StoreOrderRow): Promise<boolean> {
    await orders.renew()
    const find = () => orders.rows.find(row => row.id === id)
    while (!find() && orders.state === 'loadmore') await unasked(orders.next)
    const now = find()
    return now ? now.status !== status || now.dispatch_status !== dispatch_status : orders.state !== 'failed'
  }

  /** An order takes one step at a time, and no other until the list shows what has come of it. */
  async function step(pressed: StoreOrderRow, send: () => Promise<ApiReply>, reload: () => Promise<unknown>): Promise<boolean> {
    const { id } = pressed
    if (busyIds.has(id)) return false
    busyIds.add(id)
    const reply = await send()
    // Without an answer the sheet keeps what was typed, unless the step was taken.
    const isOver = !isLost(reply) || (await hasMovedOn(pressed))
    if (order.value?.id === id && isOver) close()
    if (reply.code === 1) {
      next.say(reply.msg)
      await reload()
    }
    busyIds.delete(id)
    return reply.code === 1
  }

  const reloadSoon = () => new Promise<void>(resolve => after(timeToRead, resolve)).then(orders.refresh)

  function press(action: OrderAction, pressed: StoreOrderRow): void {
    const ids = { shop_id, order_id: pressed.id }
    const calls: Partial<Record<OrderAction, () => Promise<ApiReply>>> = {
      accept: () => $http('take.order_receive', { ...ids, handle_type: 'receive', remark: '', refund_money: '' }, '确认中...'),
      decline: () => $http('take.after_sale_handle', { ...ids, type: '-1', refund_money: '' }),
      complete: () => $http('take.order_delivery_finish', ids),
    }
    if (calls[action]) return void step(pressed, calls[action], reloadSoon)
    order.value = pressed
    sheet.value = action
  }

  function close(): void {
    sheet.value = undefined
  }

  /** Answers whether the server has taken the step. */
  async function take(send: (ids: { shop_id: ServerNumber; order_id: ServerNumber }) => Promise<ApiReply>): Promise<boolean> {
    const pressed = order.value
    return sheet.value !== undefined && pressed !== undefined && step(pressed, () => send({ shop_id, order_id: pressed.id }), orders.restart)
  }

  const isBusy = (one = order.value): boolean => one !== undefined && busyIds.has(one.id)
  const isAtWork = (): boolean => busyIds.size > 0

  return reactive({ shop_id, sheet, order, press, take, close, isBusy, isAtWork })
}

export type OrderActions = ReturnType<typeof useOrderActions>
