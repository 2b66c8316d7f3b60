/*
 * Helpers for wallet tests: they enter a password, fill in and read fields, and ask the server for
 * balances.
 */
import type { App } from './app'

export async function enterPassword(app: App, digits = '246810'): Promise<void> {
  await app.sees('Tovami安全键盘')
  for (const digit of digits) await app.tap(digit)
}

/** Types into a field and leaves it. */
export async function fillIn(app: App, label: string, text: string): Promise<void> {
  await app.type(label, text)
  // Relies on type leaving the focus in the field.
  await app.page.locator('input:focus').blur()
}

/**
 * An exact match keeps out longer labels that contain this one.
 */
export const valueOf = (app: App, label: string): Promise<string> => app.page.getByLabel(label, { exact: true }).inputValue()

export const balancesOf = (app: App, username = 'zhangsan1') => app.control<Record<string, string>>('balances', { username })
