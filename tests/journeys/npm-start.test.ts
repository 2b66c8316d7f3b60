/*
 * Copies the project into a temporary folder, runs its start script there in production mode and
 * opens a page at the address that the script prints. The folder's name holds a quote, brackets
 * and spaces, which break paths or commands that aren't quoted.
 */
import { spawn } from 'node:child_process'
import { cpSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { openApp } from '../app'

/** Answers with the address at which the app is open, or with nothing if the start fails. */
async function startIn(folder: string): Promise<string | undefined> {
  const start = spawn(process.execPath, ['scripts/start.mjs'], { cwd: folder, env: { ...process.env, NODE_ENV: 'production' } })
  onTestFinished(() => void start.kill())
  // If the process ends without printing an address, its output closes and the loop runs out,
  // which gives undefined.
  for await (const text of start.stdout) {
    const [address] = /http:\S+/.exec(String(text)) ?? []
    if (address) return address
  }
}

test('npm start opens the whole app, whatever the folder’s name', { timeout: 180_000 }, async () => {
  const folder = mkdtempSync(join(tmpdir(), "it's (1) [old] "))
  onTestFinished(() => rmSync(folder, { recursive: true, maxRetries: 9 }))
  // A developer's own settings stay out of the tests.
  const isSource = (path: string) => !/^(node_modules|dist|dist-test|\.git)$|\.local$/.test(basename(path))
  cpSync('.', folder, { recursive: true, filter: isSource })
  // The filter left node_modules out, so the copy borrows the original by an absolute link.
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'), 'junction')

  const address = await startIn(folder)
  expect(address).toBeDefined()
  const app = await openApp()
  await app.page.goto(`${address}#/pages/goods/detail?id=25`)
  await app.sees('立即购买')
})
