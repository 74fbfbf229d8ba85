import type { Picture } from '../world/places'
import type { Way } from './ways'

interface Kind {
  name: string
  figure: number
  way: Way
}

interface Person {
  name: string
  title: string
  figure: number
  says: string
  /** What one can ask for; each can bring one home. */
  offers: 'heal' | 'store' | 'sell'
}

/** Where one hunts for ten levels. What it needs of its map stands in `places.ts`. */
export interface Ground {
  map: string
  name: string
  /** The first of its ten levels. */
  from: number
  picture: Picture
  /** From the weakest, near the entrance, to the strongest. */
  monsters: Kind[]
  /** One that is much stronger than the others of its kind, and has more with it. */
  elite: { name: string; kind: number }
  boss: {
    name: string
    figure: number
    /** By its tier. */
    way: (tier: number) => Way
    /** How its gear is called. */
    gear: string
  }
  /** What one can gather there. */
  grows: { name: string; figure: number }
  people: Person[]
}
