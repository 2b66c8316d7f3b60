/*
 * Runs the transfer form for its three kinds: points, in-app and outside. Looking up the payee and
 * loading balance and fees are one request, so the record's load also refreshes what is known
 * about the name in the field. Submitting checks the form, then the fee balance, then prepares a
 * request that payment sends once it has the password.
 */
import { computed, reactive, ref } from 'vue'
import { useForm } from '@/composables/useForm'
import { useNextStep } from '@/composables/useNextStep'
import { usePayFlow } from '@/composables/usePayFlow'
import { useRecord } from '@/composables/useRecord'
import { tradingZone, useShortage } from '@/composables/useShortage'
import { $http } from '@/kavero/request'
import { fitData } from '@/kavero/request/shapes'
import { compare } from '@/kavero/utils/decimal'
import { isLost } from '@/records/reply'
import type { Payee, TransferInfo } from '@/records/transfer'
import { correctAmount, transferFee, transferProblem, wholeAmount, type TransferKind } from '../../transfer-rules'

export function useTransfer(kind: TransferKind, coin_id: unknown) {
  const next = useNextStep()
  const shortage = useShortage()
  const form = useForm({ payee: '', amount: '', code: '' })
  const { model } = form
  const lookupKey = kind === 'points' ? 'wallet.score_transfer_info' : 'wallet.transfer_info'

  /** What the server has said about a text. It counts only while that text stands in the field. */
  const lookup = ref<{ text: string; payee?: Payee; error: string }>()
  // Comparing texts makes an old answer expire by itself as soon as the field changes; nothing has
  // to clear it.
  const found = computed(() => (lookup.value?.text === model.payee ? lookup.value : undefined))
  /** What "全部" has filled in. */
  const all = ref<string>()

  async function lookUp() {
    // Remembered because the field may change during the request; an answer about an earlier text
    // is then not kept.
    const username = model.payee
    const reply = await $http(lookupKey, kind === 'points' ? { username } : { coin_id, type: kind === 'inApp' ? 1 : 2, username })
    if (username === model.payee && !isLost(reply)) {
      lookup.value = reply.code === 1 ? { text: username, payee: reply.data.user, error: '' } : { text: username, error: reply.msg }
    }
    // A refusal is about the payee: balance and fees may come with it all the same.
    const terms = reply.code === 0 && kind !== 'outside' && (fitData(lookupKey, reply.data) as TransferInfo | undefined)
    // Passed on as a success so that the terms can still be used, while the refusal itself remains
    // in lookup. Without a balance the reply goes on unchanged.
    return terms && terms.balance ? { ...reply, code: 1, data: terms } : reply
  }

  const info = useRecord(lookUp, { loads: 'onShow' })
  const payment = usePayFlow({ movesMoney: '转出成功', lost: info.load })
  // An amount filled in by "全部" is charged differently in the last digit: for 12.3456 VQC at 1
  // percent the fee is 0.1234 instead of 0.1235.
  const fee = computed(() => (info.data && model.amount ? transferFee(kind, model.amount, info.data, model.amount === all.value) : '0.00'))

  function change(rule: typeof correctAmount): void {
    if (!info.data) return
    const { amount, notice } = rule(kind, model.amount, info.data)
    model.amount = amount
    // Recognised by identity, so the rule itself must be passed, not a function wrapped around it.
    // A later correction ends the special treatment.
    all.value = rule === wholeAmount ? amount : undefined
    next.say(notice)
  }

  /** The request that waits for its password. Nothing, while the text in the field names nobody. */
  async function prepare({ account_id }: TransferInfo) {
    // Text, amount and code are fixed here; the returned function uses them even if the form
    // changes while the password is typed.
    const { payee: text, amount: num, code } = model
    if (kind === 'outside') return (paypass: string) => $http('wallet.transfer_out', { account_id, paypass, num, address: text })
    // Asks once more when the name is unknown or was refused. If the field has changed by the time
    // the answer is here, the next line gives up without a request.
    if (!found.value?.payee) await info.load()
    if (found.value?.text !== text) return undefined
    const { payee, error } = found.value
    if (!payee) return next.say(error || '未找到该用户')
    return kind === 'inApp'
      ? (paypass: string) => $http('wallet.transfer_in', { account_id, paypass, num, to_uid: payee.id })
      : (paypass: string) => $http('wallet.score_transfer_in', { paypass, num, user_id: payee.id, code })
  }

  async function send() {
    const { data } = info
    const problem = transferProblem(kind, model)
    if (problem) return next.say(problem)
    // Loads the missing terms and stops; the transfer needs another submit.
    if (!data) return void (await info.load())
    if (kind === 'inApp' && compare(data.fee_balance, '<', fee.value)) {
      return shortage.ofFee(data.fee_coin_shortname === 'VQC' ? '/pages/wallet/pool?index=1' : tradingZone)
    }
    const request = payment.check() && (await prepare(data))
    return request ? payment.pay(request) : undefined
  }

  const submit = () => form.submit(send, () => next.close('转出成功', 2000))

  return reactive({ form, info, found, fee, payment, correct: () => change(correctAmount), takeAll: () => change(wholeAmount), submit })
}
