/*
 * Keeps one account's figures and its paged records, both backed by device storage. Account data
 * is stored whenever it arrives; of the records only the first page is, under a key made of
 * person, account and, for the consume layout, tab. Showing the page again refreshes the list if
 * it is the same visit and otherwise restarts it from the stored rows.
 */
import { reactive, ref } from 'vue'
import { usePagedList } from '@/composables/usePagedList'
import { useRecord } from '@/composables/useRecord'
import { $http, holdSession } from '@/kavero/request'
import { useUserStore } from '@/kavero/store'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { onShow } from '@/runtime/stack/page-events'
import { isSameVisit } from '@/runtime/stack/pages'
import type { AccountLayout } from '../../account-layouts'

const storeIncomeTab = 1

/** An account and its records. What the page showed last stands there at once, until the server has answered. */
export function useAccount(layout: AccountLayout, id: string) {
  // The person's id is part of the key, so two people on one device don't see each other's stored
  // figures.
  const account = `${useUserStore().userInfo.id}_${id}`
  const tab = ref(0)
  const filter = ref<{ value: string; label: string }>()

  const info = useRecord(() => $http('wallet.account_info', { page: 1, id }), {
    loads: 'onShow',
    known: getStorage(`wallet_${account}`),
    arrived: data => setStorage(`wallet_${account}`, data),
  })

  /** Only the unfiltered list has a cache. */
  const cacheKey = () =>
    filter.value ? undefined : (`orderListCache_${account}${layout === 'consume' ? `_type=${tab.value}` : ''}` as const)

  function askRecords(page: number) {
    const fields = { page, id, type: 0 }
    if (layout === 'ecology') return $http('wallet.transfer_record', fields)
    const ex_type = filter.value?.value ?? ''
    return tab.value === storeIncomeTab
      ? $http('take.shop_income_log', { ...fields, ex_type, coin_id: info.data?.wallet_info.coin_id })
      : $http('wallet.transfer_record', { ...fields, ex_type, coin_id: '' })
  }

  async function loadRecords(page: number) {
    // Key and session are taken before the wait. Read afterwards, the key could be that of a tab
    // chosen meanwhile, and this list would be stored under the wrong one.
    const key = cacheKey()
    const isCurrentSession = holdSession()
    const reply = await askRecords(page)
    if (key && page === 1 && reply.code === 1 && isCurrentSession()) setStorage(key, reply.data)
    return reply
  }

  const records = usePagedList(loadRecords, { rows: data => data.list, atOnce: false })

  function restartRecords(): void {
    const key = cacheKey()
    void records.restart()
    // Runs before an answer can come in, because loadRecords awaits its request; stored rows
    // therefore can't cover newer ones. A filtered list has no key and starts empty.
    records.rows = (key && getStorage(key)?.list) || []
  }

  onShow(() => void (isSameVisit() ? records.refresh() : restartRecords()))

  return reactive({ info, records, tab, filter, restartRecords })
}
