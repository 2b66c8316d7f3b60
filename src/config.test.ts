/*
 * Guards the defaults of the configuration. The module is imported inside the test because its
 * constants are computed on loading, after the environment is stubbed.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => void vi.unstubAllEnvs())

test('with nothing but a real server set, no setting holds a sample value or points at the app itself', async () => {
  vi.stubEnv('VITE_BASE_URL', 'https://shop.test')
  const settings = await import('./config')
  expect(JSON.stringify(Object.values(settings))).not.toMatch(/sample|示例|localhost/)
  expect(settings).toMatchObject({ MAP_URL: 'https://restapi.amap.com', MAP_URL_QQ: 'https://apis.map.qq.com', STORAGE_URL: '' })
})
