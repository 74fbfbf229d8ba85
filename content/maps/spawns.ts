// Where the server puts monsters and things to collect. The places of people, gates and arrivals are in the design
// tables: in `NpcCfg`, `MapTransferCfg` and `MapCfg`.

import { posts } from '../bosses/lairs'
import { soulSpawns } from '../cultivation/ringLands'
import {
  chestId,
  eliteHome,
  eliteId,
  grounds,
  kindAt,
  monsterId,
  type PlacedGround,
  plantId,
} from '../grounds'
import { finds } from '../story/finds'
import { placesOf, treasureHunt } from '../world/events'

export interface Spawn {
  map: string
  /** A row of `MonsterCfg` or `CollectCfg`. */
  template: string
  /** The middle of the ground on which they appear, and its radius, in cells. */
  x: number
  y: number
  radius: number
  count: number
  /** Seconds until a killed or collected one respawns; with 0 it never does. */
  back: number
}

/** A place by its middle and its radius, in cells. */
type Place = readonly [x: number, y: number, radius: number]

/** Monsters or things to collect at one place. Without `back` they respawn after 12 seconds. */
const spawn = (
  map: string,
  template: number | string,
  [x, y, radius]: Place,
  { count, back = 12 }: { count: number; back?: number },
): Spawn => ({ map, template: String(template), x, y, radius, count, back })

/** The monsters, plants and the chest of a hunting ground, at the places that its landscape offers. */
function spawnsOn(ground: PlacedGround): Spawn[] {
  const { map } = ground
  const { hunts } = ground.places
  const monsters = hunts.map((place, hunt) => {
    const [, , radius] = place
    // larger places have more monsters
    return spawn(map, monsterId(ground, kindAt(ground, hunt)), place, { count: radius })
  })
  const home = eliteHome(ground)
  const plants = [
    // tasks lead to the first plants: there are enough of them for friends who play together
    { place: hunts[0], count: 8 },
    { place: hunts[Math.floor(hunts.length / 2)], count: 2 },
  ]
  const last = hunts.at(-1)
  return [
    ...monsters,
    ...(home ? [spawn(map, eliteId(ground), [home[0], home[1], 2], { count: 1, back: 90 })] : []),
    ...plants.flatMap(({ place, count }) => {
      if (!place) return []
      const [x, y, radius] = place
      // a little further out than the monsters
      return [spawn(map, plantId(ground), [x, y, radius + 3], { count, back: 60 })]
    }),
    ...(last ? [spawn(map, chestId(ground), last, { count: 2, back: 180 })] : []),
  ]
}

export const spawns: readonly Spawn[] = [
  ...placesOf(treasureHunt).hunts.map(place =>
    spawn(treasureHunt.map, treasureHunt.chest, place, { count: 4, back: 40 }),
  ),
  ...grounds.flatMap(spawnsOn),
  ...soulSpawns,
  ...posts.map(({ map, monster, at, back: minutes }) =>
    spawn(map, monster, [...at, 0], { count: 1, back: minutes * 60 }),
  ),
  ...Object.values(finds).map(({ map, id, at, count }) => spawn(map, id, at, { count, back: 20 })),
  // iron ore on 落霞原
  spawn('m1021', 902102, [100, 78, 12], { count: 6, back: 90 }),
  // the skeletons, spiders and the boss of the cave 幽冥洞, who don't respawn
  spawn('m3011', 301101, [30, 45, 6], { count: 8, back: 0 }),
  spawn('m3011', 301102, [17, 33, 6], { count: 7, back: 0 }),
  spawn('m3011', 301102, [43, 32, 6], { count: 7, back: 0 }),
  spawn('m3011', 301201, [30, 14, 0], { count: 1, back: 0 }),
]
