/*
 * Checks that the place search and the geocoder agree: a place found by the one must lie in the
 * region that the other names for its position. The services are called directly, without HTTP.
 */
import { expect, test } from 'vitest'
import { answerMapService } from './services.ts'

interface Found {
  data: { title: string; address: string; location: { lat: number; lng: number } }[]
}
interface Located {
  /**
   * A missing city is an empty array here, not an empty text, as the cases for 上海市 and 天门市 expect.
   */
  regeocode: { addressComponent: { province: string; city: string | []; district: string } }
}

const ask = (path: string, fields: Record<string, string>) => answerMapService(path, new URLSearchParams(fields))

test.each([
  ['海岸城', '海岸城购物中心', ['广东省', '深圳市', '南山区']],
  ['成都春熙路', '春熙路步行街', ['四川省', '成都市', '锦江区']],
  ['陆家嘴', '陆家嘴中心绿地', ['上海市', [], '浦东新区']],
  ['天门市人民医院', '天门市人民医院', ['湖北省', [], '天门市']],
])('who looks for %s in Shenzhen finds %s, which lies where the geocoder says', (keyword, title, region) => {
  // The 1 at the end of the boundary lets the search go beyond the radius of 1000, which the
  // places in other cities need; the test below sends 0 and gets nothing.
  const { data } = ask('/ws/place/v1/search', { keyword, boundary: 'nearby(22.54,113.94,1000,1)' }) as Found
  expect(data[0]?.title).toBe(title)
  const { lat, lng } = data[0]!.location
  const { addressComponent } = (ask('/v3/geocode/regeo', { location: `${lng},${lat}` }) as Located).regeocode
  expect([addressComponent.province, addressComponent.city, addressComponent.district]).toEqual(region)
})

test('a search that must stay near finds nothing far away', () => {
  expect(ask('/ws/place/v1/search', { keyword: '外滩', boundary: 'nearby(22.54,113.94,1000,0)' })).toMatchObject({ status: 0, data: [] })
})
