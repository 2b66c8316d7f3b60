import { areaName } from '@/kavero/utils/area-tree'
import type { AreaNode } from '@/records/address'

const municipalities = ['北京市', '天津市', '上海市', '重庆市', '北京', '天津', '上海', '重庆']
const autonomousRegions = ['内蒙古', '西藏', '新疆', '宁夏', '广西']
const provinces =
  '河北 山西 辽宁 吉林 黑龙江 江苏 浙江 安徽 福建 江西 山东 河南 湖北 湖南 广东 海南 四川 贵州 云南 陕西 甘肃 青海 台湾 香港 澳门'.split(' ')

// The leftmost start wins, then the shortest name.
const provinceName = /^[\u4e00-\u9fa5]{2,10}?(省|自治区|特别行政区)/
const cityName = /[\u4e00-\u9fa5]{2,10}?(市|盟|自治州|地区|地级市)/
const districtName = /[\u4e00-\u9fa5]{2,10}?(区|县|旗|市辖区|林区)/

const provinceKinds = /省|自治区|特别行政区/g
const cityKinds = /市|盟|自治州|地区|地级市/g
const districtKinds = /市|区|县|旗|林区/g

function findProvince(text: string): string {
  const short = [...municipalities, ...autonomousRegions].find(name => text.startsWith(name))
  const isWhole = (name: string): boolean => text.startsWith(name) && /^($|[\u4e00-\u9fa5])/.test(text.slice(name.length))
  return provinceName.exec(text)?.[0] ?? short ?? provinces.find(isWhole) ?? ''
}

interface KnownCity {
  city: AreaNode
  district?: AreaNode
  /** Where the text goes on after the name. */
  end: number
}

/** A city or district of the province whose name people write without its kind: "广东深圳南山区". */
function findKnownCity(rest: string, province: string, tree: AreaNode[]): KnownCity | undefined {
  const start = rest.search(/[\u4e00-\u9fa5]{2}/)
  const probe = /^[\u4e00-\u9fa5]{2,4}/.exec(rest.slice(start))?.[0]
  const bareProvince = province.replace(provinceKinds, '')
  const cities = tree.find(node => areaName(node).includes(bareProvince))?.children ?? []
  if (start < 0 || !probe) return undefined

  /** Where the name ends in the text, nothing when it doesn't stand there. */
  function endOf(node: AreaNode, kinds: RegExp): number | undefined {
    const bare = areaName(node).replace(kinds, '')
    const place = bare ? probe!.indexOf(bare) : -1
    if (place >= 0) return start + place + bare.length
    return areaName(node).includes(probe!) ? start + probe!.length : undefined
  }

  for (const city of cities) {
    const end = endOf(city, cityKinds)
    if (end !== undefined) return { city, end }
    for (const district of city.children ?? []) {
      const districtEnd = endOf(district, districtKinds)
      if (districtEnd !== undefined) return { city, district, end: districtEnd }
    }
  }
  return undefined
}

/**
 * Reads province, city and district from a written address and joins them with dashes: "湖北省-天门市".
 * With the region tree it also understands names without their kind.
 */
export function extractRegion(address: string, tree?: AreaNode[]): string {
  const text = address.replace(/\s/g, '')
  const province = findProvince(text)
  const rest = text.slice(province.length)

  const written = cityName.exec(rest)
  const known = written || !tree ? undefined : findKnownCity(rest, province, tree)
  let city = written?.[0] ?? (known && areaName(known.city))
  let district = known?.district && areaName(known.district)
  if (city) {
    const after = rest.slice(written ? written.index + written[0].length : known!.end)
    const next = districtName.exec(after)?.[0]
    // After a district of the tree, "…小区" is the name of a neighbourhood.
    if (next && (!district || known?.city.children?.some(node => areaName(node) === next))) district = next
  } else if (tree && ['北京', '天津', '上海', '重庆'].includes(province)) {
    city = province
  }
  if (district === '市辖区') district = ''
  return [province, ...[city, district].filter(Boolean)].join('-')
}
