// Where the server puts monsters and things to collect. What is one of its kind stands in the design tables:
// townspeople in `NpcCfg`, gates in `MapTransferCfg`, where one arrives in `MapCfg`.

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
  template: number,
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
  // wolves by the road, imps round the lake
  pack('m1021', 102101, 72, 27, 8, 9),
  pack('m1021', 102101, 55, 36, 7, 7),
  pack('m1021', 102102, 62, 50, 7, 7),
  pack('m1021', 102102, 20, 46, 7, 7),
  pack('m1021', 102103, 86, 58, 7, 7),
  pack('m1021', 102104, 108, 56, 8, 8),
  pack('m1021', 102104, 114, 32, 7, 6),
  pack('m1021', 102105, 32, 108, 8, 9),
  pack('m1021', 102106, 52, 106, 7, 6),
  pack('m1021', 102106, 84, 92, 6, 5),
  pack('m1021', 102107, 106, 110, 10, 12),
  pack('m1021', 102201, 110, 125, 0, 1, 300),
  pack('m1021', 902101, 60, 58, 10, 6, 60),
  pack('m1021', 902101, 40, 80, 10, 6, 60),
  pack('m1021', 902102, 100, 70, 12, 6, 90),
  pack('m1021', 902103, 110, 118, 8, 2, 180),
  pack('m3011', 301101, 30, 42, 6, 8, 0),
  pack('m3011', 301102, 17, 33, 6, 7, 0),
  pack('m3011', 301102, 43, 32, 6, 7, 0),
  pack('m3011', 301201, 30, 14, 0, 1, 0),
]
