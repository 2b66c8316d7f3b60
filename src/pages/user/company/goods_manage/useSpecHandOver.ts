/*
 * Hands the goods form over to the spec editor through the storage, and takes the groups and
 * combinations back into the same form object when the editor returns.
 */
import { onHandBack } from '@/composables/useHandBack'
import type { GoodsPublishForm } from '@/records/company-goods'
import { router } from '@/router'
import { getStorage, removeStorage, setStorage } from '@/runtime/device/storage'
import { onUnload, usePage } from '@/runtime/stack/page-events'
import { sameId } from '../office'

/** The goods form's side of its visits to the spec editor. Form, groups and combinations travel through the storage. */
export function useSpecHandOver(form: GoodsPublishForm) {
  const page = usePage()
  const isFromEditor = (type: unknown): boolean => type === 'add' || type === 'check'

  // Opened by the editor itself, and not merely uncovered by it.
  const kept = getStorage('form2')
  if (isFromEditor(page.query.type) && !page.kept('form') && kept && sameId(kept.id, form.id)) Object.assign(form, kept)

  onHandBack(({ type }) => {
    if (!isFromEditor(type)) return
    form.listData = getStorage('listData') ?? form.listData
    form.priceData = getStorage('zuheendlist') ?? form.priceData
    // Follows the combinations and not the groups: groups without a single row leave it at 0.
    form.is_sku = form.priceData.length ? 1 : 0
  })

  function forget(): void {
    for (const key of ['form2', 'listData', 'zuheendlist'] as const) removeStorage(key)
  }

  function openEditor(): void {
    // Has to come first, because groups are stored only when there are some: the editor would
    // otherwise find those of an earlier visit beside the new form2.
    forget()
    setStorage('form2', form)
    if (form.listData.length) {
      setStorage('listData', form.listData)
      setStorage('zuheendlist', form.priceData)
    }
    const query = { type: form.priceData.length ? 'check' : 'add', id: form.id || undefined }
    void router.push({ path: '/pages/user/company/goods_manage/add_size', query })
  }

  // Without listData the editor ignores form2 and zuheendlist, too, and starts from what the
  // server has.
  onUnload(() => removeStorage('listData'))

  return { openEditor, forget }
}
