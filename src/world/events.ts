// What the events carry that tell of the map and those on it.
import type { ATT } from '../config/ATT'

declare module '../core/events' {
  interface Events {
    CRITTER_RELIVE: [id: string]
    /** Something is there to be picked up. */
    DROP_ITEM_ADDED: [id: string]
    FLY_MONEY: [att: ATT, amount: number]
  }
}
