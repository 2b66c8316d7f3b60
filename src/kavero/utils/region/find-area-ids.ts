import { areaId, areaName } from '@/kavero/utils/area-tree'
import type { AreaNode } from '@/records/address'
import type { ServerNumber } from '@/records/reply'

export interface RegionMatch {
  /** Empty for each level that wasn't found. */
  province_id: ServerNumber
  city_id: ServerNumber
  area_id: ServerNumber
  /** The names, joined by dashes. */
  area_text: string
}

export const noRegion: RegionMatch = { province_id: '', city_id: '', area_id: '', area_text: '' }

type Path = [province?: AreaNode, city?: AreaNode, district?: AreaNode]

const countyCities = new Set(
  '天门市 仙桃市 潜江市 神农架林区 济源市 儋州市 石河子市 阿拉尔市 图木舒克市 五家渠市 北屯市 铁门关市 双河市 可克达拉市 昆玉市 胡杨河市 新星市 五大连池市'.split(' '),
)
const isCountyLevel = (name: string): boolean => countyCities.has(name) || /^[^-]{2,3}[市州]$/.test(name)

/** The node of a province that holds the counties without a city. */
const isDirect = (city: AreaNode): boolean => areaName(city).includes('直辖') || areaName(city) === '省辖市'

function findNode(nodes: AreaNode[] | undefined, name: string): AreaNode | undefined {
  if (!name || !nodes) return undefined
  return (
    nodes.find(node => [node.label, node.name, String(node.value)].includes(name)) ??
    nodes.find(node => node.label?.includes(name) || node.name?.includes(name))
  )
}

function findDirectly(tree: AreaNode[], [provinceName, cityName, districtName]: string[]): Path {
  const province = provinceName ? findNode(tree, provinceName) : tree.find(({ children }) => findNode(children, cityName!))
  const city = findNode(province?.children, cityName!)
  return [province, city, findNode(city?.children, districtName!)]
}

/** Finds a county-level city, and a district of a city that is a province itself. */
function findBelowProvince(tree: AreaNode[], province: AreaNode | undefined, name: string): Path | undefined {
  for (const direct of [true, false]) {
    for (const within of province ? [province] : tree) {
      for (const city of within.children ?? []) {
        const district = isDirect(city) === direct ? findNode(city.children, name) : undefined
        if (district) return [within, city, district]
      }
    }
  }
  return undefined
}

/** Looks up a region text such as "广东省-深圳市-南山区" in the region tree. */
export function findAreaIds(text: string, tree: AreaNode[]): RegionMatch {
  const [provinceName = '', cityName = '', districtName = ''] = text.split('-').map(part => part.trim())
  let [province, city, district] = findDirectly(tree, [provinceName, cityName, districtName])

  if (!city && (districtName || isCountyLevel(cityName))) {
    const isProvinceAgain = ['', provinceName, provinceName.replace(/(省|自治区|特别行政区|市)$/, '')].includes(cityName)
    if (isProvinceAgain || isCountyLevel(cityName)) {
      // A county-level city has no districts: what the text names after it could only be found in another city.
      const found = findBelowProvince(tree, province, (isProvinceAgain && districtName) || cityName)
      if (found) [province, city, district] = found
    }
  }

  // A city's district that is called "…市" may be a county-level city with a place of its own in the tree.
  if (province && city && district && !areaName(city).includes('直辖') && areaName(district).endsWith('市')) {
    for (const direct of province.children?.filter(node => areaName(node).includes('直辖')) ?? []) {
      const own = findNode(direct.children, areaName(district))
      if (!own) continue
      ;[city, district] = [direct, own]
      break
    }
  }

  const named = [province, areaName(city ?? {}) === '省直辖县级行政区划' ? undefined : city, district]
  return {
    province_id: province ? areaId(province) : '',
    city_id: city ? areaId(city) : '',
    area_id: district ? areaId(district) : '',
    area_text: province && district ? named.flatMap(node => (node ? areaName(node) : [])).join('-') : text,
  }
}
