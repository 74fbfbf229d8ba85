// What the story has one look for: it lies where somebody else would rather keep it.
import { places } from '../world/places'

interface Find {
  /** A row of `CollectCfg`. */
  id: string
  map: string
  name: string
  figure: number
  /** The middle of where it lies, how far from there, and how many there are. */
  at: readonly [x: number, y: number, radius: number]
  count: number
}

const fire = 604104
const household = 604108

/** The hunting place of that number: the monsters who live there come along. */
const among = (picture: keyof typeof places, hunt: number): Find['at'] =>
  places[picture].hunts[hunt] ?? [0, 0, 0]

export const finds = {
  loot: {
    id: '902111',
    map: 'm1021',
    name: '被偷的家什',
    figure: household,
    at: among('meadow', 2),
    count: 8,
  },
  embers: { id: '903111', map: 'm1031', name: '没凉的火堆', figure: fire, at: among('forest', 8), count: 4 },
  pots: { id: '904111', map: 'm1041', name: '被抢的铁锅', figure: household, at: among('cave', 0), count: 6 },
} satisfies Record<string, Find>
