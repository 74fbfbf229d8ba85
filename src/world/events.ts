// Events about the map and the figures on it, with what each carries.
import type { ATT } from '../config/ATT'

declare module '../core/events' {
  interface Events {
    /** A dead figure has been revived. */
    CRITTER_RELIVE: [id: string]
    /** An item lies on the ground that can be picked up. */
    DROP_ITEM_ADDED: [id: string]
    /**
     * The player's figure is about to leave its place, by a step or by a journey to another map. The server receives
     * requests that are sent now before it learns of that.
     */
    SELF_LEAVES: []
    /** The player has gained or lost this amount of a currency. */
    FLY_MONEY: [att: ATT, amount: number]
  }
}
