import { showScreen } from './feedback'

/** Scans a QR code with the camera or out of a picture. Answers with its text; undefined when the person gives up. */
export async function scanCode(): Promise<string | undefined> {
  const { default: CodeScanner } = await import('./code-scanner.vue')
  return showScreen<string>(CodeScanner)
}
