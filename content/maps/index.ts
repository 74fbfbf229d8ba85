// Where the server puts monsters and things to collect. What is one of its kind stands in the design tables:
// townspeople in `NpcCfg`, gates in `MapTransferCfg`, where one arrives in `MapCfg`.

import { posts } from '../bosses/lairs'
import { soulSpawns } from '../cultivation/ringLands'
import { chestId, eliteId, grounds, kindAt, monsterId, type Placed, plantId } from '../grounds'
import { finds } from '../story/finds'
import { hunt, placesOf } from '../world/events'

export interface Spawn {
  map: string
  /** A row of `MonsterCfg` or `CollectCfg`. */
  template: string
  /** The middle of their ground, and how far from it they live, in cells. */
  x: number
  y: number
  radius: number
  count: number
  /** Seconds until a dead one is back. */
  back: number
}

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

/** Who and what lives on a hunting ground, at the places that its picture offers. */
function livesOn(ground: Placed): Spawn[] {
  const { map, elite, places } = ground
  const { hunts } = places
  const packs = hunts.map(([x, y, radius], hunt) =>
    pack(map, monsterId(ground, kindAt(ground, hunt)), x, y, radius, radius),
  )
  const strongest = places.elite ?? hunts.findLast((_, hunt) => kindAt(ground, hunt) === elite.kind)
  const [near, far, last] = [hunts[0], hunts[hunts.length >> 1], hunts.at(-1)]
  return [
    ...packs,
    ...(strongest ? [pack(map, eliteId(ground), strongest[0], strongest[1], 2, 1, 90)] : []),
    // tasks lead to the first ones: there are enough for friends
    ...[near, far].flatMap((at, i) =>
      at ? [pack(map, plantId(ground), at[0], at[1], at[2] + 3, i ? 2 : 8, 60)] : [],
    ),
    ...(last ? [pack(map, chestId(ground), ...last, 2, 180)] : []),
  ]
}

export const spawns: readonly Spawn[] = [
  ...placesOf(hunt).hunts.map(([x, y, radius]) => pack(hunt.map, hunt.chest, x, y, radius, 4, 40)),
  ...grounds.flatMap(livesOn),
  ...soulSpawns,
  ...posts.map(({ map, monster, at, back }) => pack(map, monster, ...at, 0, 1, back * 60)),
  ...Object.values(finds).map(({ map, id, at, count }) => pack(map, id, ...at, count, 20)),
  pack('m1021', 902102, 100, 78, 12, 6, 90),
  pack('m3011', 301101, 30, 45, 6, 8, 0),
  pack('m3011', 301102, 17, 33, 6, 7, 0),
  pack('m3011', 301102, 43, 32, 6, 7, 0),
  pack('m3011', 301201, 30, 14, 0, 1, 0),
]
