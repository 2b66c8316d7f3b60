import { areaName } from '@/kavero/utils/area-tree'
import type { AreaNode } from '@/records/address'
import type { ServerNumber } from '@/records/reply'
import { beginsAsStreet, extractRegion } from './extract-region'
import { findAreaIds, type RegionMatch } from './find-area-ids'

/** Nodes of the tree, from a province downwards. */
type Path = AreaNode[]

const kindOfName = /(省|市|盟|地区|特别行政区|(壮族|回族|维吾尔)?自治区)$/

/** What a text may name next: one level may be left out, as in "深圳市南山区" and "北京市朝阳区". */
function pathsBelow(path: Path, tree: AreaNode[]): Path[] {
  const nodes = path.length ? (path.at(-1)!.children ?? []) : tree
  return nodes.flatMap(node => [[...path, node], ...(node.children ?? []).map(child => [...path, node, child])])
}

/** Where the path's last name stands in the text. Names that could be any word ("西区", "南京") count only at its start. */
function mentionOf(path: Path, text: string, withShortNames: boolean) {
  const name = areaName(path.at(-1)!)
  const start = name ? text.indexOf(name) : -1
  if (start === 0 || (start > 0 && name.length > 2)) return { path, start, end: start + name.length }
  const short = name.replace(kindOfName, '')
  const isShort = path.length < 3 && short.length > 1 && text.startsWith(short) && !beginsAsStreet(text.slice(short.length))
  return withShortNames && isShort ? { path, start: 0, end: short.length } : []
}

/** Follows the names that the tree knows through the text: the leftmost wins, then the longest. */
function followNames(text: string, tree: AreaNode[], withShortNames: boolean, path: Path = []): Path {
  const mentions = pathsBelow(path, tree).flatMap(next => mentionOf(next, text, withShortNames))
  const [first, second] = mentions.sort((one, other) => one.start - other.start || other.end - one.end)
  const isUnclear = first?.path.length === 3 && second?.path.length === 3 && second.start === first.start && second.end === first.end
  return first && !isUnclear ? followNames(text.slice(first.end), tree, withShortNames, first.path) : path
}

/**
 * The region of a written address. Names that the tree knows come first, so that "…6号超市" is no city; what only looks like a
 * region is the answer where the tree knows no better. `area_text` is empty when the text tells nothing.
 */
export function readRegion(address: string, tree: AreaNode[]): RegionMatch {
  const text = address.replace(/\s/g, '')
  const lookUp = (area_text: string): RegionMatch => findAreaIds(area_text, tree)
  const known = (withShortNames: boolean) => lookUp(followNames(text, tree, withShortNames).map(areaName).join('-'))

  const byNames = known(true)
  const byFullNames = known(false)
  const guessed = lookUp(extractRegion(text, tree))
  // A township of the same name in another city is no answer where the text says which city it means.
  const mayLieIn = (city: ServerNumber): boolean => !byNames.city_id || city === byNames.city_id
  const whole = [byNames, byFullNames, guessed].find(({ area_id, city_id }) => area_id && mayLieIn(city_id))
  if (whole || guessed.city_id) return whole ?? guessed
  return byFullNames.province_id ? byFullNames : lookUp(extractRegion(text))
}
