// The lottery that multiplies charms (特惠抽奖): recharges give draws, and each draw has a higher stake than the one
// before.

import { lottery } from '../../content/events/wheels'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { type ActivityBooks, needActivity } from '../base/activities'
import { type Books, booksOf, draw, earnDraws, handOut, handOutLater } from '../base/goods/draws'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const { id, per, costs } = lottery

const drawsLeft = ({ earned, made }: Books): number => Math.min(costs.length, Math.floor(earned / per)) - made
function checkActivity(player: Player, activity: string): void {
  if (activity !== id) throw new Refusal('e_param')
  needActivity(player, id)
}
const page: ActivityBooks = { isDue: player => drawsLeft(booksOf(player, id)) > 0, panel: () => ({}) }

export default feature({
  pages: { [id]: page },
  counted(player, what, by) {
    if (what === 'realYuan' && runOf(player.game, id)) earnDraws(player, id, by)
  },
  requests: {
    /** Asks for the player's draws. */
    [ProtoId.C_232](player, { id: activity }) {
      // the last prize is due even if the activity has ended meanwhile
      handOut(player, id)
      checkActivity(player, activity)
      const books = booksOf(player, id)
      return {
        yuan: Math.ceil(per - (books.earned % per)),
        made: books.made,
        left: drawsLeft(books),
      }
    },
    /** Makes a draw. */
    [ProtoId.C_230](player, { id: activity }) {
      checkActivity(player, activity)
      const books = booksOf(player, id)
      const { cost } = findRow('HefuZhuanpanCfg', books.made + 1) ?? {}
      if (!cost || drawsLeft(books) <= 0) throw new Refusal('e_draws')
      const prizes = lottery.odds.map(([factor, odds]) => ({
        id: factor,
        things: [[FAKE_ITEM.GOLD_BIND, Math.round(cost * factor)] as const],
        odds,
      }))
      const [prize] = draw(player, { id, prizes, price: { coins: cost, kind: COST_MONEY_TYPE.GOLD_ALL } })
      handOutLater(player, id, prize?.things ?? [])
      return { times: String(prize?.id) }
    },
    /** Reports that the animation has stopped, so that the player gets the prize. */
    [ProtoId.C_231](player) {
      handOut(player, id)
      return null
    },
  },
})
