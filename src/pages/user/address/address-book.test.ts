/*
 * Checks what reaches an order form over the `SELECT_ADDRESS` event, either a chosen address or
 * the news that none is left. The bus and `address-book` are real, while the router is mocked and
 * a silent phone answers the requests.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { silentPhone } from '@/kavero/silent-phone'
import type { AddressData } from '@/records/address'
import { router } from '@/router'
import { listen } from '@/runtime/bus'
import { setStorage } from '@/runtime/storage'
import { chooseAddress, fetchAddresses } from './address-book'

vi.mock('@/router', () => ({ router: { back: vi.fn<() => void>() } }))

/** An order form that waits for its address. */
function waitingPage(): unknown[] {
  const heard: unknown[] = []
  // The address travels as JSON text and is parsed here; null passes through unparsed. The
  // listener is removed after its test, so the next one hears just its own events.
  onTestFinished(listen('SELECT_ADDRESS', ({ addressData }) => heard.push(addressData && JSON.parse(addressData))))
  return heard
}

const address = { id: 3, consignee: '张三', address: '科技园', is_default: '1' } as AddressData

test('the page that waits for an address gets the one that was tapped, whole', () => {
  const heard = waitingPage()
  chooseAddress(address)
  expect(heard).toEqual([address])
  expect(router.back).toHaveBeenCalledOnce()
})

test('an order form learns that no address is left, but not from a refused or missing answer', async () => {
  const heard = waitingPage()
  const phone = silentPhone({ 'address.list': { code: 1, data: [address] } })
  setStorage('token', 'T1')
  expect(await fetchAddresses()).toEqual([address])
  phone.replies['address.list'] = { code: 0, msg: '系统繁忙' }
  expect(await fetchAddresses()).toBeUndefined()
  delete phone.replies['address.list']
  expect(await fetchAddresses()).toBeUndefined()
  // Neither failure may emit anything: a null here would tell the form that its address is gone.
  expect(heard).toEqual([])
  phone.replies['address.list'] = { code: 1, data: [] }
  expect(await fetchAddresses()).toEqual([])
  // An empty list with code 1 is a real answer, so it is both returned and announced.
  expect(heard).toEqual([null])
})
