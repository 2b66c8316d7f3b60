import { computed } from 'vue'
import { useForm } from '@/composables/useForm'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import type { PriceRow, SpecGroup, SpecValue } from '@/records/company-goods'
import type { ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/storage'
import { sameId } from '../office'

const emptyGroups = (): SpecGroup[] => [
  { id: 0, temp_id: 0, name: '颜色', children: [{ temp_id: 2, name: '', image: '', id: 0 }] },
  { id: 0, temp_id: 1, name: '尺码/长度', children: [{ name: '', temp_id: 3, id: 0 }] },
]

const namesOf = ({ children }: SpecGroup): string[] => children.map(({ name }) => name.trim()).filter(Boolean)
/** What the combinations depend on. */
const valuesKey = (groups: SpecGroup[]): string => JSON.stringify(groups.map(namesOf))

/** Always two groups, and a number of its own for each value. */
function editable(listData: SpecGroup[], rows: PriceRow[]) {
  let lastNumber = 1
  const groups = emptyGroups().map((empty, place) => {
    const { id, name, children } = listData[place]?.children.length ? listData[place] : { ...empty, name: listData[place]?.name ?? empty.name }
    return { id, temp_id: place, name, children: children.map(value => ({ ...value, temp_id: ++lastNumber })) }
  })
  return { groups, rows, rowsKey: valuesKey(groups) }
}

/** Two groups of spec values, and the combinations that the server makes of them. */
export function useSpecEditor(goodsId: ServerNumber) {
  // An earlier visit of the same form goes before what the server has stored.
  const earlier = sameId(getStorage('form2')?.id, goodsId) ? getStorage('listData') : undefined
  const stored = goodsId && !earlier ? useRecord(() => $http('company.goods_edit_detail_sku', { id: goodsId })) : undefined
  const form = useForm(editable(earlier ?? [], (earlier && getStorage('zuheendlist')) ?? []), {
    record: stored,
    valuesOf: ({ listData, priceData }) => editable(listData, priceData),
  })
  const { model } = form

  /** The second group counts once one of its values has a name. */
  const listData = computed(() => model.groups.map((group, place) => (place && !namesOf(group).length ? { ...group, children: [] } : group)))
  const isUpToDate = (): boolean => model.rowsKey === valuesKey(model.groups)

  let newest: { key: string; done: Promise<void> } | undefined

  /** New combinations come without the prices that were typed. */
  function fetchRows(): Promise<void> {
    const key = valuesKey(model.groups)
    const done = $http('company.goods_sku', { listData: listData.value }).then(({ code, data }) => {
      if (newest?.done !== done) return
      newest = undefined
      if (code === 1) Object.assign(model, { rows: data.map(row => ({ ...row, id: 0 })), rowsKey: key })
    })
    newest = { key, done }
    return done
  }

  /** Asks only when the values have changed. */
  async function followValues(): Promise<void> {
    if (newest?.key === valuesKey(model.groups)) return newest.done
    newest = undefined
    if (!isUpToDate()) await fetchRows()
  }

  function addValue(group: SpecGroup): void {
    const temp_id = Math.max(4, ...model.groups.flatMap(({ children }) => children.map(value => value.temp_id))) + 1
    group.children.push({ temp_id, name: '', id: 0, ...(group.temp_id === 0 && { image: '' }) })
  }

  function removeValue(group: SpecGroup, value: SpecValue): void {
    group.children = group.children.filter(other => other !== value)
    void followValues()
  }

  function setPicture(value: SpecValue, image = ''): void {
    if (image === (value.image ?? '')) return
    value.image = image
    if (image && value.name.trim()) void fetchRows()
  }

  return { stored, form, listData, isUpToDate, followValues, addValue, removeValue, setPicture }
}
