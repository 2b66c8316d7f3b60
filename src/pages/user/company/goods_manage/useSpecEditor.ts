import { computed } from 'vue'
import { useForm } from '@/composables/useForm'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import type { PriceRow, SpecGroup, SpecValue } from '@/records/company-goods'
import type { ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'
import { sameId } from '../office'
import {
  earlierTermsOf,
  editableGroups,
  emptyValue,
  groupsToSend,
  inheritedTerms,
  nextNumber,
  termsOf,
  valuesKey,
  type TermsByCombination,
} from './spec-groups'

function editable(listData: SpecGroup[], rows: PriceRow[]) {
  const groups = editableGroups(listData)
  // A value that is removed or emptied, and comes back, finds its prices again.
  const earlierTerms: TermsByCombination = {}
  // The prices of a removed value wait under its number, too: no other one gets it.
  return { groups, nextNumber: nextNumber(groups), rows, rowsKey: valuesKey(groups), rowsGroups: groups, earlierTerms }
}

/** Two groups of spec values, and the combinations that the server makes of them. */
export function useSpecEditor(goodsId: ServerNumber) {
  // An earlier visit of the same form goes before what the server has stored.
  const earlier = sameId(getStorage('form2')?.id ?? 0, goodsId) ? getStorage('listData') : undefined
  const stored = goodsId && !earlier ? useRecord(() => $http('company.goods_edit_detail_sku', { id: goodsId })) : undefined
  const form = useForm(editable(earlier ?? [], (earlier && getStorage('zuheendlist')) ?? []), {
    record: stored,
    valuesOf: ({ listData, priceData }) => editable(listData, priceData),
  })
  const { model } = form

  const listData = computed(() => groupsToSend(model.groups))
  const isUpToDate = (): boolean => model.rowsKey === valuesKey(model.groups)

  let newest: { key: string; done: Promise<boolean> } | undefined

  /** The server sends all combinations anew, and none with the prices that it had. Tells whether they have come in time. */
  function fetchRows(): Promise<boolean> {
    const key = valuesKey(model.groups)
    const rowsGroups = JSON.parse(JSON.stringify(model.groups)) as SpecGroup[]
    const done = $http('company.goods_sku', { listData: listData.value }).then(({ code, data }) => {
      if (newest?.done !== done) return false
      newest = undefined
      if (code !== 1) return false
      const earlierTerms = {
        ...model.earlierTerms,
        ...termsOf(model.rows, model.rowsGroups),
        ...inheritedTerms(model.rows, model.rowsGroups, data, rowsGroups, model.earlierTerms),
      }
      const rows = data.map(row => ({ ...row, ...earlierTermsOf(row, rowsGroups, earlierTerms), id: 0 }))
      Object.assign(model, { rows, rowsKey: key, rowsGroups, earlierTerms })
      return true
    })
    newest = { key, done }
    return done
  }

  /** Asks only when the values have changed. */
  async function followValues(): Promise<boolean> {
    if (newest?.key === valuesKey(model.groups)) return newest.done
    newest = undefined
    return !isUpToDate() && fetchRows()
  }

  function addValue(group: SpecGroup): void {
    group.children.push(emptyValue(group.temp_id, model.nextNumber++))
  }

  function removeValue(group: SpecGroup, value: SpecValue): void {
    group.children = group.children.filter(other => other !== value)
    void followValues()
  }

  function setPicture(value: SpecValue, image = ''): void {
    if (image === (value.image ?? '')) return
    value.image = image
    if (!image || !value.name.trim()) return
    // Until the combinations have the picture, too.
    model.rowsKey = ''
    void fetchRows()
  }

  return { stored, form, listData, isUpToDate, followValues, addValue, removeValue, setPicture }
}
