import { computed, reactive, ref } from 'vue'
import { useBusy } from '@/composables/useBusy'
import { usePayFlow } from '@/composables/usePayFlow'
import { useRecord } from '@/composables/useRecord'
import type { PayCoin } from '@/records/payment'
import { showModal, showToast } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import type { CashierSettings } from './cashiers'
import { withChoice, type ChosenCoins, type CoinPlace } from './coins'
import { isOnOffer } from './confirm-rules'

/** What a cashier knows and does: the order, the ways to pay it, what the person has chosen, and the payment. */
export function useCashier(settings: CashierSettings) {
  const { query } = usePage()
  const payFlow = usePayFlow()
  const { busy, run } = useBusy()
  const pricing = useBusy()

  /** Undefined until the person chooses. */
  const chosenType = ref<string>()
  const chosenCoins = ref<ChosenCoins>({})
  /** The coins that the payment takes. */
  const coins = { pay_coin: '', score_pay_coin: '' }
  /** The coins picked last. A look at another way to pay must not change what the first one takes, or what the list shows. */
  const picked = { ...coins }
  /** False until the list is here that names the price in a coin just picked. */
  let isPriced = true

  const { loadOrder } = settings
  const order = loadOrder && useRecord(() => loadOrder(query), { arrived: () => void (choices.state === 'failed' && choices.load()) })
  // The ways to pay change with the balances.
  const choices = useRecord(() => settings.loadChoices(query, { ...picked, pay_coin: picked.pay_coin || coins.pay_coin }), {
    loads: 'onShow',
    arrived({ pay_type }) {
      isPriced = true
      if (!settings.ignoresPayCoin.includes(payType.value)) coins.pay_coin ||= pay_type[0]?.shortname ?? ''
    },
  })

  const payType = computed(() => {
    const preChosen = settings.preChosen?.() ?? ''
    return chosenType.value ?? (choices.data && isOnOffer(choices.data, preChosen) ? preChosen : '')
  })

  function selectPayType(type: string): void {
    chosenType.value = type
    coins.pay_coin = settings.ignoresPayCoin.includes(type) ? '' : picked.pay_coin || coins.pay_coin
    coins.score_pay_coin = settings.ignoresScoreCoin.includes(type) ? '' : picked.score_pay_coin
  }

  function selectCoin(place: CoinPlace, { shortname }: PayCoin): void {
    const field = place.row === undefined ? 'pay_coin' : 'score_pay_coin'
    coins[field] = picked[field] = shortname
    isPriced = false
    // A coin for the whole list prices all of it anew, so the person chooses again.
    if (settings.deductions === 'fixed') chosenType.value = ''
    else chosenCoins.value = withChoice(chosenCoins.value, place, shortname)
    void choices.load()
  }

  /** What is paid in full elsewhere takes no coin. */
  const isPaidInFull = () => choices.data?.pay_type.some(({ type }) => type === payType.value && !settings.balanceTypes[type])

  function pay(money_payment: string, paypass = '') {
    const payment = { payType: payType.value, order: order?.data ?? {}, paypass, money_payment, is_vip: choices.data?.is_vip, ...coins }
    return settings.pay(payment, query).ended
  }

  async function confirmPay(): Promise<void> {
    if (busy.value || payFlow.busy) return
    if (!isPriced && payType.value && !isPaidInFull()) return void pricing.run(choices.load)
    const choice = { payType: payType.value, choices: choices.data ?? { pay_type: [] }, chosenCoins: chosenCoins.value }
    const decision = settings.decide({ ...choice, pay_coin: coins.pay_coin })
    if (decision.step === 'refuse') return showToast(decision.notice)
    if (decision.step === 'pay') return void run(() => pay(decision.money_payment))
    const { confirm } = await showModal({ title: '支付提示', content: '是否使用Tovami支付', confirmText: '继续支付', cancelText: '退出' })
    if (confirm) await payFlow.pay(paypass => pay(decision.money_payment, paypass))
  }

  return reactive({ order, choices, payType, chosenCoins, payFlow, busy, isPricing: pricing.busy, selectPayType, selectCoin, confirmPay })
}
