// The type of a hunting ground.
import type { Picture } from '../world/places'
import type { Way } from './ways'

/** A kind of monster. */
interface Kind {
  name: string
  /** The model of the figure, as in the column `resId` of `MonsterCfg`. */
  figure: number
  /** How it fights. */
  way: Way
}

/** Somebody in the camp. */
interface Person {
  name: string
  /** The title on the plate over his head. */
  title: string
  figure: number
  /** The greeting in his window. */
  says: string
  /** The service in his window. Everybody can also bring players back to town. */
  offers: 'heal' | 'store' | 'sell'
}

/** A map on which players hunt for ten levels. `content/world/places.ts` has the cells of its picture. */
export interface Ground {
  map: string
  name: string
  /** The lowest of its ten levels. */
  from: number
  picture: Picture
  /** The kinds of monsters, from the weakest, near the entrance, to the strongest. */
  monsters: Kind[]
  /**
   * A monster that is much stronger than others of its kind, and drops more. `monster` is the index of that kind in
   * `monsters`.
   */
  elite: { name: string; monster: number }
  boss: {
    name: string
    figure: number
    /** How it fights, by the tier of the ground. */
    way: (tier: number) => Way
    /** The beginning of the names of its equipment. */
    gear: string
  }
  /** The plants or stones that players collect there. */
  grows: { name: string; figure: number }
  people: Person[]
}
