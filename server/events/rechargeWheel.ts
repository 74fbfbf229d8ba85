// The wheel for recharges (灵符转盘), whose draws are earned by recharging.

import { recharge } from '../../content/events/wheels'
import { CHARMS_PER_YUAN } from '../../content/tables/RechargeCfg'
import { ProtoId } from '../../protocol/ids'
import { type ActivityBooks, needActivity } from '../base/activities'
import { booksOf, draw, earnDraws, handOut, handOutLater } from '../base/goods/draws'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const { id, per, maxDraws, shortRounds, rows } = recharge
const prizes = rows.map(({ item, isGrand = false, ...prize }) => ({ ...prize, things: [item], isGrand }))

/** The player's draws and prizes, as the page shows them. */
function stateOf(player: Player) {
  const { earned, made, gone } = booksOf(player, id)
  const receiveCount = Math.min(maxDraws, Math.floor(earned / per))
  const won = made >= maxDraws ? prizes.map(prize => prize.id) : gone
  return {
    count: receiveCount - made,
    receiveCount,
    gold: per - (earned % per),
    list: won.map(prize => ({ prize: Number(prize) })),
  }
}
function spin(player: Player) {
  const endsWithGrand = booksOf(player, id).rounds < shortRounds
  return draw(player, { id, prizes, isOnce: true, endsWithGrand })
}
function checkActivity(player: Player, activity: string): void {
  if (activity !== id) throw new Refusal('e_param')
  needActivity(player, id)
}

const page: ActivityBooks = {
  isDue: player => stateOf(player).count > 0,
  panel: () => ({}),
}

export default feature({
  /** Makes the player's remaining draws at the end of the activity. */
  earned(player, activity, isOver) {
    const draws = activity === id && isOver ? stateOf(player).count : 0
    return Array.from({ length: Math.max(0, draws) }, () => spin(player)).flatMap(([prize]) => [
      ...(prize?.things ?? []),
    ])
  },
  pages: { [id]: page },
  counted(player, what, by) {
    if (what !== 'realYuan' || !runOf(player.game, id)) return
    earnDraws(player, id, by * CHARMS_PER_YUAN)
    player.send(ProtoId.S_238, stateOf(player))
  },
  requests: {
    /** Asks for the state. */
    [ProtoId.C_238](player, { id: activity }) {
      // the last prize is due even if the activity has ended meanwhile
      handOut(player, id)
      checkActivity(player, activity)
      return stateOf(player)
    },
    /** Turns the wheel. */
    [ProtoId.C_239](player, { id: activity }) {
      checkActivity(player, activity)
      if (stateOf(player).count <= 0) throw new Refusal('e_draws')
      const [prize] = spin(player)
      handOutLater(player, id, prize?.things ?? [])
      return { prize: Number(prize?.id) }
    },
    /** Reports that the wheel has stopped, so that the player gets the prize. */
    [ProtoId.C_240](player, { id: activity }) {
      handOut(player, id)
      player.send(ProtoId.S_238, stateOf(player))
      return { id: activity }
    },
  },
})
