import type { Directive } from 'vue'

/** Names for screen readers on the parts of a control that takes none from outside: `v-part-names="{ input: '数量' }"`. */
export const vPartNames: Directive<HTMLElement, Record<string, string>> = (control, { value: names }) => {
  for (const [selector, name] of Object.entries(names)) {
    for (const part of control.querySelectorAll(selector)) {
      part.setAttribute('aria-label', name)
      // A picker's wheel is a list of buttons without list items, which screen readers announce as empty.
      if (part.matches('ul')) part.setAttribute('role', 'group')
    }
  }
}
