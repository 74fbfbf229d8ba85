import type { Magic } from '../../world/force'
import type { Player } from '../../world/Player'

/** Attributes that a game master has given to a player until he leaves the world. */
export const attributesFromGameMaster = new WeakMap<Player, readonly Magic[]>()
