// What others can change as often as they like, and what a client may answer by itself.
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { Pace } from './Pace'
import { perGame } from './perGame'
import { Refusal } from './Refusal'

/** Says all there is of something, as it is now. */
type Tell = (player: Player) => void

const paces = new WeakMap<Player, Map<Tell, Pace>>()
const waiting = perGame(() => new Map<Player, Set<Tell>>())

/** Tells a few times at once, and then once a second: what has changed meanwhile is in the last one. */
export function tellLatest(player: Player, tell: Tell): void {
  const { game } = player
  const own = paces.get(player) ?? new Map<Tell, Pace>()
  paces.set(player, own)
  const pace = own.get(tell) ?? new Pace(1, 5, () => game.now())
  own.set(tell, pace)
  if (pace.take()) tell(player)
  else waiting(game).set(player, (waiting(game).get(player) ?? new Set()).add(tell))
}

const questions = new WeakMap<Player, Pace>()

/** Whether a player may ask others something again: their clients often answer by themselves, no faster than this. */
export function mayAsk(player: Player): boolean {
  const pace = questions.get(player) ?? new Pace(1 / 3, 6, () => player.game.now())
  questions.set(player, pace)
  return pace.take()
}
export function needPace(player: Player): void {
  if (!mayAsk(player)) throw new Refusal('e_busy')
}

export default feature({
  everySecond(game) {
    const due = [...waiting(game)]
    waiting(game).clear()
    for (const [player, tells] of due) for (const tell of tells) tellLatest(player, tell)
  },
})
