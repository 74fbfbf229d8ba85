// All hunting grounds, and what the tables need to know of each.
import { type Places, places } from '../world/places'
import { first } from './first'
import type { Ground } from './Ground'
import { second } from './second'
import { third } from './third'

const all: readonly Ground[] = [...first, ...second, ...third]

export interface Placed extends Ground {
  places: Places
  /** The map to which its first gate leads back. */
  back: string
}

export const grounds: readonly Placed[] = all.map((ground, i) => ({
  ...ground,
  places: places[ground.picture],
  back: all[i - 1]?.map ?? 'm1011',
}))

/** Its gear's tier, from 1. */
export const tierOf = ({ from }: Ground): number => Math.ceil(from / 10)

/** Ids begin with the map's number: `102101` is the first monster of `m1021`, `102201` its boss. */
export const monsterId = ({ map }: Ground, index: number): string =>
  `${map.slice(1, -1)}1${String(index + 1).padStart(2, '0')}`
export const eliteId = (ground: Ground): string => monsterId(ground, 10)
/** The monsters that the boss calls to its side. */
export const calledId = (ground: Ground): string => monsterId(ground, 11)
export const bossId = ({ map }: Ground): string => `${map.slice(1, -1)}201`

/** Which of its monsters live on a place to hunt: the weakest near the entrance. */
export const kindAt = ({ monsters, places: { hunts } }: Placed, hunt: number): number =>
  Math.floor((hunt * monsters.length) / hunts.length)

/** The farther from the entrance a kind lives, the higher it is. */
export function levelOf(ground: Placed, kind: number): number {
  const { from, places } = ground
  const hunt = places.hunts.findIndex((_, hunt) => kindAt(ground, hunt) === kind)
  return from + Math.round((hunt / (places.hunts.length - 1)) * 8)
}

/** Things to gather have a 9 in front: `902101` grows on `m1021`, `902103` is a chest there. */
export const plantId = (ground: Ground): string => `9${monsterId(ground, 0).slice(1)}`
export const chestId = (ground: Ground): string => `9${monsterId(ground, 2).slice(1)}`
