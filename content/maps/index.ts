// Where the server puts monsters and things to collect. What is one of its kind stands in the design tables:
// townspeople in `NpcCfg`, gates in `MapTransferCfg`, where one arrives in `MapCfg`.

import { bossId, grounds, kindAt, monsterId } from '../grounds'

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

export const spawns: readonly Spawn[] = [
  ...grounds.flatMap(ground => {
    const { map, places } = ground
    const [x, y] = places.boss
    return [
      ...places.hunts.map(([x, y, radius], hunt) =>
        pack(map, monsterId(ground, kindAt(ground, hunt)), x, y, radius, radius),
      ),
      pack(map, bossId(ground), x, y, 0, 1, 300),
    ]
  }),
  pack('m1021', 902101, 60, 58, 10, 6, 60),
  pack('m1021', 902101, 40, 80, 10, 6, 60),
  pack('m1021', 902102, 100, 70, 12, 6, 90),
  pack('m1021', 902103, 110, 118, 8, 2, 180),
  pack('m3011', 301101, 30, 42, 6, 8, 0),
  pack('m3011', 301102, 17, 33, 6, 7, 0),
  pack('m3011', 301102, 43, 32, 6, 7, 0),
  pack('m3011', 301201, 30, 14, 0, 1, 0),
]
