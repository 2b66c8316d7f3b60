import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/**
 * Tells TypeScript the tags of our own components: kavero-empty/kavero-empty.vue is <kavero-empty>.
 * Vant brings the types of its own, so the file changes only when a component comes or goes.
 * Answers with the file of each component by its name, which is KaveroEmpty here.
 */
export function writeComponentTypes() {
  const root = new URL('../', import.meta.url)
  const folder = fileURLToPath(new URL('src/components', root))
  const files = existsSync(folder) ? readdirSync(folder, { recursive: true, encoding: 'utf8' }) : []
  const rows = files
    .map(file => file.replaceAll('\\', '/'))
    .filter(file => /^[^/]+\/[^/]+\.vue$/.test(file))
    .sort()
    .map(file => {
      const tag = file.slice(file.indexOf('/') + 1, -'.vue'.length)
      const name = tag.replace(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())
      return /** @type {const} */ ([name, file])
    })
  const types = [
    '// Written by scripts/component-types.mjs',
    'export {}',
    '',
    "declare module 'vue' {",
    '  export interface GlobalComponents {',
    ...rows.map(([name, file]) => `    ${name}: typeof import('./src/components/${file}')['default']`),
    '  }',
    '}',
    '',
  ].join('\n')
  const target = fileURLToPath(new URL('components.d.ts', root))
  if (!existsSync(target) || readFileSync(target, 'utf8') !== types) writeFileSync(target, types)
  return new Map(rows)
}

if (process.argv[1] === fileURLToPath(import.meta.url)) writeComponentTypes()
