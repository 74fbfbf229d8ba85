// Draws of the double festival: boxes that are unsealed one by one, and charms that come back for recharging.
import { DRAWS, rebates, sealed, UNSEALS } from '../../../content/events/double'
import { ProtoId } from '../../../protocol/ids'
import { draws, REBATE, SHOWN, WELFARE } from '../../../src/events/double/rules'
import { FAKE_ITEM } from '../../../src/items/things/ItemConst'
import { add, bookOf } from '../../activities/books'
import { needActivity } from '../../base/activities'
import { type Share, summed } from '../../base/goods/bag'
import { booksOf, draw, earn, handOut, type Lottery, owe } from '../../base/goods/draws'
import { deliver } from '../../base/goods/mail'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Player } from '../../world/Player'

const boxes: Lottery = {
  id: WELFARE,
  prizes: sealed.map(({ id, item }) => ({ id, things: [item], odds: 1 })),
  isOnce: true,
}
const returns: Lottery = {
  id: REBATE,
  prizes: rebates.map(([charms, odds]) => ({ id: charms, things: [[FAKE_ITEM.GOLD_BIND, charms]], odds })),
}

/** Chances that are left, by the activity. */
const left: Record<string, (player: Player) => number> = {
  [WELFARE](player) {
    const { earned, made } = booksOf(player, WELFARE)
    const { visits = 0 } = bookOf(player, WELFARE).counts
    return Math.min(sealed.length, visits + Math.floor(earned / UNSEALS)) - made
  },
  [REBATE](player) {
    const { earned, made } = booksOf(player, REBATE)
    return Math.floor(earned / DRAWS) - made
  },
}
const leftOf = (player: Player, id: string): number => left[id]?.(player) ?? 0

function visit(player: Player): void {
  if (player.isBot || !runOf(player.game, WELFARE)) return
  if (!bookOf(player, WELFARE).today.visits) add(player, WELFARE, 'visits')
}

function need(player: Player, activity: string, id: string): void {
  if (activity !== id) throw new Refusal('e_param')
  needActivity(player, id)
}
function tellBoxes(player: Player): void {
  const { made, gone } = booksOf(player, WELFARE)
  // with the last box its round is over
  const open = made >= sealed.length ? sealed.map(({ id }) => id) : gone
  const list = open.map(id => ({ id: Number(id) }))
  player.send(ProtoId.S_261, { count: leftOf(player, WELFARE), list })
}
function tellReturns(player: Player): void {
  const { log } = booksOf(player, REBATE)
  const list = log.slice(0, SHOWN).map(({ count }) => ({ count }))
  player.send(ProtoId.S_262, { count: leftOf(player, REBATE), list: list.reverse() })
}

const books = { isDue: (player: Player, id: string) => leftOf(player, id) > 0, panel: () => ({}) }

export default feature({
  pages: { [WELFARE]: books, [REBATE]: books },
  ready: visit,
  counted(player, what, by) {
    if (what !== 'realYuan') return
    for (const id of [WELFARE, REBATE]) if (runOf(player.game, id)) earn(player, id, by)
  },
  /** Chances that nobody has used are drawn before the festival is over. */
  earned(player, activity, isOver): readonly Share[] {
    const lottery = [boxes, returns].find(({ id }) => id === activity)
    const chances = lottery && isOver ? leftOf(player, activity) : 0
    if (!lottery || chances <= 0) return []
    return summed(draw(player, lottery, chances).flatMap(({ things }) => things))
  },
  requests: {
    [ProtoId.C_257](player, { id }) {
      handOut(player, WELFARE)
      need(player, id, WELFARE)
      tellBoxes(player)
      return null
    },
    [ProtoId.C_256](player, { id }) {
      need(player, id, WELFARE)
      if (leftOf(player, WELFARE) <= 0) throw new Refusal('e_draws')
      const [box] = draw(player, boxes)
      owe(player, WELFARE, box?.things ?? [])
      return { id: Number(box?.id) }
    },
    [ProtoId.C_260](player, { id }) {
      need(player, id, REBATE)
      tellReturns(player)
      return null
    },
    [ProtoId.C_259](player, { times, id }) {
      need(player, id, REBATE)
      if (!draws.some(offered => offered === times)) throw new Refusal('e_param')
      if (leftOf(player, REBATE) < times) throw new Refusal('e_draws')
      const things = summed(draw(player, returns, times).flatMap(({ things }) => things))
      deliver(player, { title: '充值返利', text: ['mail_drawn', '充值返利'], things })
      tellReturns(player)
      return null
    },
  },
})
