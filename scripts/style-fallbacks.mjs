/** @type {[newer: RegExp, property: string | undefined, value: string][]} The nearest thing that the oldest browsers have. */
const fallbacks = [
  [/^overflow-wrap: anywhere$/, 'word-break', 'break-word'],
  [/^overflow(?:-[xy])?: clip$/, undefined, 'hidden'],
  // This too makes a box hold what is fixed inside it.
  [/^contain: .*(?:layout|paint|content|strict)/, 'transform', 'translate(0)'],
]

/**
 * Adds them behind each rule, for those browsers alone. Written before the newer declaration, a fallback would either hold for
 * all browsers or be dropped by the minifier.
 * @type {import('postcss').Plugin}
 */
export const styleFallbacks = {
  postcssPlugin: 'style-fallbacks',
  Once(sheet, { AtRule, Rule }) {
    sheet.walkRules(rule => {
      for (const node of rule.nodes.filter(part => part.type === 'decl')) {
        const newer = `${node.prop}: ${node.value}`
        const [, prop = node.prop, value] = fallbacks.find(([pattern]) => pattern.test(newer)) ?? []
        if (!value) continue
        const older = new Rule({ selector: rule.selector, source: rule.source }).append(node.clone({ prop, value }))
        rule.after(new AtRule({ name: 'supports', params: `not (${newer})`, source: rule.source }).append(older))
      }
    })
  },
}
