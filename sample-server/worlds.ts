import { domains } from './registry.ts'
import { World } from './world.ts'

const mostWorlds = 60
const defaultWorld = 'default'
const worlds = new Map<string, World>()

/** Who just looks around finds a life that is under way; a test begins with a clean sheet, unless it asks for this. */
export function liveIn(world: World): World {
  if (world.isLivedIn) return world
  world.isLivedIn = true
  for (const domain of domains) domain.seed?.(world)
  return world
}

export function worldNamed(name = defaultWorld): World {
  const world = worlds.get(name) ?? (name === defaultWorld ? liveIn(new World()) : new World())
  // Taking it out first keeps the map in order of last use.
  worlds.delete(name)
  worlds.set(name, world)
  if (worlds.size > mostWorlds) forgetWorld([...worlds.keys()].find(key => key !== defaultWorld))
  return world
}

export function forgetWorld(name = defaultWorld): void {
  worlds.get(name)?.end()
  worlds.delete(name)
}
