import { computed, reactive, ref } from 'vue'
import { useDoubt } from '@/composables/useDoubt'
import { usePayFlow } from '@/composables/usePayFlow'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import { compare } from '@/kavero/utils/decimal'
import type { ChatAssetData } from '@/records/chat-money'
import type { ApiReply, ServerNumber } from '@/records/reply'
import { usePage } from '@/runtime/stack/page-events'

/** What a composer pays with: the coins and the chosen one, the limits, and the trading password. */
export function usePurse(type: 'envelope' | 'transfer', loads: 'once' | 'onShow' = 'once') {
  const page = usePage()
  const getChatCoin = () => $http('imchat.chat_coin', { type })
  const getchatAssetData = () => $http('imchat.chat_asset_data')

  const coins = useRecord(getChatCoin, { loads })
  const chat_asset_data = useRecord(getchatAssetData, { loads: 'onShow' })
  const chosenId = ref<ServerNumber>()
  /** A payment got no answer, and may have gone through all the same. The conversation's next composer says so. */
  const { isInDoubt, watch } = useDoubt(`chat_${page.query.list_id || page.query.user_id}`, type === 'envelope' ? '红包支付成功' : '转账支付成功')

  // Nobody could tell what something costs in a coin without a price.
  const coin_list = computed(() => coins.data?.list.filter(({ coin_price_now }) => compare(coin_price_now, '>', 0)) ?? [])
  const coin = computed(() => coin_list.value.find(({ coin_id }) => coin_id === chosenId.value) ?? coin_list.value[0])
  const limits = computed((): ChatAssetData => chat_asset_data.data ?? {})

  const payment = usePayFlow({ delay: 1000, lost: coins.load })

  /** Asks for the password and sends. `done` gets the reply of a payment that went through. */
  function pay<Reply extends ApiReply>(send: (paypass: string) => Promise<Reply>, done: (reply: Reply) => unknown): void {
    void payment.pay(paypass => watch(() => send(paypass)), done)
  }

  return reactive({ coins, coin_list, coin, chosenId, chat_asset_data, limits, isInDoubt, payment, pay })
}

export type Purse = ReturnType<typeof usePurse>
