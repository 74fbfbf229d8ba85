// Limits how often a player gets updates that other players cause, and how often he can send requests to others.
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { pacePerPlayer } from './Pace'
import { perGame } from './perGame'
import { Refusal } from './Refusal'

/** How many updates of one kind a player gets. */
const UPDATES = { perSecond: 1, atOnce: 5 }

/** Sends a player the complete current state of something. */
type Tell = (player: Player) => void

const paces = new WeakMap<Tell, (player: Player) => boolean>()
/** The updates that had to wait. */
const waiting = perGame(() => new Map<Player, Set<Tell>>())

/**
 * Sends an update, a few at once and then one a second. Since each contains the whole state, the last one is enough.
 */
export function tellLatest(player: Player, tell: Tell): void {
  const takePace = paces.get(tell) ?? pacePerPlayer(UPDATES)
  paces.set(tell, takePace)
  const updates = waiting(player.game)
  if (takePace(player)) tell(player)
  else updates.set(player, (updates.get(player) ?? new Set()).add(tell))
}

/**
 * Whether a player may send another request to other players. Clients that answer automatically aren't faster than
 * this.
 */
export const mayAsk = pacePerPlayer({ perSecond: 1 / 3, atOnce: 6 })
/** Refuses a player who has sent too many requests to others. */
export function needPace(player: Player): void {
  if (!mayAsk(player)) throw new Refusal('e_busy')
}

export default feature({
  everySecond(game) {
    const due = [...waiting(game)]
    waiting(game).clear()
    for (const [player, updates] of due) for (const tell of updates) tellLatest(player, tell)
  },
})
