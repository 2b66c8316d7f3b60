import type { App } from '../app'

/** For a keyboard that has no title, as at the cashiers. */
export async function tapPassword(app: App, digits = '246810'): Promise<void> {
  for (const digit of digits) await app.tap(digit)
}

export async function enterPassword(app: App, digits?: string): Promise<void> {
  await app.sees('Tovami安全键盘')
  await tapPassword(app, digits)
}

/** Types into a field and leaves it. */
export async function fillIn(app: App, label: string, text: string): Promise<void> {
  await app.type(label, text)
  await app.page.locator('input:focus').blur()
}

export const valueOf = (app: App, label: string): Promise<string> => app.page.getByLabel(label, { exact: true }).inputValue()

export const balancesOf = (app: App, username = 'zhangsan1') => app.control<Record<string, string>>('balances', { username })
