/*
 * Confirms one region after another in a shop's form and reads the text that each leaves there.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

const named = (...labels: string[]) => labels.map(label => ({ label }))

test('a shop in 东莞, which has no districts, gets none of 广州, also when its region is confirmed again', async () => {
  // Districts are keyed by the city's place in its list: 东莞市 is at 1 and has no entry.
  const data = {
    provinceData: named('广东省', '台湾省'),
    cityData: [named('广州市', '东莞市')],
    areaData: [{ 0: named('荔湾区', '天河区') }],
  }
  const app = await openApp('/pages/user/company/settle', { signedIn: true, replies: { 'address.area': { code: 1, data } } })
  const region = () => app.find('.choice-row .value').last().innerText()
  await app.tap('请选择店铺地址')
  for (const [name, chosen] of [
    ['天河区', '广东省-广州市-天河区'],
    ['东莞市', '广东省-东莞市'],
    ['东莞市', '广东省-东莞市'],
    ['台湾省', '台湾省'],
    ['广东省', '广东省-广州市-荔湾区'],
  ] as const) {
    await app.tap(name)
    await app.tap('确认')
    await expect.poll(region).toBe(chosen)
    // A tap on the shown region opens the picker for the next round.
    await app.tap(chosen)
  }
})
