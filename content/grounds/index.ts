// All hunting grounds in the order of their levels, with the ids and levels of their monsters.
import { type Places, places } from '../world/places'
import { first } from './first'
import type { Ground } from './Ground'
import { second } from './second'
import { third } from './third'

const all: readonly Ground[] = [...first, ...second, ...third]

/** A hunting ground with the cells of its picture. */
export interface PlacedGround extends Ground {
  places: Places
  /** The map to which its first gate leads: the ground before it, or the town. */
  back: string
}

const TOWN = 'm1011'

/** All hunting grounds, from the easiest to the hardest. */
export const grounds: readonly PlacedGround[] = all.map((ground, i) => ({
  ...ground,
  places: places[ground.picture],
  back: all[i - 1]?.map ?? TOWN,
}))

/** The tier of the equipment that is found there, from 1. */
export const tierOf = ({ from }: Ground): number => Math.ceil(from / 10)

/** The places of elites and called monsters among the ids of a map's monsters: after all ordinary kinds. */
const ELITE = 10
const CALLED = 11

/**
 * The id of a kind of monsters. Ids begin with the map's number without its last digit: `102101` is the first monster of
 * `m1021`, `102201` its boss.
 */
export const monsterId = ({ map }: Ground, kind: number): string =>
  `${map.slice(1, -1)}1${String(kind + 1).padStart(2, '0')}`
export const eliteId = (ground: Ground): string => monsterId(ground, ELITE)
/** The id of the monsters that the boss calls for help. */
export const calledId = (ground: Ground): string => monsterId(ground, CALLED)
/** The id of the boss of a ground. */
export const bossId = ({ map }: Ground): string => `${map.slice(1, -1)}201`

/**
 * The kind of monsters on a hunting place, as an index of `monsters`: the weakest ones live near the entrance. `hunt` is
 * the index of the place in `hunts`.
 */
export const kindAt = ({ monsters, places: { hunts } }: PlacedGround, hunt: number): number =>
  Math.floor((hunt * monsters.length) / hunts.length)

/** Where a ground's elite lives: without a place of its own, at the last one of its kind. */
export const eliteHome = (ground: PlacedGround) =>
  ground.places.elite ??
  ground.places.hunts.findLast((_, hunt) => kindAt(ground, hunt) === ground.elite.monster)

/**
 * The level of a kind of monsters. It rises with the distance from the entrance, by up to 8: the boss alone has the
 * highest of the ground's ten levels.
 */
export function levelOf(ground: PlacedGround, kind: number): number {
  const { hunts } = ground.places
  const firstPlace = hunts.findIndex((_, hunt) => kindAt(ground, hunt) === kind)
  return ground.from + Math.round((firstPlace / (hunts.length - 1)) * 8)
}

/** The level of the ground's boss: the highest of its ten levels. */
export const bossLevelOf = ({ from }: Ground): number => from + 9

/** The id of the plant. Ids of things to collect begin with 9: `902101` is the plant on `m1021`, `902103` the chest. */
export const plantId = (ground: Ground): string => `9${monsterId(ground, 0).slice(1)}`
export const chestId = (ground: Ground): string => `9${monsterId(ground, 2).slice(1)}`
