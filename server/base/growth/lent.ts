import type { Magic } from '../../world/force'
import type { Player } from '../../world/Player'

/** Strength that a game master has given for as long as the player stays in the world. */
export const lent = new WeakMap<Player, readonly Magic[]>()
