import { computed, ref, watch } from 'vue'
import { useForm } from '@/composables/useForm'
import { onHandBack } from '@/composables/useHandBack'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import { isLost } from '@/records/reply'
import { router } from '@/router'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { usePage } from '@/runtime/stack/page-events'
import { companyId, storedId } from '../office'
import { emptyActivity } from './activity-form'
import type { ActivityKind } from './activity-kinds'

/** An activity's form: new or stored, and with the goods that come back from the picker. */
export function useActivityForm(kind: ActivityKind) {
  const page = usePage()
  // Opened by the picker itself, and not merely uncovered by it.
  const kept = 'chose_list' in page.query ? getStorage(kind.storageKey) : undefined
  const id = storedId(page.query.activity_id ?? kept?.id)

  async function fetchGoods(goods_ids: string) {
    const fields = { goods_ids, store_id: companyId(), activity_id: id, ...(kind.hasTiers && { type: kind.type }) }
    const reply = await $http('company.activity_goods', fields)
    // In a full reduction all specs of a goods take part.
    if (reply.code === 1 && kind.hasTiers) for (const spec of reply.data.flatMap(goods => goods.sku_price)) spec.status = 'up'
    return reply
  }

  /** An activity waits for goods whose answer was lost. Where they are refused, it stands without them. */
  async function fetchActivity() {
    const detail = await $http('company.activity_detail', { activity_id: id })
    const goods = detail.code === 1 ? await fetchGoods(detail.data.goods_ids) : undefined
    return { ...(goods && isLost(goods) ? goods : detail), data: { ...detail.data, goods: goods?.code === 1 ? goods.data : undefined } }
  }

  const stored = id ? useRecord(fetchActivity) : undefined
  const form = useForm(emptyActivity(kind, companyId(), id), {
    record: stored,
    valuesOf: ({ title, starttime_text, endtime_text, goods_ids, goods, rules }) => ({
      title,
      starttime: starttime_text,
      endtime: endtime_text,
      goods_ids,
      goods_list: goods,
      rules,
    }),
  })
  const { model } = form
  if (kept && !page.kept('form')) Object.assign(model, kept)

  /** The ids of chosen goods whose records aren't here yet. */
  const awaitedIds = ref('')
  const chosen = useRecord(() => fetchGoods(awaitedIds.value), {
    loads: 'byHand',
    arrived(goods_list) {
      Object.assign(model, { goods_ids: awaitedIds.value, goods_list })
      awaitedIds.value = ''
      // A pull-down must not fetch them again over typed prices.
      chosen.clear()
    },
  })
  // Refused goods change nothing: the earlier ones hold.
  watch(
    () => chosen.state === 'refused',
    isRefused => {
      if (!isRefused) return
      awaitedIds.value = ''
      chosen.clear()
    },
  )
  const awaitsGoods = computed(() => Boolean(awaitedIds.value) && chosen.state === 'loading')

  function pickGoods(): void {
    setStorage(kind.storageKey, model)
    void router.push({ path: '/pages/user/company/group/select_goods', query: { type: kind.type } })
  }

  onHandBack(({ chose_list }) => {
    if (!chose_list) return
    awaitedIds.value = chose_list
    void chosen.restart()
  })

  const goods = computed(() => (Array.isArray(model.goods_list) ? model.goods_list : []))
  const lacksGoods = computed(() => Boolean(stored) && !Array.isArray(model.goods_list))
  /** Goods that couldn't be loaded go back as the activity brought them. */
  const edited = () => (lacksGoods.value ? { ...model, goods_list: stored?.data?.goods_list ?? model.goods_list } : model)

  return { id, stored, form, goods, chosen, awaitsGoods, lacksGoods, edited, pickGoods }
}
