import { getCurrentInstance } from 'vue'

/**
 * What is drawn in a place of the page's frame loses the scoped styles of whoever wrote its tag. These attributes bring
 * them back, so that `<page-foot class="total">` works like a class on any other block.
 */
export function useOwnersStyles(): Record<string, string> {
  const scope = getCurrentInstance()?.vnode.scopeId
  return scope ? { [scope]: '' } : {}
}
