import { areaList } from '@vant/area-data'
import centres from './district-centres.json' with { type: 'json' }

export interface RegionNode {
  label: string
  value: number
}

/** What "address.area" answers with: cities by the place of their province, districts by the places of both. */
interface RegionLists {
  provinceData: RegionNode[]
  cityData: RegionNode[][]
  areaData: RegionNode[][][]
}

export interface District {
  code: string
  province: string
  /** As the region tree has it: "市辖区" in Beijing, "省直辖县级行政区划" for a county that belongs to no city. */
  city: string
  name: string
  /** Missing where nobody has measured the district: it can be chosen, but not found on the map. */
  longitude?: number
  latitude?: number
}

/** Some ids are older than the rest, which are the codes of the national division. */
const oldIds: Record<string, number> = { 440000: 1, 440300: 11, 440305: 111, 440304: 112 }

const cityNames: Record<string, string> = {
  省直辖县: '省直辖县级行政区划',
  北京市: '市辖区',
  天津市: '市辖区',
  上海市: '市辖区',
  重庆市: '市辖区',
}

const nodesOf = (names: Record<string, string>, within = ''): [code: string, node: RegionNode][] =>
  Object.entries(names)
    .filter(([code, name]) => code.startsWith(within) && name !== '其它区')
    .map(([code, name]) => [code, { label: name, value: oldIds[code] ?? Number(code) }])

function buildRegions(): { lists: RegionLists; districts: District[] } {
  const lists: RegionLists = { provinceData: [], cityData: [], areaData: [] }
  const districts: District[] = []
  const measured = centres as unknown as Record<string, Record<string, [longitude: number, latitude: number]>>
  for (const [provinceCode, province] of nodesOf(areaList.province_list)) {
    const cities = nodesOf(areaList.city_list, provinceCode.slice(0, 2))
    lists.provinceData.push(province)
    lists.cityData.push(cities.map(([, city]) => ({ ...city, label: cityNames[city.label] ?? city.label })))
    lists.areaData.push(
      cities.map(([cityCode], place) => {
        const nodes = nodesOf(areaList.county_list, cityCode.slice(0, 4))
        for (const [code, { label: name }] of nodes) {
          const [longitude, latitude] = measured[code.slice(0, 4)]?.[code.slice(4)] ?? []
          districts.push({ code, province: province.label, city: lists.cityData.at(-1)![place]!.label, name, longitude, latitude })
        }
        return nodes.map(([, node]) => node)
      }),
    )
  }
  return { lists, districts }
}

export const { lists: regionLists, districts } = buildRegions()
