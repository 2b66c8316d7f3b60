import { shallowRef } from 'vue'
import { $http } from '@/kavero/request'
import { buildAreaTree } from '@/kavero/utils/area-tree'
import type { AreaNode } from '@/records/address'

/** Provinces, cities and districts, fetched once for each page; after a failure the next need tries again. */
export function useAreaTree() {
  const tree = shallowRef<AreaNode[]>([])
  let loading: Promise<void> | undefined

  async function fetchTree(): Promise<void> {
    const { code, data } = await $http('address.area')
    if (code === 1) tree.value = buildAreaTree(data)
    else loading = undefined
  }

  /** Never fails: without an answer the tree stays empty. */
  const load = (): Promise<void> => (loading ??= fetchTree())

  return { tree, load }
}
