// The two lotteries of the double festival: sealed boxes (福利解封), and the rebate for recharges (充值返利).
import { rebates, sealed, YUAN_PER_DRAW, YUAN_PER_UNSEALING } from '../../../content/events/double'
import { ProtoId } from '../../../protocol/ids'
import { drawCounts, REBATE, RESULTS_SHOWN, WELFARE } from '../../../src/events/double/rules'
import { FAKE_ITEM } from '../../../src/items/things/ItemConst'
import { addCount, recordsOf } from '../../activities/records'
import { needActivity } from '../../base/activities'
import { type Share, summed } from '../../base/goods/bag'
import { booksOf, draw, earnDraws, handOut, handOutLater, type Lottery } from '../../base/goods/draws'
import { deliver } from '../../base/goods/mail'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Player } from '../../world/Player'

const sealedBoxes: Lottery = {
  id: WELFARE,
  prizes: sealed.map(({ id, item }) => ({ id, things: [item], odds: 1 })),
  isOnce: true,
}
const rebate: Lottery = {
  id: REBATE,
  prizes: rebates.map(([charms, odds]) => ({ id: charms, things: [[FAKE_ITEM.GOLD_BIND, charms]], odds })),
}

/** The functions that count a player's remaining draws, by the activity. */
const drawCounters: Record<string, (player: Player) => number> = {
  [WELFARE](player) {
    const { earned, made } = booksOf(player, WELFARE)
    const { visits = 0 } = recordsOf(player, WELFARE).counts
    return Math.min(sealed.length, visits + Math.floor(earned / YUAN_PER_UNSEALING)) - made
  },
  [REBATE](player) {
    const { earned, made } = booksOf(player, REBATE)
    return Math.floor(earned / YUAN_PER_DRAW) - made
  },
}
const drawsLeft = (player: Player, id: string): number => drawCounters[id]?.(player) ?? 0

/** Counts the first visit of each day, which gives a draw. */
function countVisit(player: Player): void {
  if (player.isBot || !runOf(player.game, WELFARE)) return
  if (!recordsOf(player, WELFARE).today.visits) addCount(player, WELFARE, 'visits')
}

/** Refuses a request that names another activity than the one it is for, or one that is closed for the player. */
function checkActivity(player: Player, activity: string, id: string): void {
  if (activity !== id) throw new Refusal('e_param')
  needActivity(player, id)
}
function sendBoxes(player: Player): void {
  const { made, gone } = booksOf(player, WELFARE)
  // after the last box the records begin a new round, in which no box is open
  const open = made >= sealed.length ? sealed.map(({ id }) => id) : gone
  const list = open.map(id => ({ id: Number(id) }))
  player.send(ProtoId.S_261, { count: drawsLeft(player, WELFARE), list })
}
function sendRebates(player: Player): void {
  const { log } = booksOf(player, REBATE)
  // oldest first, as the page expects
  const list = log.slice(0, RESULTS_SHOWN).map(({ count }) => ({ count }))
  player.send(ProtoId.S_262, { count: drawsLeft(player, REBATE), list: list.reverse() })
}

const page = { isDue: (player: Player, id: string) => drawsLeft(player, id) > 0, panel: () => ({}) }

export default feature({
  pages: { [WELFARE]: page, [REBATE]: page },
  ready: countVisit,
  counted(player, what, by) {
    if (what !== 'realYuan') return
    for (const id of [WELFARE, REBATE]) if (runOf(player.game, id)) earnDraws(player, id, by)
  },
  /** Makes the player's remaining draws at the end of the festival. */
  earned(player, activity, isOver): readonly Share[] {
    const lottery = [sealedBoxes, rebate].find(({ id }) => id === activity)
    const draws = lottery && isOver ? drawsLeft(player, activity) : 0
    if (!lottery || draws <= 0) return []
    return summed(draw(player, lottery, draws).flatMap(prize => prize.things))
  },
  requests: {
    /** Asks for the state of the boxes. */
    [ProtoId.C_257](player, { id }) {
      // the last prize is due even if the activity has ended meanwhile
      handOut(player, WELFARE)
      checkActivity(player, id, WELFARE)
      sendBoxes(player)
      return null
    },
    /** Opens a box. The player gets its contents when the page asks for the state again. */
    [ProtoId.C_256](player, { id }) {
      checkActivity(player, id, WELFARE)
      if (drawsLeft(player, WELFARE) <= 0) throw new Refusal('e_draws')
      const [box] = draw(player, sealedBoxes)
      handOutLater(player, WELFARE, box?.things ?? [])
      return { id: Number(box?.id) }
    },
    /** Asks for the latest rebates. */
    [ProtoId.C_260](player, { id }) {
      checkActivity(player, id, REBATE)
      sendRebates(player)
      return null
    },
    /** Draws rebates. */
    [ProtoId.C_259](player, { times, id }) {
      checkActivity(player, id, REBATE)
      if (!drawCounts.some(offered => offered === times)) throw new Refusal('e_param')
      if (drawsLeft(player, REBATE) < times) throw new Refusal('e_draws')
      const things = summed(draw(player, rebate, times).flatMap(prize => prize.things))
      deliver(player, { title: '充值返利', text: ['mail_drawn', '充值返利'], things })
      sendRebates(player)
      return null
    },
  },
})
