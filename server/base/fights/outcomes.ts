// Results of fights and games, sent to the players who took part.
import type { Body, ReplyOf } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../feature'
import type { Link } from '../../Link'
import type { Player } from '../../world/Player'
import type { Region } from '../../world/Region'
import { type Share, summed } from '../goods/bag'
import { type Letter, sendMail } from '../goods/mail'
import { PATIENCE } from '../patience'
import { perGame } from '../perGame'
import { codeOf } from '../Refusal'

/** A result that is sent again if the player reconnects. */
interface Outcome {
  until: number
  /** The connection that has received it already. */
  sentOver: Link | undefined
  /** The region outside of which it no longer concerns the player; `undefined` if it does everywhere. */
  region: Region | undefined
  tell(player: Player): void
}
const outcomes = perGame(() => new Map<string, Outcome>())

/**
 * Sends a player his result. If his connection is broken just now, he gets it when he is back; with a region, only if
 * he is still there.
 */
export function sendOutcome<I extends ProtoId>(
  player: Player,
  id: I,
  body?: Body<NonNullable<ReplyOf<I>>>,
  region?: Region,
): void {
  const tell = (to: Player) => to.send(id, body)
  tell(player)
  const until = player.game.now() + PATIENCE
  outcomes(player.game).set(player.id, { until, sentOver: player.link, region, tell })
}

/** A result that is only a text, by its row of `ErrorCfg`. */
export const textOutcome = (text: string, ...param: (string | number)[]) =>
  [ProtoId.S_9, { errorNum: codeOf(text), param: param.map(String) }] as const

/** The results that the client's window of prizes knows. */
const WON = 1
const LOST = 2

/** The letter that brings a prize. */
export type Prize = Letter & { things: readonly Share[] }
/** Shows a player his prize. The items themselves come by mail. */
export function showPrize(player: Player, isWon: boolean, { things }: Prize, region?: Region): void {
  const items = summed(things).map(([id, count]) => ({ id, count }))
  sendOutcome(player, ProtoId.S_145, { result: isWon ? WON : LOST, items }, region)
}
/** Mails a player his prize, and shows it to him. */
export function reward(player: Player, isWon: boolean, letter: Prize): void {
  sendMail(player.game, player.id, letter)
  showPrize(player, isWon, letter)
}

export default feature({
  ready(player) {
    const { game, id, region, link } = player
    const outcome = outcomes(game).get(id)
    if (!outcome || outcome.sentOver === link || game.now() >= outcome.until) return
    if (!outcome.region || outcome.region === region) outcome.tell(player)
  },
  everySecond(game) {
    const all = outcomes(game)
    for (const [id, { until }] of all) if (game.now() >= until) all.delete(id)
  },
})
