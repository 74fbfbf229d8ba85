// A wheel whose draws are earned by recharging.

import { recharge } from '../../content/events/wheels'
import { LINGFU } from '../../content/tables/RechargeCfg'
import { ProtoId } from '../../protocol/ids'
import { type ActivityBooks, needActivity } from '../base/activities'
import { booksOf, draw, earn, handOut, owe } from '../base/goods/draws'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const { id, per, most, resets, rows } = recharge
const prizes = rows.map(({ id, item, odds, isGrand = false }) => ({ id, things: [item], odds, isGrand }))

function recordOf(player: Player) {
  const { earned, made, gone } = booksOf(player, id)
  const receiveCount = Math.min(most, Math.floor(earned / per))
  const won = made >= most ? prizes.map(({ id }) => id) : gone
  return {
    count: receiveCount - made,
    receiveCount,
    gold: per - (earned % per),
    list: won.map(prize => ({ prize: Number(prize) })),
  }
}
function spin(player: Player) {
  const endsWithGrand = booksOf(player, id).rounds < resets
  return draw(player, { id, prizes, isOnce: true, endsWithGrand })
}
function need(player: Player, activity: string): void {
  if (activity !== id) throw new Refusal('e_param')
  needActivity(player, id)
}

const books: ActivityBooks = {
  isDue: player => recordOf(player).count > 0,
  panel: () => ({}),
}

export default feature({
  /** Draws that nobody has made are made before the wheel is gone. */
  earned(player, activity, isOver) {
    const draws = activity === id && isOver ? recordOf(player).count : 0
    return Array.from({ length: Math.max(0, draws) }, () => spin(player)).flatMap(([prize]) => [
      ...(prize?.things ?? []),
    ])
  },
  pages: { [id]: books },
  counted(player, what, by) {
    if (what !== 'realYuan' || !runOf(player.game, id)) return
    earn(player, id, by * LINGFU)
    player.send(ProtoId.S_238, recordOf(player))
  },
  requests: {
    [ProtoId.C_238](player, { id: activity }) {
      handOut(player, id)
      need(player, activity)
      return recordOf(player)
    },
    [ProtoId.C_239](player, { id: activity }) {
      need(player, activity)
      if (recordOf(player).count <= 0) throw new Refusal('e_draws')
      const [prize] = spin(player)
      owe(player, id, prize?.things ?? [])
      return { prize: Number(prize?.id) }
    },
    /** The hand stands still. */
    [ProtoId.C_240](player, { id: activity }) {
      handOut(player, id)
      player.send(ProtoId.S_238, recordOf(player))
      return { id: activity }
    },
  },
})
