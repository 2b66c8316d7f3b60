import { showScreen } from '../screen/feedback'
import type { CodeKind } from './read-code'

/** Scans a code with the camera or out of a picture. Answers with its text; undefined when the person gives up. */
export async function scanCode(kind: CodeKind = 'any'): Promise<string | undefined> {
  const { default: CodeScanner } = await import('./code-scanner.vue')
  return showScreen<string>(CodeScanner, { kind })
}
