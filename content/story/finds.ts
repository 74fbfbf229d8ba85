// Things that the main task asks the player to find. They lie among monsters.
import { places } from '../world/places'

interface Find {
  /** A row of `CollectCfg`. */
  id: string
  map: string
  name: string
  figure: number
  /** The centre and the radius of the area where they lie, in cells. */
  at: readonly [x: number, y: number, radius: number]
  count: number
}

const CAMP_FIRE = 604104
const HOUSEHOLD_GOODS = 604108

/** A hunting place of a landscape, by its index. */
const huntingPlace = (landscape: keyof typeof places, hunt: number): Find['at'] =>
  places[landscape].hunts[hunt] ?? [0, 0, 0]

export const finds = {
  loot: {
    id: '902111',
    map: 'm1021',
    name: '被偷的家什',
    figure: HOUSEHOLD_GOODS,
    at: huntingPlace('meadow', 2),
    count: 8,
  },
  embers: {
    id: '903111',
    map: 'm1031',
    name: '没凉的火堆',
    figure: CAMP_FIRE,
    at: huntingPlace('forest', 8),
    count: 4,
  },
  pots: {
    id: '904111',
    map: 'm1041',
    name: '被抢的铁锅',
    figure: HOUSEHOLD_GOODS,
    at: huntingPlace('cave', 0),
    count: 6,
  },
} satisfies Record<string, Find>
