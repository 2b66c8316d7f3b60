import type { Directive } from 'vue'

/** Names for screen readers on the parts of a control that takes none from outside: `v-part-names="{ input: '数量' }"`. */
export const vPartNames: Directive<HTMLElement, Record<string, string>> = (control, { value: names }) => {
  for (const [part, name] of Object.entries(names)) control.querySelector(part)?.setAttribute('aria-label', name)
}
