// Where the server puts monsters and things to collect. What exists only once stands in the design tables:
// townspeople in `NpcCfg`, gates in `MapTransferCfg`, the point of arrival in `MapCfg`.

import { posts } from '../bosses/lairs'
import { soulSpawns } from '../cultivation/ringLands'
import { chestId, eliteId, grounds, kindAt, monsterId, type PlacedGround, plantId } from '../grounds'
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
  /** Seconds until a killed or collected one respawns. */
  back: number
}

/** A spawn from its columns, in the order of the fields of `Spawn`. */
const pack = (
  map: string,
  template: number | string,
  x: number,
  y: number,
  radius: number,
  count: number,
  back = 12,
): Spawn => ({
  map,
  template: String(template),
  x,
  y,
  radius,
  count,
  back,
})

/** The monsters, plants and the chest of a hunting ground, at the places that its landscape offers. */
function spawnsOn(ground: PlacedGround): Spawn[] {
  const { map, elite, places } = ground
  const { hunts } = places
  const packs = hunts.map(([x, y, radius], hunt) =>
    pack(map, monsterId(ground, kindAt(ground, hunt)), x, y, radius, radius),
  )
  const strongest = places.elite ?? hunts.findLast((_, hunt) => kindAt(ground, hunt) === elite.monster)
  const plants = [
    // tasks lead to the first plants: there are enough of them for friends who play together
    { place: hunts[0], count: 8 },
    { place: hunts[hunts.length >> 1], count: 2 },
  ]
  const last = hunts.at(-1)
  return [
    ...packs,
    ...(strongest ? [pack(map, eliteId(ground), strongest[0], strongest[1], 2, 1, 90)] : []),
    ...plants.flatMap(({ place, count }) =>
      place ? [pack(map, plantId(ground), place[0], place[1], place[2] + 3, count, 60)] : [],
    ),
    ...(last ? [pack(map, chestId(ground), ...last, 2, 180)] : []),
  ]
}

export const spawns: readonly Spawn[] = [
  ...placesOf(treasureHunt).hunts.map(([x, y, radius]) =>
    pack(treasureHunt.map, treasureHunt.chest, x, y, radius, 4, 40),
  ),
  ...grounds.flatMap(spawnsOn),
  ...soulSpawns,
  ...posts.map(({ map, monster, at, back }) => pack(map, monster, ...at, 0, 1, back * 60)),
  ...Object.values(finds).map(({ map, id, at, count }) => pack(map, id, ...at, count, 20)),
  // iron ore on 落霞原
  pack('m1021', 902102, 100, 78, 12, 6, 90),
  // the skeletons, spiders and the boss of the cave 幽冥洞, who don't respawn
  pack('m3011', 301101, 30, 45, 6, 8, 0),
  pack('m3011', 301102, 17, 33, 6, 7, 0),
  pack('m3011', 301102, 43, 32, 6, 7, 0),
  pack('m3011', 301201, 30, 14, 0, 1, 0),
]
