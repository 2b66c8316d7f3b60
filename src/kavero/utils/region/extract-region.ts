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
const kindAtEnd = /^(..+?)(市|盟|地区|林区|新区|区|县|旗)$/

/** "朝阳路" and "南京东路" say nothing about the region that they lie in; "路南区" is no street. */
export const beginsAsStreet = (afterName: string): boolean => /^([东南西北中]?[一二三四五六七八九十]?路|大?街|大道)(?!.区)/.test(afterName)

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

const isAutonomous = (node: AreaNode): boolean => /自治[州县旗]$/.test(areaName(node))

/** Where the name that begins at `start` ends, 0 when it is another one. People leave out its kind, and write "红河" for "红河哈尼族彝族自治州". */
function endOfName(node: AreaNode, text: string, start: number): number {
  const name = areaName(node)
  const shorter = isAutonomous(node) ? [...name].map((_, cut) => name.slice(0, -cut)) : [name.replace(kindAtEnd, '$1')]
  const written = [name, ...shorter].find(word => word.length > 1 && text.startsWith(word, start))
  return written && !beginsAsStreet(text.slice(start + written.length)) ? start + written.length : 0
}

/** The city or district that follows the province at once: "广东深圳南山区". Names further on may be those of streets. */
function findKnownCity(rest: string, province: string, tree: AreaNode[]): KnownCity | undefined {
  const bareProvince = province.replace(provinceKinds, '')
  const cities = (bareProvince && tree.find(node => areaName(node).includes(bareProvince))?.children) || []
  const start = rest.search(/[\u4e00-\u9fa5\w]/)
  const found = cities.flatMap((city): KnownCity[] => {
    const end = endOfName(city, rest, start)
    const below = end && isAutonomous(city) ? end + Number(rest[end] === '州') : start
    const districts = (city.children ?? []).map(district => ({
      city,
      district,
      end: endOfName(district, rest, start) || endOfName(district, rest, below),
    }))
    // "大理" is rather the city of that name than the whole prefecture.
    return /[州县]$/.test(areaName(city)) ? [...districts, { city, end }] : [{ city, end }, ...districts]
  })
  const [first, second] = found.filter(({ end }) => end).sort((one, other) => other.end - one.end)
  const isUnclear = first?.district && second?.district && second.end === first.end && second.city !== first.city
  return isUnclear ? undefined : first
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
